#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

/// A piece of the bag that is better than the worn one, or a chest.
struct FastEquipDate_Struct {
    u8 quality = 0;
    u16 iconId = 0;
    u8 part = 0;
    ServerText name;
    u64 unitId = 0;
    u32 score = 0;
    int scoreGain = 0;
    u16 slot = 0;
    ServerText nameSuffix;
    u8 itemType = 0;
    u16 count = 0;
};
