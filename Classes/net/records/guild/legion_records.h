#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/net/records/guild/legion_member.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "Classes/store/guild_activity_records.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

// What the guild's messages carry, in wire order. Where a name tells little, the layouts' captions give the meaning.

/// The player's guild, as its window shows it.
struct sLegionInfo {
    void read(NetDataPackage* package);

    u64 legionId = 0;
    PlayerName name;
    u8 infoByte = 0;
    PlayerName secondText;
    ServerText thirdText;
    u16 firstCount = 0;
    u16 secondCount = 0;
    u32 firstValue = 0;
    PlayerWords announcement;
    u32 secondValue = 0;
    u8 canLevelUp = 0;
    u8 canEditAnnouncement = 0;
    u16 iconId = 0;
    u32 thirdValue = 0;
    u32 fourthValue = 0;
    ServerText description;
    ServerText secondDescription;
    u8 hasReward = 0;
};

/// One guild of the list.
struct TE {
    static constexpr u8 kApplied = 2;
    void read(NetDataPackage* package);

    u64 legionId = 0;
    PlayerName name;
    PlayerName secondText;
    ServerText thirdText;
    u16 memberCount = 0;
    u16 memberLimit = 0;
    u8 joinState = 0;  // 0: anybody may join
    u32 conditionValue = 0;
    u8 hasCondition = 0;
};

/// The guild's level beside the next one.
struct sLegionUpLevelInfo {
    void read(NetDataPackage* package);

    u32 firstValue = 0;
    u16 levelNumber = 0;
    u16 currentIconId = 0;
    ServerText currentText;
    u16 currentNumber = 0;
    u16 nextIconId = 0;
    ServerText nextText;
    u16 nextNumber = 0;
    u32 lastValue = 0;
};

/// An invitation into a guild.
struct _NotifyInviteStu {
    void read(NetDataPackage* package);

    u8 valid = 0;  // it has been read
    u64 legionId = 0;
    u32 inviteId = 0xFFFFFFFF;
    ServerText text;
    s32 seconds = -1;  // to answer in; no limit unless positive
};

/// Something of the guild that can be raised by a level, and what that takes.
template <std::size_t Requirements>
struct LegionUpgrade {
    struct Requirement {
        u32 requirementValue = 0;
        u8 requirementMet = 0;
    };
    void read(NetDataPackage* package);

    u32 id = 0;
    u32 iconId = 0;
    ServerText name;
    ServerText secondText;
    ServerText thirdText;
    u8 state = 0;  // 1: it can be raised; 2: it is at its highest
    u8 hasRequirements = 0;
    std::array<Requirement, Requirements> requirements{};
};
using _ResSkillInfo = LegionUpgrade<3>;
using _StuSkillInfo = LegionUpgrade<1>;

/// A building of the manor. What wasn't read has all its bits set.
struct _DemesneInfoStu : LegionUpgrade<3> {
    _DemesneInfoStu();
};

struct _LMissionInfo {
    void read(NetDataPackage* package);

    u32 id = 0;
    ServerText name;
    u16 count = 0;
    u8 state = 0;
};

struct LCreateRQElement {
    std::string name;
    u8 payKind = 0;  // 1 or 2
};

struct sLegionVitalityRankItem {
    enum Side : u8 { kDefends, kAttacks };
    void read(NetDataPackage* package);

    u64 id = 0;
    int rankIndex = 0;  // from 0, over all pages; not on the wire
    std::array<PlayerName, 3> texts;
    u32 vitality = 0;
    u8 side = 0;
};

struct sLegionVitalityRank {
    static constexpr u8 kPageSize = 5;
    void read(NetDataPackage* package);

    ServerText title;
    std::array<u32, 2> figures{};
    u16 pageCount = 0;
    u16 page = 0;
    std::vector<sLegionVitalityRankItem> rows;
};

/// A city that guilds fight over.
struct sLegionBattleCityData {
    struct Attacker {
        void read(NetDataPackage* package);

        PlayerName name;
        u8 marked = 0;
    };
    void read(NetDataPackage* package);

    u32 listImageId = 0;
    u32 cityImageId = 0;
    PlayerName defender;
    std::array<Attacker, 3> leftAttackers;
    std::array<Attacker, 3> rightAttackers;
    ServerText status;
};

struct sLegionBattleInfo {
    void read(NetDataPackage* package);

    ServerText rulesText;
    ServerText rewardsText;
    u8 canEnter = 0;
    u8 battleCityIndex = 0;  // of the city that the guild fights for, from 1; 0: none
    std::vector<sLegionBattleCityData> cities;
};

/// One of the guild's buildings.
struct sLegionManagerItem {
    enum UpgradeState : u8 { kNotNow = 0, kHighest = 2 };
    void read(NetDataPackage* package);

    u8 buildingId = 0;
    u32 imageId = 0;
    ServerText levelText;
    u8 upgradeState = 0;
    u32 cost = 0;
    u16 currentValue = 0;
    u16 nextValue = 0;
};

struct sLegionManagerData {
    void read(NetDataPackage* package);

    u32 resources = 0;
    std::vector<sLegionManagerItem> items;
};

struct sLegionRedpack {
    void read(NetDataPackage* package);

    u64 id = 0;
    ServerText text;  // who gives it
    u16 firstNumber = 0;
    u16 secondNumber = 0;  // 0: there is nothing left to take
};

enum eShopType { eShopBuy, eShopStock };

// What the player store keeps.
[[nodiscard]] std::vector<sLegionWelfareData> readLegionWelfare(NetDataPackage* package);
[[nodiscard]] sLegionShopData readLegionShop(NetDataPackage* package, eShopType list);
[[nodiscard]] sLegionSkillData readLegionSkills(NetDataPackage* package);
[[nodiscard]] sLegionContributeInfo readLegionDonation(NetDataPackage* package);
