#pragma once

#include <vector>

#include "Classes/items/item_slots.h"
#include "Classes/net/records/server_text.h"
#include "Classes/store/cool_down.h"

class NetDataPackage;

/// What the server offers to make up for one maintenance.
struct IconInfo {
    void read(NetDataPackage* package);

    u32 id = 0;
    ServerText name;
    CoolDown time;  // to claim it in
    std::vector<Reward> rewards;
};
