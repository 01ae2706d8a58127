/*
 * Remembers where, when and on which widget the last tap ended, and tells whether a new touch was
 * meant for that widget although it has gone. The edit decoder reports the taps, from construction
 * to destruction; a mark hung on the widget shows later what became of it.
 */
#include "Classes/app/game/last_tap.h"

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/clock.h"
#include "engine/run/director.h"
#include "kxtek/layout/component.h"

namespace {

constexpr std::int64_t kHurriedMilliseconds = 200;  // from the end of one tap to the beginning of the next
constexpr float kFingertip = 24;                    // two taps on one thing are no farther apart

}  // namespace

LastTap::LastTap() { KXUIEditDecode::getInstance()->addGlobalListener(this); }

LastTap::~LastTap() {
    KXUIEditDecode::getInstance()->removeGlobalListener(this);
    if (mark_) mark_->removeFromParent();
}

void LastTap::onTouchFromUEDecode(TopUIEditNode*, KXUIEComponent* widget) {
    if (mark_) mark_->removeFromParent();
    mark_ = attach<TapMark>(widget);
    place_ = engine::Director::get().touches().getTouchingPoint();
    time_ = engine::clock::steadyMilliseconds();
}

bool LastTap::isMissedBy(const engine::Touch& touch) const {
    // After a tap at 1000 ms, a touch at 1200 still counts as hurried, one at 1201 doesn't.
    if (!mark_ || engine::clock::steadyMilliseconds() - time_ > kHurriedMilliseconds) return false;
    if (engine::distance(touch.getLocation(), place_) > kFingertip) return false;
    const auto* const tapped = dynamic_cast<const UIBaseComponent*>(mark_->getParent());
    // A mark without a parent makes the cast give null: the widget has been taken away. One that
    // is disabled counts as gone too.
    if (!tapped || !tapped->isEnableInSceneGraph()) return true;
    const engine::Point at = tapped->convertTouchToNodeSpace(touch);
    // The widget is still there but may have moved from under the finger; then the touch would hit
    // something else.
    return !tapped->includeBounds(at.x, at.y);
}
