/*
 * Turns a touch into a delayed, repeating action: one timer is started by the touch and stopped
 * when the finger leaves the button or is lifted.
 */
#include "Classes/growth/cube/held_button.h"

namespace {

constexpr float kHoldSeconds = 1;
constexpr float kRepeatSeconds = 0.5f;

}  // namespace

HeldButton::HeldButton(UIBaseComponent& button, std::function<void()> step) : button_(&button), step_(std::move(step)) {
    button.addTouchListener(this);
    button.setCancel2ListenerEnd(true);
}

HeldButton::~HeldButton() { button_->removeTouchListener(this); }

void HeldButton::onTouchBegan(UIBaseComponent*, const UETouchEvent*) {
    // Cleared by the next touch and not by the release, whose tap handler still asks for it.
    hasRepeated_ = false;
    timer_.after(kHoldSeconds, [this] {
        timer_.every(kRepeatSeconds, [this] {
            hasRepeated_ = true;
            step_();
        });
    });
}

void HeldButton::onTouchMoved(UIBaseComponent*, const UETouchEvent* event) {
    if (!button_->includeBounds(event->localPoint.x, event->localPoint.y)) stop();
}
