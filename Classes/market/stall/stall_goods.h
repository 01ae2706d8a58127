#pragma once

#include "Classes/net/records/player_name.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

enum ShelfState : u8 { kShelfEmpty = 1, kShelfOnSale = 2, kShelfWaiting = 3 };  // any other is locked

/// Into the store; answers how many there are.
u16 readStallGoods(NetDataPackage* package);

/// How every reply about the own stall begins.
struct OwnStall {
    explicit OwnStall(NetDataPackage* package);

    PlayerName name;
    int taxRate;
    u16 count;
};
