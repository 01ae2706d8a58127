#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

// The day's missions, and what they bring.

struct sDailyMissionStageData {
    u16 score = 0;  // from here on its chest is open
    u8 state = 0;   // 0 not reached, 1 reached, 2 the chest is taken
};

struct sDailyMissionEventData {
    u32 eventId = 0;
    u16 score = 0;
    ServerText name;
    u16 done = 0;
    u16 total = 0;
    u32 exp = 0;
    u32 money = 0;
    u8 state = 0;    // 0 running, 1 finished, 2 the reward is taken
    u32 funcId = 0;  // the panel to go to; 0: none
    u32 subFuncId = 0;
};

struct sDailyMissionData {
    u16 score = 0;
    std::vector<sDailyMissionStageData> stages;
    std::vector<sDailyMissionEventData> events;
};

struct sDailyMissionStageRewardItemData {
    u32 itemId = 0;
    u32 icon = 0;
    u16 quality = 0;
    u16 count = 0;
};

/// The chest of a stage.
struct sDailyMissionStageRewardData {
    u16 score = 0;
    std::vector<sDailyMissionStageRewardItemData> items;
};

struct sDailyMissionStageReward {
    std::vector<sDailyMissionStageRewardData> chests;  // in the order of the stages
};

struct sDaliyTaskAwardItem {
    u64 uid = 0;
    u16 itemId = 0;
    u8 extra = 0;
    ServerText name;
    u16 count = 0;
    u8 quality = 0;
    u8 refine = 0;
};

/// The extra award for daily tasks.
struct sDailyTaskAward {
    u16 extraAwardKey = 0;
    u16 extraAwardNumber = 0;  // 0: nothing to claim
    u32 extraAwardExp = 0;
    u32 extraAwardMoney = 0;
    u32 extraAwardValue3 = 0;
    u16 extraAwardRemain = 0;
    u32 extraAwardValue4 = 0;
    std::vector<sDaliyTaskAwardItem> extraAwardItems;
};
