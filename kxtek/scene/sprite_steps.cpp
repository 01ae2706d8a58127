/*
 * Keeps an animation number and a frame number and moves them within the ranges that the sprite
 * data gives. Chosen positions and restarts of a loop are wrapped by cycleValue, while single
 * steps only test for the ends.
 */
#include "kxtek/scene/sprite_steps.h"

#include <algorithm>

#include "kxtek/graphics/sprite_data.h"
#include "kxtek/graphics/util_tool.h"

int SpriteSteps::frameCount() const { return spriteData_ ? spriteData_->getFrameCount(animation_) : 0; }

void SpriteSteps::setCurrentAnimate(const std::string& name) {
    const int animation = spriteData_ ? spriteData_->getAnimateIndex(name) : -1;
    if (animation >= 0) setCurrentAnimate(animation);
}

// Qualified so that no override steps in. The frame is wrapped to the new animation: 7 becomes 2
// where there are 5 frames.
void SpriteSteps::setCurrentAnimate(int animation) { SpriteSteps::setCurrentFrameIndex(animation, frame_); }

void SpriteSteps::setCurrentFrameIndex(int animation, int frame) {
    if (!spriteData_) return;
    // Must be set before the frame, because frameCount() reads it.
    animation_ = UtilTool::cycleValue(animation, 0, spriteData_->getAnimateCount());
    frame_ = UtilTool::cycleValue(frame, 0, frameCount());
}

// Also true with 0 frames, so an empty animation is at its end at once.
bool SpriteSteps::isEnd() const { return frame_ + 1 >= frameCount(); }

bool SpriteSteps::changeToNextFrame() {
    if (isEnd()) return true;
    ++frame_;
    return false;
}

void SpriteSteps::changeToNextFrameWithLoop() { changeToNextFrameWithLoop(0); }

void SpriteSteps::changeToNextFrameWithLoop(int restart) {
    frame_ = isEnd() ? UtilTool::cycleValue(restart, 0, frameCount()) : frame_ + 1;
}

void SpriteSteps::changeToPreFrame() { frame_ = std::max(0, frame_ - 1); }

// -1 wraps to the last frame, which is 4 of 5.
void SpriteSteps::changeTopreFrameWithLoop() { changeTopreFrameWithLoop(-1); }

void SpriteSteps::changeTopreFrameWithLoop(int restart) {
    frame_ = frame_ > 0 ? frame_ - 1 : UtilTool::cycleValue(restart, 0, frameCount());
}
