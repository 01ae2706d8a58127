#pragma once

#include "kxtek/layout/component.h"
#include "kxtek/layout/press_picture.h"

/// Holds other widgets, as a group or as the row of a list. With setTouchEffect it shows presses.
class KXUICanvas : public KXUIEComponent {
  public:
    virtual void copyTo(engine::Node* target) const { copyNode(target); }

    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void on_ccTouchForceCancel() override;
    void onExit() override;

  private:
    void endPress();

    PressPicture pressPicture_;
};
