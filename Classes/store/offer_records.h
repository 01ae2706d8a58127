#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

struct sFirstChargeInfo {
    u32 uid = 0;
    u32 count = 0;
    u32 itemId = 0;
    u8 quality = 0;
};

/// What the first recharge brings.
struct sFirstChargeData {
    u8 state = 0;
    std::vector<sFirstChargeInfo> rewards;
};

/// One potion of the quick purchase.
struct FastItemData {
    u32 buyId = 0;
    u32 iconId = 0;
    u32 count = 0;
    u32 price = 0;
    u32 stockThreshold = 0;  // with fewer in the bag the list is offered; the first entry counts
    s8 quality = 0;
    u8 currencyFlag = 0;  // 0: coins
    ServerText name;
};
