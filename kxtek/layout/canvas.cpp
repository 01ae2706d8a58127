/*
 * Shows presses on a container while its touch effect is on: it shrinks as a touch begins, and
 * grows back when the touch ends, is cancelled or slides out.
 */
#include "kxtek/layout/canvas.h"

#include "kxtek/layout/ui_sound.h"

void KXUICanvas::onTouchBegan(const UETouchEvent*) {
    constexpr int kPressPictureTag = 1002;
    if (!getTouchEffect()) return;
    shrink();
    pressPicture_.lay(*this, getLayerRect(), kPressPictureTag);
}

void KXUICanvas::onTouchMoved(const UETouchEvent* event) {
    const KXPoint touch = touchAtRest(*event);
    if (getTouchEffect() && !includeBounds(touch.x, touch.y)) cancelTouch();
}

void KXUICanvas::onTouchEnded(const UETouchEvent*) {
    // Needs no check of the touch effect, as growBack does nothing unless the canvas has shrunk.
    endPress();
    playUISound(getSoundIn());
}

void KXUICanvas::on_ccTouchForceCancel() {
    endPress();
    KXUIEComponent::on_ccTouchForceCancel();
}

void KXUICanvas::endPress() {
    growBack();
    pressPicture_.springAway();
}

void KXUICanvas::onExit() {
    pressPicture_.remove();
    KXUIEComponent::onExit();
}
