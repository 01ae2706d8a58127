#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/image_box.h"

/// Reports moves and taps once somebody has enabled it.
class KXImageBoxExt : public Fading<KXImageBox> {
  public:
    void onTouchMoved(const UETouchEvent* event) override { reportMove(event); }
    void onTouchEnded(const UETouchEvent* event) override {
        KXImageBox::onTouchEnded(event);
        reportTouch(this, WidgetTouch::Ended, event);
    }
};
