#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

struct sAchievementMainTypeData {
    u32 typeId = 0;
    u8 tipFlag = 0;
};

struct sAchievementSubInfo {
    u32 subId = 0;
    u32 rewardType = 0;  // 1 money, 2 diamonds
    u16 rewardNum = 0;
    ServerText subName;
    ServerText conditionText;
    u32 curValue = 0;
    u32 maxValue = 0;
    u8 subState = 0;  // 0 not reached, 1 reached, 2 the reward is taken
    u32 iconId = 0;
    u32 jumpType = 0;  // 0: leads nowhere
    u32 jumpId = 0;
    u8 jumpOpen = 0;
};

struct sAchievementData {
    u32 totalCur = 0;
    u32 totalMax = 0;
    std::vector<sAchievementMainTypeData> mainTypes;
    u32 curTypeId = 0;  // whose achievements the next list holds
    std::vector<sAchievementSubInfo> subInfos;
};

/// An achievement that was just reached.
struct sAchievementNotice {
    u32 value1 = 0;
    u32 value2 = 0;
    u8 iconKind = 0;
    u32 noticeNumber = 0;
    u8 showKind = 0;  // 1: the big presentation
    ServerText noticeName;
    ServerText text;
};

struct sTitleInfo {
    u32 titleId = 0;
    ServerText text;
    u32 pictureId = 0;
    ServerText detailText1;
    u8 flag = 0;
    u32 value1 = 0;
    ServerText detailText3;
    ServerText detailText2;
    u32 value2 = 0;
    u8 titleState = 0;  // 0 not owned, 1 worn, 2 owned
    u8 redFlag = 0;
};

struct sTitleData {
    u32 displayNumber = 0;
    u32 wornPictureId = 0;  // 0: none
    std::vector<sTitleInfo> titles;
};
