#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

/// Something won in a dungeon that the hero doesn't own yet.
struct DropItem {
    u32 itemId = 0;
    ServerText name;
    u16 count = 0;
    u16 quality = 0;  // 1 white to 5 golden
    u32 dropId = 0;   // by which it is taken
    bool special = false;
};

/// The spoils of this map, oldest first: `world.part<TempBag>()`.
struct TempBag {
    std::vector<DropItem> items;
};
