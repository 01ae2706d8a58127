#pragma once

#include "kxtek/base/int_types.h"

/// A buff as the server, or the offline prologue, puts it on a unit.
struct StateOrder {
    u64 stateId = 0;
    u32 kindId = 0;
    u32 stackCount = 0;
    u16 level = 0;
    u16 iconId = 0;
    u16 sound = 0;
    u16 effect = 0;
    s16 avatarId = 0;
    u32 duration = 0;  // tenths of a second; 0: for good
    u32 totalDuration = 0;
    bool positive = false;
};
