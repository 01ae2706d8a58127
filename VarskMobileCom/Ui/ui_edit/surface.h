#pragma once

#include <string>
#include <vector>

#include "VarskMobileCom/Ui/ui_edit/named_widgets.h"
#include "kxtek/ui/stage.h"

class KXImageBoxExt;
class KXUIEComponent;
class KXUIEditDecode;
class UIEScrollPanExt;
class UIEditTouchListener;
class XMLNode;

/// One layout on the screen: the root of its widgets, and the way to each by name. It covers the whole screen, letter
/// box included, and its root lies where the layout's "uiAnchor" says.
///
/// KXUIEditDecode makes surfaces. They go when they leave their parent; widgets of nested layouts are found through
/// their file node.
class TopUIEditNode : public UIStage, public KXDragListener, public NamedWidgets {
  public:
    /// What it was built from.
    struct Source {
        std::string name;  // as given to createFromFile
        std::string path;  // of the file that was read
        const XMLNode* document = nullptr;
    };
    TopUIEditNode(KXUIEditDecode* owner, int id, Source source);
    ~TopUIEditNode() override;

    /// Its number among the open surfaces. The next one may get it when this one has gone.
    [[nodiscard]] int getId() const { return id_; }
    [[nodiscard]] const std::string& getConfigXmlName() const { return source_.name; }
    [[nodiscard]] const std::string& getConfigXmlPath() const { return source_.path; }
    [[nodiscard]] const XMLNode* getXmlNode() const { return source_.document; }    // the loader's
    [[nodiscard]] UIBaseComponent* getMainRoot() const { return mainRoot_.get(); }  // null when the file has none

    // More lookups of NamedWidgets' kind.
    [[nodiscard]] KXUIEComponent* getUINode(const std::string& name) const;  // any widget
    [[nodiscard]] UIEScrollPanExt* getScrollPanel(const std::string& name) const;
    [[nodiscard]] KXImageBoxExt* getUIImageBox(const std::string& name) const;
    /// All widgets of one class, "UEButton" for example, in the order of their names.
    [[nodiscard]] std::vector<KXUIEComponent*> getTypeNodes(const std::string& type) const;

    /// The one that hears of its widgets' touches; null for none.
    void setTouchListener(UIEditTouchListener* listener);
    [[nodiscard]] UIEditTouchListener* getTouchListener() const { return touchListener_; }

    /// On: it is drawn once more and then leaves its parent.
    virtual void setClose(bool close) { close_ = close; }

    /// On, as at start: what lies below gets no touch, also where there is no widget.
    void setTouchEnable(bool on) { touchEnable_ = on; }
    /// On: it takes no touch at all, and its widgets report none.
    void setforceDisableAllTouch(bool on) { forceDisableAllTouch_ = on; }
    [[nodiscard]] bool isForceDisableAllTouch() const { return forceDisableAllTouch_; }

    /// Blackens what lies behind the surface.
    void setBackBlack(bool on);
    [[nodiscard]] bool getIsBackBlack() const { return backBlack_ || backSprite_; }

    /// Adds the root and fits all to the screen. Nothing is done for null.
    void adapUERoot(KXUIEditRootExt* root);
    /// Lays it at the origin of its parent, for parents that are placed for the letter box themselves.
    void resetScreenAdaptPosition();

    void onEnter() override;
    void visit() override;
    void draw() override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void onStartDragDrop(UIBaseComponent* dragged) override;
    void onStopDragDrop(UIBaseComponent* receiver, UIBaseComponent* dragged) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual bool getClose() const { return close_; }
    /// Whether the loader may let go of pictures that only this surface used when it closes. On at start.
    void setAutoReleseRes(bool on) { autoReleaseRes_ = on; }
    [[nodiscard]] bool getIsAutoReleaseRes() const { return autoReleaseRes_; }
    [[nodiscard]] bool isTouchEnable() const { return touchEnable_; }
    /// A picture to do that with; empty, as at start, for plain black.
    static void setBackBlackImgPath(const std::string& path);
    [[nodiscard]] bool getIsEnableUiAnchor() const { return enableUiAnchor_; }

  private:
    friend class KXUIEditDecode;
    friend class UIEditTouchListener;

    KXUIEditDecode* owner_;  // null once that has gone
    const int id_;
    const Source source_;
    engine::Ref<UIBaseComponent> mainRoot_;
    engine::Ref<engine::Node> backSprite_;
    UIEditTouchListener* touchListener_ = nullptr;
    bool enableUiAnchor_ = false;
    bool close_ = false;
    bool autoReleaseRes_ = true;
    bool touchEnable_ = true;
    bool forceDisableAllTouch_ = false;
    bool backBlack_ = false;
};

/// Picks the surfaces of one file, for the algorithms of the library.
class ScreenNodeFinder {
  public:
    explicit ScreenNodeFinder(std::string name) : name_(std::move(name)) {}
    bool operator()(const TopUIEditNode* surface) const { return surface->getConfigXmlName() == name_; }

  private:
    std::string name_;
};
