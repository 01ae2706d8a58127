/*
 * Slides a layout in, times its stay and slides it out again; the end of the removal takes the
 * notice off its parent.
 */
#include "Classes/towers/common/sliding_notice.h"

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

bool SlidingNotice::slideIn(const PanelLayout& layout, float top, From from, float seconds) {
    constexpr float kComing = 1;
    constexpr float kGoing = 0.5f;
    if (!openPart(layout)) return false;
    setScaleY(-1);
    getSurface()->setTouchEnable(true);
    ui.moveTo(0, top);
    appear_ = from == From::Above ? UIAppear::createUpDownAnimation(ui.node(), this, kComing, kGoing)
                                  : UIAppear::createDownUpAnimation(ui.node(), this, kComing, kGoing);
    appear_->runAppearAnimation();
    stay_.after(seconds, [this] { slideOut(); });
    return true;
}

void SlidingNotice::slideOut() {
    // Stopping the timer also makes isLeaving true when the notice is sent off early.
    stay_.stop();
    if (appear_->getCurState() < UIAppear::Removing) appear_->runRemoveAnimation();
}
