#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

struct sWingAdvanceAttrData {
    u32 attrId = 0;
    ServerText attrName;
    u32 attrValue = 0;
};

/// One stage of the wings.
struct sWingAdvanceStageData {
    u8 stage = 0;   // 1 to 12
    u32 state = 0;  // 1 completed, 2 current, else locked
    u32 stageParam = 0;
    std::vector<sWingAdvanceAttrData> attrs;
    u8 hasDetail = 0;  // not 0: the rest was sent
    std::vector<sWingAdvanceAttrData> extraAttrs;
    u8 stars = 0;
    u32 exp = 0;
    u32 expMax = 0;
    u8 mode = 0;  // 0 a level up is offered, 1 an advance, 2 nothing
    u32 costItemId = 0;
    u32 costItemIcon = 0;
    u32 matCount = 0;
    u32 matTotal = 0;
    u8 multiUpCount = 0;
    u8 exchangeTimes = 0;
    ServerText exchangeCostName;
    u32 exchangeCostNum = 0;
    ServerText exchangeGainName;
    u32 exchangeGainNum = 0;
    u32 exchangeIcon = 0;
    u32 exchangeMatNums = 0;
};

struct sWingAdvanceData {
    u8 currentStage = 0;                        // 0: none
    std::vector<sWingAdvanceStageData> stages;  // from stage 1 on
};
