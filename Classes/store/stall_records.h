#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

/// Whose stall is shown. The numbers stand in the names of the layouts.
enum class StallMode { None = 0, Other = 1, Own = 2 };

/// Where a stall may stand.
struct Stall_NAV_Pos {
    u32 mapId = 0;
    ServerText name;
    u8 tileX = 0;
    u8 tileY = 0;
};

/// One shelf of a stall.
struct Sell_Table_List {
    u32 entryKey = 0;
    u8 state = 0;  // 1 empty, 2 on sale, 3 waiting, else locked
    u32 goodsId = 0;
    u64 itemUid = 0;
    ServerText itemName;
    u16 count = 0;
    u32 price = 0;
    u8 quality = 0;
    u32 itemTemplateId = 0;
    u32 waitSeconds = 0;
    u8 bargain = 0;
};

/// Whether purchase orders may ask for an item.
struct sOrderItemCheck {
    u32 itemId = 0;
    ServerText itemName;
    bool isSellable = false;
    bool isMultiable = false;  // more than one piece
};
