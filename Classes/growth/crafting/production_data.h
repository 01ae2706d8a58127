#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// A material of a recipe.
struct P_Stuff {
    void read(NetDataPackage* package);

    u32 itemId = 0;  // of its template
    ServerText name;
    u16 ownedCount = 0;
    u16 needCount = 0;
    u16 icon = 0;
    u8 quality = 0;
};

struct P_Recipe {
    void read(NetDataPackage* package);

    u16 serial = 0;
    ServerText name;
    u8 quality = 0;
    u16 makeableCount = 0;  // with what the player owns now
    u32 recipeId = 0;
    u16 cost = 0;  // money
    u32 productId = 0;
    ServerText productName;
    u16 productIcon = 0;
    u8 productQuality = 0;
    u16 yield = 0;
    std::vector<P_Stuff> stuffs;
    u8 extraFlag = 0;
    u8 needLevel = 0;  // of the skill
    u32 extraValue = 0;
};

struct P_Category {
    void read(NetDataPackage* package);

    u16 categoryId = 0;
    ServerText name;
    u8 hint = 0;  // not 0: it wears a red point
    std::vector<P_Recipe> recipes;
};

/// A craft.
struct P_Skill {
    void read(NetDataPackage* package);

    u8 skillId = 0;
    ServerText name;
    u8 level = 0;
    u32 exp = 0;
    u32 maxExp = 0;
    u32 extraValue = 0;
    std::vector<P_Category> categories;
};

/// What a production gave.
struct P_ProductItem {
    void read(NetDataPackage* package);

    ServerText name;
    u8 quality = 0;
    u16 count = 0;
};
