#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/button.h"

/// Reports clicks. One that can be left (setCancelOpen(false)) tells its ButtonEditListener instead when the finger is
/// lifted above or below it.
class KXUIButtonExt : public Fading<KXUIButton> {
  public:
    void onTouchEnded(const UETouchEvent* event) override;
};
