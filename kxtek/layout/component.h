#pragma once

#include <string>

#include "kxtek/graphics/codes.h"
#include "kxtek/ui/base_component.h"

namespace engine {
class Label;
}  // namespace engine
class KXUIEdit;
class XMLNode;

/// The base of all widgets that layout files describe. Panels find them by name.
///
/// A widget is drawn at its position, neither scaled nor turned, until setEnableTransForm(true).
class KXUIEComponent : public UIBaseComponent {
  public:
    KXUIEComponent();  // 100 x 100
    ~KXUIEComponent() override;

    // What the loader calls, in this order. Overrides call their base first.
    virtual void onParseEdit(KXUIEdit& edit, const XMLNode& element);     // reads the attributes
    virtual void onReadComplete(KXUIEdit& edit, const XMLNode& element);  // all child widgets are there

    // From the layout.
    [[nodiscard]] const std::string& getName() const { return name_; }
    void changeName(const std::string& name) { name_ = name; }
    [[nodiscard]] const std::string& getEditUserData() const { return editUserData_; }
    [[nodiscard]] int getEditUserTag() const { return editUserTag_; }
    void setUEUserTag(int tag) { editUserTag_ = tag; }
    /// The name of the layout's element, such as "com.v2q.studio.ui.edit.gui.UEButton".
    [[nodiscard]] const std::string& getClassName() const { return className_; }
    /// Which edge of the screen it belongs to, a code of stringToUiAnchor.
    [[nodiscard]] int getUiAnchor() const { return uiAnchor_; }
    /// Where the layout puts it, wherever it is now.
    [[nodiscard]] const engine::Point& getOriginPos() const { return originPos_; }

    // Who made it, for the layout front end: the loader, which outlives the widget or is taken out here, and the number
    // of the surface.
    void setMyEdit(KXUIEdit* edit) { myEdit_ = edit; }
    [[nodiscard]] KXUIEdit* getMyEdit() const { return myEdit_; }
    void setId(int surface) { id_ = surface; }
    [[nodiscard]] int getId() const { return id_; }

    [[nodiscard]] bool getTouchEffect() const { return touchEffect_; }
    /// Whether it shows on a button; on at start.
    void setBtnTouchEffect(bool on) { btnTouchEffect_ = on; }
    [[nodiscard]] bool getBtnTouchEffect() const { return btnTouchEffect_; }
    /// Whether the button itself shrinks then; on at start.
    void setEnableBtnDownScale(bool on) { enableBtnDownScale_ = on; }
    [[nodiscard]] bool getEnableBtnDownScale() const { return enableBtnDownScale_; }
    /// On: scale, rotation and skew count for drawing too.
    void setEnableTransForm(bool on) { enableTransForm_ = on; }

    // The nodes that it holds. A scroll pan answers for its content.
    virtual void addComponent(engine::Node* node) { addChild(node); }
    virtual void removeComponent(engine::Node* node, bool cleanup) { removeChild(node, cleanup); }
    [[nodiscard]] virtual unsigned getComponentCount() const { return static_cast<unsigned>(getComponents().size()); }
    [[nodiscard]] virtual const Children& getComponents() const { return getChildren(); }
    /// The widget of that name: among the direct ones first, then below each of them. Of several the one on top. Null
    /// when there is none.
    [[nodiscard]] virtual KXUIEComponent* findChild(const std::string& name, bool recursive) const;
    /// Whether the node is a part of this widget, such as its label.
    [[nodiscard]] virtual bool verifyNode(const engine::Node* /*node*/) const { return false; }

    void copyNode(engine::Node* target) const override;
    void beforeVisit() override;
    void onExit() override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void on_ccTouchMoved(engine::Touch* touch) override;
    void on_ccTouchEnded(engine::Touch* touch) override;

    // Only kept: nothing in the game calls these.
    void setOriginPos(const engine::Point& position) { originPos_ = position; }
    /// Whether a press shows on a canvas; off at start.
    void setTouchEffect(bool on) { touchEffect_ = on; }
    [[nodiscard]] bool isEnableTransForm() const { return enableTransForm_; }
    /// Removes what panels added: all nodes that are neither widgets nor parts of one.
    virtual void clearUnUEChirdren(bool recursive);

  protected:
    /// Puts a text into the widget, upright although y points down. Its middle stands in the widget's middle, its upper
    /// left corner in the widget's, and so on.
    void addLabel(engine::Label* label, KXImgAnchor anchor, bool antialias);

    // A press: the widget shrinks about its middle and grows back, in its place.
    void shrink();
    void growBack();
    /// Where the touch is in the widget at rest.
    [[nodiscard]] KXPoint touchAtRest(const UETouchEvent& event) const;
    /// Gives the present touch up: on_ccTouchForceCancel ends the press, and no hook hears of that touch again.
    void cancelTouch();

  private:
    [[nodiscard]] engine::Point topLeft() const;
    void endShrinking();

    std::string name_;
    std::string editUserData_;
    std::string className_;
    engine::Point originPos_;
    engine::Ref<engine::Action> press_;  // the last step of a press, until it is over
    engine::Point scaleAtRest_;
    bool anchorMoved_ = false;  // to the middle, for the press
    bool touchGivenUp_ = false;
    KXUIEdit* myEdit_ = nullptr;
    int id_ = 0;
    int editUserTag_ = 0;
    int uiAnchor_ = 4;
    bool touchEffect_ = false;
    bool btnTouchEffect_ = true;
    bool enableBtnDownScale_ = true;
    bool enableTransForm_ = false;
};
