#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

struct sDungeonRankData {
    PlayerName name;
    u32 value = 0;
};

/// Who has done most damage in the dungeon.
struct sDungeonRank {
    std::vector<sDungeonRankData> entries;
    PlayerName ownName;
    u16 ownRank = 0;
    u32 ownValue = 0;  // 0: not in the ranking
};

struct _UCRewardItem {
    u32 value1 = 0;
    u32 value2 = 0;
    u8 value3 = 0;
    u16 value4 = 0;
    u8 value5 = 0;
    ServerText text;
};

struct _ChallengeMission {
    u32 index = 0;  // its place in the list
    ServerText text1;
    ServerText text2;
    u8 kind = 0;
    u32 value1 = 0;
    u32 value2 = 0;
    u32 value3 = 0;
    u32 value4 = 0;
    std::vector<_UCRewardItem> rewards;
};
