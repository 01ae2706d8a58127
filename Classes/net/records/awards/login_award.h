/*
 * Describes an award as a list of items. ContinueLoginAwardConfig holds three and reads them among
 * its own fields.
 */
#pragma once

#include <vector>

#include "kxtek/base/int_types.h"

class NetDataPackage;

struct AwardItem {
    void read(NetDataPackage* package);

    u32 id = 0;  // asks for the item's detail
    u32 icon = 0;
    u32 count = 0;
    u8 quality = 0;
};

struct LoginAward {
    void read(NetDataPackage* package);

    std::vector<AwardItem> items;
};
