#include "VarskMobileCom/Ui/ui_edit/button.h"

void KXUIButtonExt::onTouchEnded(const UETouchEvent* event) {
    // A list goes on telling its items about a touch that they gave up.
    if (!isTouchPressed()) return;
    const KXPoint touch = touchAtRest(*event);
    KXUIButton::onTouchEnded(event);
    const bool above = touch.y < -getJudgeOffsetY();
    const bool below = touch.y > getHeigh() + getJudgeOffsetY();
    ButtonEditListener* const listener = getButtonOutEndListener();
    if (!getCancelOpen() && listener && (above || below) && !includeBounds(touch.x, touch.y))
        return listener->buttonEndOutside(getName(), event);
    reportTouch(this, WidgetTouch::Ended, event);
}
