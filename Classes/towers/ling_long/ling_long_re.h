#pragma once

#include "Classes/towers/common/sliding_notice.h"

/// Shows for a moment what a floor of the tower pays; which tower, TowerRun says. Only kept: nothing in the game opens
/// it.
class LingLongRE : public SlidingNotice {
  public:
    /// In the pool. Null for a floor without a reward, and while no game runs.
    static LingLongRE* node(int floor) { return initPanel(new LingLongRE(floor)); }
    bool init() override;

  private:
    explicit LingLongRE(int floor) : floor_(floor) {}
    bool show(u32 itemId, int iconId, int quality, const std::string& name);

    const int floor_;
};
