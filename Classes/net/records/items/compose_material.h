#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// An item that goes into a composition. Each list of the recipe fills the fields that it needs.
struct CM_ITEM {
    u64 uid = 0;
    u32 templateId = 0;
    u16 icon = 0;
    u8 quality = 0;
    ServerText name;
    u8 plusLevel = 0;
    bool hasGem = false;
    u16 neededCount = 0;
    u16 ownedCount = 0;
    u32 gemFee = 0;      // coins for taking its gems out first; 0: nothing to take out
    u8 requestByte = 0;  // goes back with the uid when the player composes
};

/// What a composition recipe needs and makes.
struct COMPOSE_MATERIAL {
    void read(NetDataPackage* package);

    bool hasNeedEquip = false;  // the recipe takes a piece of equipment
    CM_ITEM needEquip;
    std::vector<CM_ITEM> ownedEquips;  // the player's pieces that can serve
    std::vector<CM_ITEM> materials;
    u32 productId = 0;
    ServerText productName;
    u8 productQuality = 0;
    u16 productIcon = 0;
    u32 composeCost = 0;  // coins
};
