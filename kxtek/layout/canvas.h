#pragma once

#include "kxtek/layout/component.h"
#include "kxtek/layout/press_picture.h"

/// Holds other widgets, as a group or as the row of a list. With setTouchEffect it shows presses.
class KXUICanvas : public KXUIEComponent {
  public:
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void on_ccTouchForceCancel() override;
    void onExit() override;

    // Only kept: nothing in the game calls this.
    virtual void copyTo(engine::Node* target) const { copyNode(target); }

  private:
    void endPress();

    PressPicture pressPicture_;
};
