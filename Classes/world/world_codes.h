#pragma once

#include "kxtek/base/int_types.h"

/// Messages of the world that others read too.
enum WorldCode : u16 {
    kCellsOpened = 0x250E,
    kLineAcross = 0x3358,  // a text; so the server also refuses what has no reply of its own
    kBalanceChanged = 0x350C,
    kEntryVoteAnswered = 0x4305,
    kSpriteAppears = 0x9006,
    kEquipmentShown = 0x9008,
    kPlayerAppears = 0x900E,
    kRobotAppears = 0x9011,
    kUnitRevives = 0x9904,
};
