#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// Where a task leads.
struct MissionFindNextPos {
    /// The conditional form leaves out what the two flags say is missing; the plain one has every value.
    void read(NetDataPackage* package, bool conditional);

    u8 hasTarget = 0;
    u32 mapId = 0;
    u8 extra = 0;
    ServerText name;
    u8 hasTile = 0;
    u8 tileX = 0;
    u8 tileY = 0;
    u32 targetId = 0;  // template of an NPC, monster or gathering point; 0: none
};
