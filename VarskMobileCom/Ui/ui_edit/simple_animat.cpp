/*
 * Plays a sprite by a timer: play() schedules update(), which adds up time, moves one frame when
 * the interval is over and counts the node's life. On the last frame passesOn() takes over: it
 * counts the pass, waits out the pause and decides whether another pass follows. Callbacks go out
 * when frame 0 is left, when a pass ends and when the life ends. lifeEnd() is the common way out,
 * for a life that ran out as for a last pass that ends it.
 */
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"

#include <cmath>
#include <ctime>

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "engine/base/log.h"
#include "kxtek/base/random.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/ui_sound.h"
#include "kxtek/resource/res_manager.h"
#include "kxtek/resource/resource_unit.h"

namespace {

constexpr float kStepSeconds = 0.05f;
// A sum of float steps can fall just short of its limit: twenty steps of 0.05 may give slightly
// less than 1, and still count as 1 second.
constexpr float kRoundingError = 0.001f;  // of times that were added up

}  // namespace

SimpleAnimat* SimpleAnimat::createFromPathAndSrcId(YQResManager* manager, const std::string& path,
                                                   const std::string& sprite) {
    const std::clock_t start = std::clock();
    KXResourceUnit* const unit = manager->addResource(path);
    const KXSpriteData* const data = unit ? unit->getSpriteData(sprite) : nullptr;
    if (!data) return nullptr;
    auto* const animation = engine::autoreleased(new SimpleAnimat(data, unit));
    const auto milliseconds = static_cast<unsigned>((std::clock() - start) * 1000 / CLOCKS_PER_SEC);
    if (milliseconds > 0)
        engine::logInfo("Delay info ==== UI Animat Path: %s Group: %s : use time = %u(ms)", path.c_str(),
                        sprite.c_str(), milliseconds);
    animation->parserExtData(sprite);
    return animation;
}

SimpleAnimat::SimpleAnimat(const KXSpriteData* data, KXResourceUnit* unit) : EMapSprite(data), unit_(unit) {}

// An entry counts only if it splits into two parts at "=". "scale=1.5" sets the scale to 1.5; the
// number after "UIEFFECT=" becomes the tag that play() hands to playUISound(). Other keys are
// passed over.
void SimpleAnimat::parserExtData(const std::string& sprite) {
    const KXSpriteConfig* const config = unit_ ? unit_->getSetSprite(sprite) : nullptr;
    if (!config) return;
    for (const std::string& entry : config->Append) {
        const std::vector<std::string> parts = stringSplit(entry, "=");
        if (parts.size() != 2) continue;
        if (parts[0] == "scale") setSpriteScale(stringToFloat(parts[1]));
        if (parts[0] == "UIEFFECT") setEffectTag(stringToInt(parts[1]));
    }
}

// ---- Playing ----

void SimpleAnimat::setAnimateWithIndex(int index) { setCurrentAnimate(std::abs(index)); }

void SimpleAnimat::setReversePlay(bool on) {
    reverse_ = on;
    // In reverse, frame 0 is where a pass ends. Without this step back an animation standing there
    // would count as finished before it showed anything.
    if (on && getCurrentFrameIndex() == 0) changeTopreFrameWithLoop();
}

// A restart clears the times and the pass count, but not lifeElapsed_: the life runs on. Without a
// restart, an animation that has played all its passes stops again at its next step.
void SimpleAnimat::play(bool restart) {
    if (restart) {
        frameElapsed_ = restartElapsed_ = 0;
        playCount_ = 0;
        endReached_ = false;
        setCurrentFrameIndex(getCurrentAnimateIndex(), 0);
        if (reverse_) changeTopreFrameWithLoop();
    }
    schedule(&SimpleAnimat::update, kStepSeconds);
    playUISound(getEffectTag());
}

void SimpleAnimat::stop() { unschedule(&SimpleAnimat::update); }

void SimpleAnimat::call(const Callback& callback) {
    if (!callback.target) return;
    // Held for the length of the call, since the callback may let go of its own target.
    const engine::Ref<engine::Object> target(callback.target);
    (target.get()->*callback.member)(this);
}

