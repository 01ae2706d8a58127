#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

struct sDungeonRankData {
    std::string name;
    u32 value = 0;
};

/// Who has done most damage in the dungeon.
struct sDungeonRank {
    std::vector<sDungeonRankData> entries;
    std::string ownName;
    u16 ownRank = 0;
    u32 ownValue = 0;  // 0: not in the ranking
};

struct _UCRewardItem {
    u32 value1 = 0;
    u32 value2 = 0;
    u8 value3 = 0;
    u16 value4 = 0;
    u8 value5 = 0;
    std::string text;
};

struct _ChallengeMission {
    u32 index = 0;  // its place in the list
    std::string text1;
    std::string text2;
    u8 kind = 0;
    u32 value1 = 0;
    u32 value2 = 0;
    u32 value3 = 0;
    u32 value4 = 0;
    std::vector<_UCRewardItem> rewards;
};
