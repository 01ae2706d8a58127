#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// A button says itself what it does with a touch.
class UIButton : public UIComponent {
  public:
    void onTouchBegan(const UETouchEvent* event) override = 0;
    void onTouchMoved(const UETouchEvent* event) override = 0;
    void onTouchEnded(const UETouchEvent* event) override = 0;
    void onTouchCancelled(const UETouchEvent* event) override = 0;
    bool init() override = 0;
};
