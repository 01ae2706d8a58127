#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// From here the hero can fly somewhere else. Places are tiles.
struct FlyPoint {
    void read(NetDataPackage* package);

    u16 id = 0;
    u16 x = 0;
    u16 y = 0;
    u16 toX = 0;
    u16 toY = 0;
};

/// A neighbour of the map, and the tiles on which the hero leaves for it.
struct NEXT_MAP {
    void read(NetDataPackage* package);

    u16 mapId = 0;
    u8 kind = 0;
    ServerText name;
    std::vector<engine::Point> exits;
};
