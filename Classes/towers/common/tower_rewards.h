#pragma once

#include <vector>

#include "Classes/net/records/awards/reward_items.h"

/// What the chests of a cleared floor hold, until LingLongReward takes it: `world.part<TowerRewards>()`.
struct TowerRewards {
    std::vector<RewardItems> silver;
    std::vector<RewardItems> gold;
};
