#pragma once

#include <array>
#include <optional>

#include "VarskMobileCom/Ui/base_ui/component.h"
#include "engine/base/geometry.h"
#include "engine/nodes/colored.h"

namespace engine {
class Action;
}  // namespace engine

/// A button with pictures, texts, frames and effects for its states. It fires its action when it is released; as a
/// toggle, when it turns on.
class UIButtonControl : public UIComponent, public engine::Colored {
  public:
    // In the pool. A picture that isn't named or can't be found is none.
    static UIButtonControl* node();
    static UIButtonControl* buttonWithSpriteFrameName(const char* normal, const char* selected, const char* disabled);
    UIButtonControl();
    ~UIButtonControl() override;
    bool initFromNormalImg(engine::Node* normal, engine::Node* selected, engine::Node* disabled);

    // All in the middle of the button; null takes one away. The first normal image gives a button without width its
    // size.
    virtual void setNormalImage(engine::Node* image);
    virtual void setSelectedImage(engine::Node* image);
    virtual void setDisabledImage(engine::Node* image);
    [[nodiscard]] virtual engine::Node* getLabel() const { return label_.get(); }
    virtual void setLabel(engine::Node* label);
    virtual void setSelectLabel(engine::Node* label);  // in place of the label while selected
    void setText(const std::string& text, const engine::Color3& color, unsigned size, const std::string& font);
    void setText(const std::string& text);  // keeps the look; nothing without a text before

    virtual void setSelectLayerOut(std::unique_ptr<UIBaseRect> frame);

    virtual void selected();
    virtual void unselected();

    // Of the images; the normal one answers.
    void setColor(const engine::Color3& color) override;
    [[nodiscard]] const engine::Color3& getColor() const override;
    void setOpacity(std::uint8_t opacity) override;
    [[nodiscard]] std::uint8_t getOpacity() const override;
    void setOpacityModifyRGB(bool) override {}
    [[nodiscard]] bool isOpacityModifyRGB() const override { return false; }

    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls these.
    static UIButtonControl* buttonWithFileName(const char* normal, const char* selected, const char* disabled);
    [[nodiscard]] virtual engine::Node* getNormalImage() const { return images_[Normal].get(); }
    [[nodiscard]] virtual engine::Node* getSelectedImage() const { return images_[Selected].get(); }
    [[nodiscard]] virtual engine::Node* getDisabledImage() const { return images_[Disabled].get(); }
    [[nodiscard]] virtual engine::Node* getSelectLabel() const { return selectLabel_.get(); }
    [[nodiscard]] const std::string& getTextString() const { return text_; }
    /// On, as at start: y points down, so what would stand on its head is turned over. Off turns the images back.
    [[nodiscard]] virtual bool getUiPosition() const { return uiPosition_; }
    virtual void setUiPosition(bool on);
    /// Off at start.
    [[nodiscard]] virtual bool getToggleButton() const { return toggle_; }
    virtual void setToggleButton(bool on) { toggle_ = on; }
    /// A tap on a selected toggle fires again instead of turning it off.
    [[nodiscard]] virtual bool getToggleNoUnselect() const { return toggleNoUnselect_; }
    virtual void setToggleNoUnselect(bool on) { toggleNoUnselect_ = on; }
    [[nodiscard]] virtual bool getTouchEnable() const { return touchEnable_; }
    virtual void setTouchEnable(bool on) { touchEnable_ = on; }
    /// The frame while selected, in place of the button's own.
    [[nodiscard]] virtual UIBaseRect* getSelectLayerOut() const { return selectFrame_.get(); }

    // Colours of the label; none until they are set.
    void setSelectColor(const engine::Color3& color) { selectColor_ = color; }
    void setUnSelectColor(const engine::Color3& color) { unselectColor_ = color; }
    [[nodiscard]] const std::optional<engine::Color3>& getSelectColor() const { return selectColor_; }
    [[nodiscard]] const std::optional<engine::Color3>& getUnSelectColor() const { return unselectColor_; }

    /// Run when the state changes; null for none. `restoreScale`: unselecting brings back the scale from before.
    void setSelectEffectAction(engine::Action* action, bool restoreScale);
    void setUnselectEffectAction(engine::Action* action);
    [[nodiscard]] bool isSelected() const { return selected_; }
    /// Only the look: touches go by setTouchEnable.
    virtual void setIsEnabled(bool enabled);

  private:
    enum Image { Normal, Selected, Disabled };
    void setImage(Image which, engine::Node* image);
    void showImage(Image which, bool visible);
    void putLabel(engine::Ref<engine::Node>& place, engine::Node* label, bool visible);
    void colorLabel(const std::optional<engine::Color3>& color);

    std::array<engine::Ref<engine::Node>, 3> images_;
    engine::Ref<engine::Node> label_;
    engine::Ref<engine::Node> selectLabel_;
    std::unique_ptr<UIBaseRect> selectFrame_;
    std::string text_;
    std::optional<engine::Color3> selectColor_;
    std::optional<engine::Color3> unselectColor_;
    engine::Ref<engine::Action> selectEffect_;
    engine::Ref<engine::Action> unselectEffect_;
    float scaleBefore_ = 1;
    bool restoreScale_ = false;
    bool uiPosition_ = true;
    bool toggle_ = false;
    bool toggleNoUnselect_ = false;
    bool touchEnable_ = true;
    bool selected_ = false;
    bool pressed_ = false;
};
