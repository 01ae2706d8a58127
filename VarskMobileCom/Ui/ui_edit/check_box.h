#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/check_box.h"

/// Reports its tap as soon as the touch begins, when it has changed.
class KXCheckBoxExt : public Fading<KXCheckBox> {
  public:
    void onTouchBegan(const UETouchEvent* event) override {
        KXCheckBox::onTouchBegan(event);
        reportTouch(this, WidgetTouch::Ended, event);
    }
};
