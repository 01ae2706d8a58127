/*
 * Toggles a checked state by touch and accompanies a press with two pictures, the normal form
 * shrinking and the pressed one waiting hidden. onTouchBegan() lays them; then onTouchEnded()
 * flips the state, or on_ccTouchForceCancel() leaves it and lets one picture spring back.
 * setChecked(), onExit() and a failed lay drop both through forgetPress().
 */
#include "kxtek/layout/switch_button.h"

#include "engine/run/director.h"
#include "kxtek/layout/reader.h"
#include "kxtek/layout/ui_sound.h"

namespace {

/// Numbers the press pictures of all toggles, so that those of one parent differ.
int nextTag(bool mayRestart) {
    // Only the first tag of a pair may restart, so that the two stay consecutive: after 19999 come
    // 20000 and 20001, then 10001 and 10002.
    constexpr int kFirst = 10001, kLast = 20000;
    static int last = kFirst;
    return last = mayRestart && last >= kLast ? kFirst : last + 1;
}

}  // namespace

void KXUISwitchButton::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIButton::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    read("isChecked", isChecked_);
}

void KXUISwitchButton::setChecked(bool checked) {
    isChecked_ = checked;
    forgetPress();
}

void KXUISwitchButton::forgetPress() {
    pressPicture_.remove();
    downPicture_.remove();
}

void KXUISwitchButton::copyTo(engine::Node* target) const {
    if (auto* const copy = dynamic_cast<KXUISwitchButton*>(target)) copy->isChecked_ = isChecked_;
    KXUIButton::copyTo(target);
}

void KXUISwitchButton::onTouchBegan(const UETouchEvent*) {
    // Pictures that still spring from the last press keep a new one from starting.
    if (!getBtnTouchEffect() || isChecked_ || isCovered()) return;
    // Both or none: if the second can't be laid, the first is taken away again.
    if (downPicture_.lay(*this, getBaseDown(), nextTag(/*mayRestart=*/true)) &&
        pressPicture_.lay(*this, getLayerRect(), nextTag(/*mayRestart=*/false))) {
        downPicture_.hide();
        pressPicture_.shrink();
    } else {
        forgetPress();
    }
}

void KXUISwitchButton::onTouchMoved(const UETouchEvent* event) {
    if (!includeBounds(event->localPoint.x, event->localPoint.y)) cancelTouch();
}

void KXUISwitchButton::onTouchEnded(const UETouchEvent*) {
    if (isChecked_ && keepChecked_) return;
    setChecked(!isChecked_);
    // setChecked ends the press, unless a derived class keeps it going.
    if (isChecked_) {
        pressPicture_.remove();
        downPicture_.springAway();
    }
    playUISound(isChecked_ ? getSoundIn() : getSoundOut());
    engine::Director::get().touches().skipTouchEffect();
}

void KXUISwitchButton::on_ccTouchForceCancel() {
    // isChecked_ is still the state before the click, so the picture of that form springs back,
    // and the sound is the one that the finished click would have played.
    PressPicture& stays = isChecked_ ? downPicture_ : pressPicture_;
    PressPicture& goes = isChecked_ ? pressPicture_ : downPicture_;
    goes.remove();
    stays.springAway();
    playUISound(isChecked_ ? getSoundOut() : getSoundIn());
    KXUIEComponent::on_ccTouchForceCancel();
}

void KXUISwitchButton::onExit() {
    // The pictures stand in the parent and wouldn't leave with the button.
    forgetPress();
    KXUIEComponent::onExit();
}

void KXUISwitchButton::visit() {
    if (!isCovered()) KXUIButton::visit();
}

void KXUISwitchButton::render(KXGraphics* graphics) {
    // Set at each render, so that the look follows the check and not the touch.
    setTouchPressed(isChecked_);
    KXUIButton::render(graphics);
}
