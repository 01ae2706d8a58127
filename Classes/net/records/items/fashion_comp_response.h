#pragma once

#include <memory>
#include <vector>

#include "Classes/net/records/items/simple_item.h"
#include "Classes/net/records/server_text.h"

class NetDataPackage;

struct FASHION_ATTRIBUTE {
    ServerText name;
    s32 value = 0;
    s32 previewAdd = 0;  // what the marked materials would add
};

/// A fashion piece that can go into the composition.
struct FASHIONITEM {
    u64 unitId = 0;
    u32 iconId = 0;
    u8 quality = 0;
    ServerText name;
    u8 plusLevel = 0;
    s32 exp = 0;           // what it gives
    bool chosen = false;   // goes into the composition
    bool pending = false;  // marked in the open selection
    u8 needConfirm = 0;
};

/// A fashion piece that the player raises with others, and these. Two replies fill it, one after the other.
class FashionCompResponse {
  public:
    void readCompInfo(NetDataPackage* package);
    void readSelectList(NetDataPackage* package);

    u64 unitId = 0;
    u16 iconId = 0;
    u8 quality = 0;
    ServerText name;
    s16 level = 0;
    s16 maxLevel = 0;
    s32 exp = 0;  // inside the level
    s32 needExp = 0;
    std::vector<FASHION_ATTRIBUTE> attributes;
    std::unique_ptr<SimpleItem> nextItem;  // null at the last stage
    std::vector<SimpleItem> otherItems;

    struct Step {
        u32 exp = 0;
        u16 bonus = 0;
    };
    std::vector<Step> steps;  // the levels still to come
    std::vector<FASHIONITEM> candidates;

    // The panels' own.
    s16 selectCount = 0;
    s32 selectExp = 0;
    s16 levelsGained = 0;
    bool listLoaded = false;
};
