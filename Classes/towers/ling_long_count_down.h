#pragma once

#include "Classes/ui/kit/timer.h"
#include "engine/nodes/node.h"

namespace engine {
class DigitLabel;
}

/// Opens the fight on a floor of either tower: the floor's number, a count, and then the word to the server. It is for
/// the HUD, where it takes the place of a former one and removes itself.
class LingLongCountDown : public engine::Node {
  public:
    static LingLongCountDown* node(int start, int floor);  // in the pool
    ~LingLongCountDown() override;

  private:
    LingLongCountDown(int start, int floor);
    void showFloorPlate();
    void showIntro();
    void tick();
    void beginFight();

    inline static LingLongCountDown* current_ = nullptr;
    int count_;
    const int floor_;
    bool counting_ = false;
    engine::DigitLabel* countLabel_;
    Timer ticks_;
};
