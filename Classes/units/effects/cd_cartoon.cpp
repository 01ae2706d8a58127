/*
 * Counts seconds down in a ring with digits in its middle. After start, update runs each frame: it
 * lowers the time, redraws the ring in steps and makes it blink. When the time is up, end calls
 * the callback, if a target is set, and takes the node off its parent.
 */
#include "Classes/units/effects/cd_cartoon.h"

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/saturate.h"
#include "kxtek/base/strings.h"

namespace {

constexpr float kBlinkInterval = 0.3f;
constexpr float kStep = 8.3f;  // percent: the ring has twelve of them
constexpr int kBlink = 8;

}  // namespace

CDCartoon::CDCartoon(int seconds) : timeLeft_(static_cast<float>(seconds)), totalTime_(timeLeft_) {
    ring_ = engine::ProgressTimer::create(UIResourcesManage::spriteWithFile("fonts/countdown.png"));
    if (ring_) {
        setContentSize(ring_->getContentSize());
        ring_->setScaleY(-1);
        addChild(ring_.get());
    }
    const engine::Point middle{getContentSize().width / 2, getContentSize().height / 2};
    if (ring_) ring_->setPosition(middle);
    digits_ = engine::DigitLabel::create("", "fonts/cdnum.png", 22, 28, '0');
    digits_->setAnchorPoint({0.5f, 0.5f});
    digits_->setPosition(middle);
    digits_->setScaleY(-1);
    addChild(digits_.get());
}

CDCartoon::~CDCartoon() = default;

CDCartoon* CDCartoon::node(int seconds) { return engine::autoreleased(new CDCartoon(seconds)); }

void CDCartoon::start() { scheduleUpdate(); }

void CDCartoon::update(float dt) {
    timeLeft_ -= dt;
    blinkTime_ += dt;
    // Zero seconds at the start end here too, so the division below doesn't meet a total of zero.
    if (timeLeft_ <= 0) return end();

    const int steps = saturated<int>(timeLeft_ * 100 / totalTime_ / kStep);
    // With 5 of 10 seconds left, 50 / 8.3 gives 6 steps and 6 * 8.3 + 1 gives 50 percent, or 58 in
    // the other blink phase.
    int percentage = static_cast<int>(static_cast<float>(steps) * kStep + 1);
    if (blinkTime_ >= kBlinkInterval) {
        blinkTime_ = 0;
        blinkPhase_ = !blinkPhase_;
    }
    if (blinkPhase_) percentage += kBlink;
    if (ring_) ring_->setPercentage(static_cast<float>(percentage));
    digits_->setString(intToString(saturated<s32>(timeLeft_)));
}

void CDCartoon::end() {
    // Keeps the countdown alive through the callback and its own removal.
    const engine::Ref<CDCartoon> self(this);
    unscheduleUpdate();
    const engine::Ref<engine::Object> target = std::exchange(target_, nullptr);
    // The callback runs before the removal, while the countdown can still be on the stage.
    if (target) (target.get()->*callback_)(this);
    safeRemoveFromParent();
}

void CDCartoon::onExit() {
    target_ = nullptr;
    UIComponent::onExit();
}
