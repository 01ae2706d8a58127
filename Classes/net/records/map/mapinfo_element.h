#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One thing on the world map. Each kind has its own wire form and leaves the other fields 0.
struct MapinfoElement {
    enum Kind { kNpc = 0, kMonster = 1, kActivity = 2, kGathering = 3, kDungeon = 5, kTransfer = 1000 };

    void readObject(NetDataPackage* package);
    void readTransfer(NetDataPackage* package);
    void readDungeon(NetDataPackage* package);
    [[nodiscard]] bool isOpen() const { return countShown && active; }  // a dungeon
    friend bool operator==(const MapinfoElement&, const MapinfoElement&) = default;

    u32 id = 0;  // template of an object
    s32 kind = 0;
    u32 npcFlags = 0;
    s32 level = 0;
    ServerText name;
    s32 x = 0;  // tiles
    s32 y = 0;
    // Of a dungeon.
    u8 countShown = 0;
    u16 firstCount = 0;
    u16 secondCount = 0;
    u8 active = 0;
    u32 actionId = 0;
    u32 dungeonId = 0;
    u8 highlight = 0;
    u8 recommended = 0;
};
