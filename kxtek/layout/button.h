#pragma once

#include <memory>

#include "kxtek/graphics/codes.h"
#include "kxtek/graphics/color.h"
#include "kxtek/layout/component.h"
#include "kxtek/layout/press_picture.h"
#include "kxtek/ui/text/font.h"

namespace engine {
class Label;
}  // namespace engine
class UIBaseImage;

/// Follows a press that slides out of a button and back, for buttons that are held. It gets the button's name.
class ButtonEditListener {
  public:
    virtual void buttonEndOutside(const std::string& /*name*/, const UETouchEvent*) {}
    virtual void buttonBeginOutside(const std::string& /*name*/, const UETouchEvent*) {}
    virtual void buttonBeginInside(const std::string& /*name*/, const UETouchEvent*) {}

  protected:
    ~ButtonEditListener() = default;
};

/// A push button: a frame, a picture and a text, each with a second form for the press. Who listens to the surface
/// hears of clicks; the button itself only looks and sounds.
class KXUIButton : public KXUIEComponent {
  public:
    KXUIButton();
    ~KXUIButton() override;

    [[nodiscard]] virtual std::string getText() const { return look_.text; }
    virtual void setText(const std::string& text);
    // With the place that the layout gives the text or the picture. Places that aren't asked for may be null.
    virtual std::string getText(KXImgAnchor* anchor, int* dx, int* dy) const;
    virtual std::string getDownText(KXImgAnchor* anchor, int* dx, int* dy) const;
    UIBaseImage* getImgTextUp(KXImgAnchor* anchor, int* dx, int* dy) const;
    UIBaseImage* getImgTextDown(KXImgAnchor* anchor, int* dx, int* dy) const;
    void setImgTextUp(std::unique_ptr<UIBaseImage> image);
    void setImgTextDown(std::unique_ptr<UIBaseImage> image);
    /// Moves the label from where its anchor puts it.
    virtual void setTextOffet(float dx, float dy);
    /// The same for another anchor, this time only.
    virtual void setTextAnchor(KXImgAnchor anchor, float dx, float dy);
    [[nodiscard]] virtual engine::Label* getLabel() const { return label_.get(); }  // null before the layout was read

    [[nodiscard]] UIBaseRect* getBaseDown() const { return baseDown_.get(); }
    void setBaseDown(std::unique_ptr<UIBaseRect> frame);

    /// Whether the pressed form shows.
    void setTouchPressed(bool pressed);
    [[nodiscard]] bool isTouchPressed() const { return touchPressed_; }

    /// On, as at start: a press ends when it leaves the button.
    void setCancelOpen(bool on) { cancelOpen_ = on; }
    [[nodiscard]] bool getCancelOpen() const { return cancelOpen_; }
    /// A moving press counts as inside up to this far above and below the button.
    virtual void setJudgeOffsetY(float distance) { judgeOffsetY_ = distance; }
    [[nodiscard]] virtual float getJudgeOffsetY() const { return judgeOffsetY_; }
    /// Not owned; null for none. Who dies first takes it out.
    void setButtonOutEndListener(ButtonEditListener* listener) { buttonOutEndListener_ = listener; }
    [[nodiscard]] ButtonEditListener* getButtonOutEndListener() const { return buttonOutEndListener_; }

    /// Makes another button look like this one.
    virtual void copyTo(engine::Node* target) const;

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    bool verifyNode(const engine::Node* node) const override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void on_ccTouchForceCancel() override;
    void onExit() override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls these.
    /// Shown during a press; empty for no change.
    virtual void setDownText(const std::string& text);
    [[nodiscard]] const KXFont& getFont() const { return look_.font; }
    [[nodiscard]] const Color& getTextColor() const { return look_.unfocusTextColor; }

    // Whether the listener last heard of the press inside.
    void setTouchIn(bool in) { touchIn_ = in; }
    [[nodiscard]] bool getTouchIn() const { return touchIn_; }

  protected:
    PressPicture pressPicture_;  // of the normal form

  private:
    /// What copies take over as it is.
    struct Look {
        std::string text;
        KXFont font;
        Color textBorderColor, unfocusTextColor;
        KXImgAnchor imageAnchor = L_T, textAnchor = L_T;
        int imageOffsetX = 0, imageOffsetY = 0, textOffsetX = 0, textOffsetY = 0;
        bool enableAntialiasing = false;
    };

    [[nodiscard]] bool isInside(const UETouchEvent& event) const;
    void endPress();
    void setLabel(engine::Label* label, KXImgAnchor anchor);
    void renderPicture(KXGraphics* graphics, const UIBaseImage* image) const;

    Look look_;
    std::unique_ptr<UIBaseRect> baseDown_;
    std::unique_ptr<UIBaseRect> disableLayout_;
    std::unique_ptr<UIBaseImage> imgTextUp_;
    std::unique_ptr<UIBaseImage> imgTextDown_;
    engine::Ref<engine::Label> label_;
    ButtonEditListener* buttonOutEndListener_ = nullptr;
    std::string downText_;
    KXImgAnchor labelAnchor_ = C_C;
    float judgeOffsetY_ = 0;
    bool touchPressed_ = false;
    bool cancelOpen_ = true;
    bool touchIn_ = true;
};
