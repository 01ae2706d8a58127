#pragma once

#include <array>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

// What the server tells of the dungeon behind a gate. Times are seconds.

/// Something that a dungeon may bring.
struct PEVItem {
    void read(NetDataPackage* package);

    u32 unitId = 0;  // by which its detail is asked for
    u32 itemId = 0;  // its icon
    u16 quality = 0;
};

/// A dungeon that is simply entered.
struct PlainDungeonPage {
    void read(NetDataPackage* package);

    u32 dungeonId = 0;
    u32 runsLeft = 0;
    u32 runsADay = 0;
    ServerText level;
    ServerText text;
    std::vector<PEVItem> rewards;
    u32 bossPicture = 0;
    u32 timeLeft = 0;
};

/// A dungeon for which players are matched.
struct MatchDungeonPage {
    enum CostKind { kMoney = 1, kDiamonds = 2 };

    void read(NetDataPackage* package);
    // What the entry costs. A free one costs no money.
    [[nodiscard]] CostKind costKind() const { return goldCost == 0 && diamondPrice != 0 ? kDiamonds : kMoney; }
    [[nodiscard]] u32 costAmount() const { return costKind() == kMoney ? goldCost : diamondPrice; }

    u32 dungeonId = 0;
    ServerText title;
    u16 minLevel = 0;
    u16 maxLevel = 0;
    u32 timeLeft = 0;
    u32 players = 0;
    u32 capacity = 0;
    std::vector<PEVItem> rewards;
    u32 goldCost = 0;  // counts before the other
    u32 diamondPrice = 0;
    u32 bigWorldValue = 0;  // not 0: it is the big world
    bool isArena = false;
    bool hasNations = false;
    std::array<u16, 3> nationCounts{};  // each has a third of the capacity
};

/// One difficulty of a dungeon, which is a dungeon of its own.
struct PEVInfo {
    void read(NetDataPackage* package);

    u32 dungeonId = 0;
    u8 spareByte = 0;
    u32 bossPicture = 0;
    ServerText name;
    std::vector<PEVItem> rewards;
};

struct GradedDungeonPage {
    void read(NetDataPackage* package);

    ServerText title;
    u16 runsLeft = 0;
    u16 runsADay = 0;
    u16 players = 0;
    u32 timeLeft = 0;
    std::vector<PEVInfo> difficulties;
};

/// A dungeon that a link in the chat names.
struct DungeonInfoPage {
    void read(NetDataPackage* package);

    ServerText title;
    u16 minLevel = 0;
    u16 maxLevel = 0;
    u32 capacity = 0;
    u32 bossPicture = 0;  // 0: none
    std::vector<PEVItem> rewards;
    u32 goldCost = 0;
    u32 diamondPrice = 0;  // counts before the other
};
