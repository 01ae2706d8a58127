#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/label.h"

/// Reports taps once somebody has enabled it.
class KXUIPLabelExt : public Fading<KXUILabel> {
  public:
    void onTouchEnded(const UETouchEvent* event) override {
        KXUILabel::onTouchEnded(event);
        reportTouch(this, WidgetTouch::Ended, event);
    }
};