void SimpleAnimat::update(float dt) {
    // A callback may remove the node, and members are still read after it.
    const engine::Ref<SimpleAnimat> self(this);
    frameElapsed_ += dt;
    const bool mayStep = !isLastFrame() || passesOn(dt);
    if (mayStep && frameElapsed_ + kRoundingError >= frameInterval_) {
        if (getCurrentFrameIndex() == 0) call(playStart_);
        playNextFrame();
    }
    if (!lifeEnabled_) return;
    lifeElapsed_ += dt;
    if (lifeElapsed_ + kRoundingError >= life_) lifeEnd();
}

/// On the last frame: whether the next pass begins now.
bool SimpleAnimat::passesOn(float dt) {
    // With one pass, the first step on the last frame counts it and calls endFrame_; the step
    // after that comes in here. The timer stays on if a life is set, because update() also counts
    // the life.
    if (hasPlayedAll()) {
        if (!lifeEnabled_) stop();
        if (lifeEndsWithPlay_) lifeEnd();
        return false;
    }
    restartElapsed_ += dt;
    const bool waits = restartElapsed_ + kRoundingError < restartInterval_;
    if (!waits) drawRestartInterval();
    // Steps go on through the pause, so the flag lets only the first one on the last frame count
    // the pass. playNextFrame() clears it.
    if (!std::exchange(endReached_, true)) {
        ++playCount_;
        call(endFrame_);
    }
    return !waits && !hasPlayedAll();
}

void SimpleAnimat::playNextFrame() {
    endReached_ = false;
    if (reverse_)
        changeTopreFrameWithLoop();
    else
        changeToNextFrameWithLoop();
    restartElapsed_ = 0;
    // Timers are late by parts of a frame: what is left over counts.
    frameElapsed_ = frameInterval_ > 0 ? std::fmod(frameElapsed_, frameInterval_) : 0;
}

bool SimpleAnimat::isLastFrame() const { return reverse_ ? getCurrentFrameIndex() == 0 : isEnd(); }

void SimpleAnimat::setRandRestart(int min, int max) {
    restartMin_ = min;
    restartMax_ = max;
}

void SimpleAnimat::drawRestartInterval() {
    // A bound of 0 turns the drawing off, and restartInterval_ keeps its value.
    if (restartMin_ != 0 && restartMax_ != 0)
        restartInterval_ = static_cast<float>(getRandomInt(restartMin_, restartMax_));
}

// The time counts only while update() is scheduled, so it doesn't begin before play().
void SimpleAnimat::setLife(float seconds) {
    life_ = seconds;
    lifeEnabled_ = true;
}

void SimpleAnimat::lifeEnd() {
    // The removal waits for the next frame, which may bring another step.
    if (std::exchange(lifeEnded_, true)) return;
    // Called before the removal is asked for.
    call(endLife_);
    safeRemoveFromParent();
}

// ---- In the scene ----

void SimpleAnimat::onEnter() {
    leftScene_ = false;
    drawRestartInterval();
    if (restartMin_ != 0 && restartMax_ != 0) engine::logDebug("SimpleAnimat Restart Rand %.f", restartInterval_);
    EMapSprite::onEnter();
}

void SimpleAnimat::onExit() {
    EMapSprite::onExit();
    leftScene_ = true;
}

void SimpleAnimat::visit() {
    if (unit_) unit_->reload();  // idle units lose their textures; being drawn is a use
    EMapSprite::visit();
}

// ---- Opacity ----

const engine::Color3& SimpleAnimat::getColor() const {
    static constexpr engine::Color3 kBlack{0, 0, 0};
    return kBlack;
}

std::uint8_t SimpleAnimat::getOpacity() const { return opacityOfAlpha(getSpriteOpacity()); }

// Whole steps become a fraction: 51 gives 0.2, and 255 gives 1.
void SimpleAnimat::setOpacity(std::uint8_t opacity) { setSpriteOpacity(static_cast<float>(opacity) / 255); }
