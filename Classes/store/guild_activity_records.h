#pragma once

#include <array>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "Classes/store/cool_down.h"
#include "kxtek/base/int_types.h"

// What the player's guild offers, and how it fights.

/// One facility of the guild.
struct sLegionWelfareData {
    u8 kind = 0;  // 2 the shop, 3 the skills
    u8 level = 0;
    u8 open = 0;
    ServerText lockText;  // what is missing while it is closed
};

struct sLegionShopItem {
    u32 itemUid = 0;
    u32 itemId = 0;  // the low half is the icon
    ServerText name;
    u32 price = 0;
    u8 quality = 0;
    u8 isOpen = 0;
    ServerText openHint;
    u16 count = 0;
    u32 goodsId = 0;
    u8 cornerMark = 0;
};

struct sLegionShopData {
    u32 balance = 0;
    std::vector<sLegionShopItem> items;
};

struct sLegionSkillItem {
    u32 skillId = 0;
    u32 iconId = 0;
    ServerText name;
    u8 level = 0;
    u32 cost = 0;
    ServerText descText;
    ServerText levelText;
};

struct sLegionSkillData {
    u32 balance = 0;
    std::vector<sLegionSkillItem> skills;
};

/// One way to donate.
struct sLegionContributeData {
    u8 kind = 0;
    u8 unlocked = 0;
    u32 cost = 0;
    u32 firstGain = 0;
    u32 secondGain = 0;
    u8 newlyUnlocked = 0;
};

struct sLegionContributeItem {
    u32 itemId = 0;
    u32 count = 0;
    u32 iconId = 0;
    u8 quality = 0;
};

/// What each member gets once so many have donated.
struct sLegionContributeBox {
    u8 boxId = 0;
    u32 donorThreshold = 0;
    u8 claimed = 0;
    u8 reached = 0;
    std::vector<sLegionContributeItem> items;
};

struct sLegionContributeInfo {
    u32 coins = 0;
    u32 diamonds = 0;
    u32 merit = 0;
    CoolDown cooldown;
    u8 cooldownState = 0;
    std::vector<sLegionContributeData> options;
    u32 bonusValue = 0;
    u8 bonusExtra = 0;
    u8 tipMode = 0;
    std::array<u32, 3> tipValues{};
    u32 donorCount = 0;
    u32 donorTarget = 0;
    std::vector<sLegionContributeBox> boxes;
};

/// The three guilds of a battle.
struct sLegionBattleScore {
    struct Entry {
        PlayerName guildName;
        u32 score = 0;
    };
    [[nodiscard]] bool isKnown() const { return !guilds.front().guildName.empty(); }

    std::array<Entry, 3> guilds;
};

struct LegionBattleResultInfo {
    u32 value = 0;
    u32 total = 0;
};
