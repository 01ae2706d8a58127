#pragma once

#include <deque>

#include "engine/nodes/node.h"

class FightingCapactionUI;

/// Shows the changes of the hero's combat power, a pop-up for each and one more a frame.
class FightingCapactionDate : public engine::Node {
  public:
    /// Made on first use, as a child of the game scene. Without a game scene it lasts for the frame.
    static FightingCapactionDate* getInstence();
    /// Whether a change is shown, or waits to be.
    [[nodiscard]] static bool isBusy();
    ~FightingCapactionDate() override;

    void checkNumber(int change);
    /// The pop-up has played; it goes with the next frame.
    void addtorelease(FightingCapactionUI* popUp);

    void update(float dt) override;

  private:
    FightingCapactionDate();

    inline static FightingCapactionDate* m_this = nullptr;
    std::deque<int> changes_;
    std::deque<engine::Ref<engine::Node>> played_;
    int playing_ = 0;
};
