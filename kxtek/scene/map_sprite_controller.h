#pragma once

#include <string>

/// Steps a sprite through its animations and their frames.
class MapSpriteController {
  public:
    [[nodiscard]] virtual int getCurrentFrameIndex() const = 0;
    [[nodiscard]] virtual int getCurrentAnimateIndex() const = 0;
    /// Nothing happens when no animation has the name.
    virtual void setCurrentAnimate(const std::string& name) = 0;
    // Numbers beyond the last begin again with the first, negative ones count from the end. The first form keeps the
    // frame's number.
    virtual void setCurrentAnimate(int animation) = 0;
    virtual void setCurrentFrameIndex(int animation, int frame) = 0;

    /// On the last frame, or with none to show.
    [[nodiscard]] virtual bool isEnd() const = 0;
    /// Stays on the last frame and returns true there.
    virtual bool changeToNextFrame() = 0;
    // Behind the last frame comes the first, or `restart`.
    virtual void changeToNextFrameWithLoop() = 0;
    virtual void changeToNextFrameWithLoop(int restart) = 0;
    virtual void changeToPreFrame() = 0;  // stays on the first frame
    // Before the first frame comes the last, or `restart`.
    virtual void changeTopreFrameWithLoop() = 0;
    virtual void changeTopreFrameWithLoop(int restart) = 0;

  protected:
    ~MapSpriteController() = default;
};
