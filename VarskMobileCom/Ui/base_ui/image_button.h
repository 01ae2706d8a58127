#pragma once

#include "VarskMobileCom/Ui/base_ui/button.h"

namespace engine {
class Texture;
struct Color4;
struct Rect;
}  // namespace engine

/// A button that shows one node, and another one while it is pressed. Both stand in its middle. It fires its action
/// when it is released, or with setButtonLongTouch also once when it is held.
class ImageButton : public UIButton {
  public:
    // In the pool; null without a normal picture. A size that isn't given is that of the normal picture.
    static ImageButton* buttonWithCCNode(engine::Node* normal, engine::Node* pressed);
    static ImageButton* buttonWithCCNode(engine::Node* normal, engine::Node* pressed, const engine::Size& size);
    static ImageButton* buttonWithFile(const std::string& file);
    static ImageButton* buttonWithFile(const std::string& file, const engine::Rect& rect);
    static ImageButton* buttonWithTexture(engine::Texture* texture);
    static ImageButton* buttonWithTexture(engine::Texture* texture, const engine::Rect& rect);
    static ImageButton* buttonWithSpriteFrameName(const std::string& frame);

    ImageButton();
    ~ImageButton() override;
    // For derived classes' factories: false without a normal node.
    bool createButtonWithCCNode(engine::Node* normal, engine::Node* pressed);
    bool createButtonWithCCNode(engine::Node* normal, engine::Node* pressed, const engine::Size& size);

    [[nodiscard]] virtual engine::Node* getButtonSprite() const { return buttonSprite_.get(); }

    void setButtonLongTouch(bool on) { longTouch_ = on; }               // off at start
    void setlongTouchTime(float seconds) { longTouchTime_ = seconds; }  // 0.7 at start
    /// Whether the present press was held: tells the listener a long press from a tap.
    [[nodiscard]] bool getIsLongTouchVaild() const { return longTouchValid_; }
    void setIsMultShow(bool on) { multShow_ = on; }

    virtual void showTouchSound();

    bool init() override;
    virtual bool init(const engine::Size& size);
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls these.
    static ImageButton* buttonWithColorRect(const engine::Color4& color, float width, float height, bool centred);
    [[nodiscard]] virtual engine::Node* getSelectSprite() const { return selectSprite_.get(); }  // null for none
    /// Lays a node over the middle of the button.
    void setTop(engine::Node* node);
    virtual void setBtnContentSize(const engine::Size& size);
    [[nodiscard]] bool getButtonLongTouch() const { return longTouch_; }
    void setLongTouchVaild(bool valid) { longTouchValid_ = valid; }
    [[nodiscard]] bool isMultShow() const { return multShow_; }  // kept for its owner

  private:
    void longTouchActionTick(float dt);
    void stopLongTouch();
    void showPressed(bool pressed);

    engine::Ref<engine::Node> buttonSprite_;
    engine::Ref<engine::Node> selectSprite_;
    float longTouchElapsed_ = 0;
    float longTouchTime_ = 0.7f;
    bool longTouch_ = false;
    bool longTouchValid_ = false;
    bool multShow_ = false;
};
