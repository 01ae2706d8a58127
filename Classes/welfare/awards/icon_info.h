#pragma once

#include <vector>

#include "Classes/items/item_slots.h"
#include "Classes/net/records/server_text.h"

class NetDataPackage;

/// What the server offers to make up for one maintenance.
struct IconInfo {
    void read(NetDataPackage* package);
    [[nodiscard]] s64 secondsLeft() const;  // never below 0

    u32 id = 0;
    ServerText name;
    u32 remainSeconds = 0;  // when it was read
    s64 readAt = 0;         // milliseconds of the steady clock
    std::vector<Reward> rewards;
};
