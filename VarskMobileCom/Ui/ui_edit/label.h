#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/label.h"

/// Reports taps once somebody has enabled it. Its text takes its colour from setTextColor; setColor does nothing, as on
/// every widget.
class KXUIPLabelExt : public Fading<KXUILabel> {
  public:
    void onTouchEnded(const UETouchEvent* event) override {
        KXUILabel::onTouchEnded(event);
        reportTouch(this, WidgetTouch::Ended, event);
    }
};
