#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/store/cool_down.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct MagicAttribute {
    void read(NetDataPackage* package);

    ServerText name;
    s32 value = 0;
};

/// The player's magic cube.
struct MagicCubeData {
    static constexpr int kLevelsOfAStage = 10;

    void read(NetDataPackage* package);
    [[nodiscard]] bool canDevour() const { return needMaterial <= materialCount; }
    [[nodiscard]] float expPercent() const;  // 100 at the top level

    std::vector<MagicAttribute> attributes;
    std::vector<MagicAttribute> nextAttributes;  // of the next level; their names tell which are new
    s32 cubeExp = 0;
    s32 cubeMaxExp = 200;
    s32 needCoins = 0;
    s32 needMaterial = 0;  // for one devouring
    u8 mijingCount = 0;    // of the realms that are awake
    u8 shopCount = 0;
    u8 currentCubeLv = 0;
    CoolDown shopTimeLeft;  // while the shop is open
    u32 mijingTimeLeft = 0;
    s32 materialCount = 0;
    u32 curLhcount = 0;
    // The material.
    u32 itemId = 0;
    u32 itemIcon = 0;
    u32 itemQuality = 0;
};

/// A secret realm that is awake.
struct MagicMijingData {
    void read(NetDataPackage* package);

    s32 mijingId = 0;  // of its dungeon
    u8 mijingType = 0;
    ServerText name;
    CoolDown timeLeft;
    s32 iconId = 0;
    s32 showLv = 0;
};

struct MagicCubeMijingUIData {
    void read(NetDataPackage* package);

    std::vector<MagicMijingData> mijingList;
    s32 soulCount = 0;  // soul points that waking a realm costs
    s32 lhspTotal = 0;  // those that the player has
    // What the realms give.
    u32 itemId = 0;
    u32 itemIcon = 0;
    u8 itemQuality = 0;
};

/// A good of the cube's shop.
struct MagicCubeShopItemData {
    void readItem(NetDataPackage* package);

    u8 itemIndex = 0;  // its slot, from 1
    u32 itemId = 0;
    u32 itemNum = 0;
    u32 itemPrice = 0;
    u8 cashType = 0;  // 0: money, else diamonds
    u32 itemIcon = 0;
    u32 itemNum_Have = 0;
    ServerText itemName;
    ServerText itemDis;  // markup
    u8 itemQuality = 0;
};

struct MagicCubeShopData {
    void read(NetDataPackage* package) { readShopData(package); }
    void readShopData(NetDataPackage* package);

    std::vector<MagicCubeShopItemData> shopItems;
    CoolDown shopSecond;  // to the next goods
    u8 refressTimes = 0;
    u32 onceyuanbao = 0;  // diamonds for new goods at once
};

/// What a devouring has brought.
struct DevourGain {
    u16 multiplier = 0;  // of a lucky one, in hundredths; else 0
    u16 luckyCount = 0;
    u32 exp = 0;
};
