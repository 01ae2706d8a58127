#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

/// A small list entry of several replies; each has a wire order of its own and may leave fields out.
struct SimpleItem {
    u32 itemId = 0;
    ServerText itemName;
    u32 itemNumber = 0;
    u32 iconId = 0;
    u8 quality = 0;
};
