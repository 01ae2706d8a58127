#pragma once

#include "kxtek/layout/button.h"

/// A button that stays down: each click checks or unchecks it. Checked, it shows its pressed form.
class KXUISwitchButton : public KXUIButton {
  public:
    [[nodiscard]] virtual bool getIsChecked() const { return isChecked_; }
    virtual void setChecked(bool checked);
    /// On: clicks don't uncheck it, as for tabs.
    void setKeepChecked(bool on) { keepChecked_ = on; }

    void copyTo(engine::Node* target) const override;
    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void on_ccTouchForceCancel() override;
    void onExit() override;
    void visit() override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool isKeepChecked() const { return keepChecked_; }

  protected:
    /// Ends the press without a click, a spring or a sound.
    void forgetPress();

  private:
    /// A press lays a picture of each form over the button, the pressed one out of sight. While one of them lies there,
    /// the button itself isn't drawn.
    [[nodiscard]] bool isCovered() const { return pressPicture_.isLaid() || downPicture_.isLaid(); }

    PressPicture downPicture_;
    bool isChecked_ = false;
    bool keepChecked_ = false;
};
