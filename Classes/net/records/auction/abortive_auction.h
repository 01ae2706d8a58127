#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct AbortiveItem {
    void read(NetDataPackage* package);

    u32 uid = 0;
    u32 itemId = 0;
    u8 quality = 0;
    u32 count = 0;
};

/// An item that nobody bought, and what the team gets for it.
struct AbortiveAuction {
    void read(NetDataPackage* package);

    ServerText name;
    u8 quality = 0;
    std::vector<AbortiveItem> items;
};
