#pragma once

#include <string>

#include "Classes/units/unit.h"

/// An animation that stands on the map and does nothing else.
class MapUnit : public Unit {
  public:
    /// What follows the last frame; with any other number it stays on it.
    enum PlayType { kLoops = 0, kPaused = 1, kHideAtEnd = 4, kDropAtEnd = 5 };

    static MapUnit* initMapUnit(const std::string& file, const std::string& animation);  // in the pool

    void setPlayType(int type) { playType_ = type; }

    // See FrameEffectNode. One that has dropped its animation has ended, and answers 0 or false.
    bool setAction(int action, bool restart);
    void setActionAndFrame(int action, int frame);
    [[nodiscard]] bool isEnd() const;
    [[nodiscard]] int getCurrentAction() const;
    void setAlpha(float alpha);
    [[nodiscard]] float getAlpha() const;

    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int getPlayType() const { return playType_; }

  private:
    int playType_ = kLoops;
};
