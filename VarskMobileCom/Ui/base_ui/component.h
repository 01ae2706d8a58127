#pragma once

#include <memory>
#include <string>

#include "VarskMobileCom/Ui/base_ui/action.h"
#include "kxtek/ui/base_component.h"

namespace engine {
class Sprite;
}  // namespace engine

/// The file of the surface that a component stands on; empty outside of any.
[[nodiscard]] std::string surfaceFileOf(const UIBaseComponent& component);
/// Tells the world's UI listener, if there is one. Ask for the file before the event is dealt with: whoever heard of it
/// may have closed the surface since.
void reportUIEvent(const std::string& surfaceFile, const std::string& component, const std::string& event);

/// The base of panels, rows and buttons that are built in code. It has one action, and one listener that hears when the
/// action is fired.
class UIComponent : public UIBaseComponent {
  public:
    /// The tag of pictures that lie behind everything else. Containers neither measure nor move them.
    static constexpr int kBackgroundTag = 0xfffff;

    // In the pool.
    static UIComponent* node();
    static UIComponent* node(u16 width, u16 height);
    explicit UIComponent(u16 width = 0, u16 height = 0);
    ~UIComponent() override;

    void setAction(std::unique_ptr<Action> action);  // null for none
    void setAction(const std::string& actionName) { setAction(std::make_unique<Action>(actionName)); }
    void setAction(const std::string& actionName, ActionListener* listener);
    /// An action whose value is a number, such as an index.
    void setEventActionByTag(long tag, ActionListener* listener, const std::string& actionName);
    [[nodiscard]] long getEventActionTag() const;                                     // 0 without an action
    void addActionListener(ActionListener* listener) { actionListener_ = listener; }  // in place of the former one
    /// Fires the action: the listener, the component's sound, then the world's UI listener. Nothing happens without a
    /// listener, which may remove the component.
    void doAction();

    /// What the component is called in reports to the world's UI listener.
    void changeName(const std::string& name) { name_ = name; }

    [[nodiscard]] bool checkTouchInParent(const UETouchEvent& event) const;
    /// A world point; the parent may be any node.
    [[nodiscard]] bool checkTouchInParent(const KXPoint& world) const;

    using UIBaseComponent::setBaseRect;
    /// A picture that the frame shows in its own size becomes a sprite behind the children: a frame of a sprite sheet,
    /// or a file in the folder.
    virtual void setBaseRect(std::unique_ptr<UIBaseRect> frame, const std::string& folder);

    // Kept for derived classes and those who lay components out.
    [[nodiscard]] virtual bool getDrawGraphics2D() const { return drawGraphics2D_; }
    virtual void setDrawGraphics2D(bool on) { drawGraphics2D_ = on; }
    virtual void setPriority(int) {}
    [[nodiscard]] virtual int getPriority() const { return 0; }

    bool doCacheTouch(const UETouchEvent& event) override;
    bool doCacheTouchEnded(const UETouchEvent& event) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] Action* getAction() const { return action_.get(); }
    void removeActionListner(ActionListener* /*listener*/) { actionListener_ = nullptr; }
    [[nodiscard]] const std::string& getName() const { return name_; }
    /// Whether a touch must begin inside the component around this one too, or inside all of them.
    void setTouchInParents(bool inParent, bool inAllParents);
    /// Whether the component's touch delegate is in the dispatcher now.
    [[nodiscard]] bool isTouchDelegateRealAdded() const;

  protected:
    [[nodiscard]] std::string surfaceFile() const { return surfaceFileOf(*this); }
    void reportEvent(const std::string& surfaceFile, const std::string& event) const {
        reportUIEvent(surfaceFile, name_, event);
    }

  private:
    std::string name_;
    engine::Ref<Action> action_;
    ActionListener* actionListener_ = nullptr;
    engine::Ref<engine::Sprite> background_;
    bool drawGraphics2D_ = false;
    bool touchInParent_ = false;
    bool touchInAllParents_ = false;
};

/// Appends a text in printf form, of at most 999 bytes.
void AddFormatValueToString(std::string& out, const char* format, ...) __attribute__((format(printf, 2, 3)));
