#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/store/cool_down.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One entry of the activity list.
struct sHuoDongItem {
    u8 activityId = 0;
    u8 isOpen = 0;  // 1: can be entered now
    u8 value1 = 0;
    u8 value2 = 0;
    u8 value3 = 0;
    ServerText name;
    u32 activityType = 0;
    ServerText picture1;
    ServerText picture2;
};

/// What the slot machine of random buffs has drawn, and its reels.
struct sRandomBuffData {
    /// False, and unchanged, when the message is cut short.
    bool read(NetDataPackage* package);

    u16 buffType = 0;
    u16 buffTime = 0;
    ServerText desc1;
    ServerText desc2;
    u16 costItemCount = 0;  // of another draw; 0: it costs money
    u8 showCost = 0;
    u16 costMoney = 0;
    ServerText desc3;
    std::vector<u16> typeIds;
    std::vector<u16> timeIds;
};

struct sRandomBuffListData {
    u32 id = 0;
    ServerText text;
    CoolDown time;  // never started: without an end
};
