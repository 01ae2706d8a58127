#pragma once

#include <vector>

#include "engine/nodes/layer.h"
#include "engine/run/touch.h"

/// Draws the trail of a finger: a blade that is pointed in front and gets shorter from behind.
/// Only kept: nothing in the game uses it.
class DrawLines : public engine::Layer, public engine::StandardTouchDelegate {
  public:
    static DrawLines* createDrawLine();  // in the pool

    void onEnter() override;
    void onExit() override;
    void draw() override;
    void ccTouchesBegan(const engine::Touches& touches) override;
    void ccTouchesMoved(const engine::Touches& touches) override;

  private:
    DrawLines() = default;
    void line() const;
    void erasureNail();

    std::vector<engine::Point> points_;  // the oldest first
    bool shrinks_ = false;               // in this frame
};
