#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One attribute line of an item.
struct ITEM_ATRRIBUTE {
    void read(NetDataPackage* package, bool withRange = true);

    u32 atrributeId = 0;
    ServerText atrributeName;
    u32 value = 0;
    u32 valueMax = 0;
    u8 extra1 = 0;
    u8 extra2 = 0;
    u32 rangeValueMax = 0;  // the most that such an item can have; very high when the server doesn't tell
};

/// One hole of a piece of equipment and the rune in it.
struct sPartSetDetailData {
    void read(NetDataPackage* package);

    u8 isOpen = 0;
    u32 runeId = 0;  // 0: the hole is empty
    ServerText runeText;
    ServerText runeName;
    u32 attrValue = 0;
    u8 gemPic = 0;

    // Not in the detail of an item.
    u32 runeIcon = 0;
    u8 runeKind = 0;  // a part holds one of each kind
    u16 runeLevel = 0;
};

/// One line of a suit: a part of it, or an effect that so many parts give.
struct SUIT_PART {
    ServerText name;
    u8 active = 0;
    u8 partsNeeded = 0;
};

/// What the detail of a piece of equipment has beyond that of other items.
struct EQUIP_DETAIL {
    /// Reads the main attributes, which stand in the middle of this section, into the reply's own list.
    void read(NetDataPackage* package, std::vector<ITEM_ATRRIBUTE>& atrributes);

    u8 equipFlag = 0;
    u8 part = 0;
    u16 equipType = 0;
    ServerText extraText;
    std::vector<ITEM_ATRRIBUTE> extraAtrributes;
    std::vector<sPartSetDetailData> sockets;
    u32 mainBonus = 0;
    bool hasSuit = false;
    ServerText suitName;
    u8 suitWornNum = 0;
    std::vector<SUIT_PART> suitParts;
    std::vector<SUIT_PART> suitEffects;
    std::vector<SUIT_PART> names;  // each active
};
