#pragma once

#include "engine/base/object.h"

/// Counts the seconds in a dungeon.
class UndercityTickCount : public engine::Object {
  public:
    static constexpr int kStopped = -1;

    /// Goes on from here, or stops.
    void setCurTickCount(int seconds);

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int getCurTickCount() const { return seconds_; }

  private:
    void updateTickCount(float dt);

    int seconds_ = kStopped;
};
