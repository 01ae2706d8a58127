#pragma once

/// The functions of the game by the ids that the server, the layouts and the red points know them by.
enum FunctionId {
    kFunctionMenu = 1,
    kGuildFunction = 2,
    kSkillFunction = 3,
    kBagFunction = 4,
    kMagicCubeFunction = 5,
    kMarketFunction = 6,
    kTaskFunction = 7,
    kMallFunction = 8,
    kSettingsFunction = 9,
    kFriendFunction = 10,
    kCraftingFunction = 11,
    kWarSpiritFunction = 12,
    kEquipGrowthFunction = 13,
    kAutoFightFunction = 14,
    kTeamFunction = 16,
    kWingFunction = 17,
    kMailFunction = 19,
    kAchievementFunction = 20,
    kChatFunction = 21,
    kStallFunction = 22,
    kActivityFunction = 31,
    kWelfareFunction = 40,
    kFirstRechargeFunction = 43,
    kQuickSlotFunction = 50,
};

/// Opens a function as its button does: over the open panels, or by a request whose reply opens it. Ids without a
/// button open nothing.
void openFunction(int id);

/// False, with a warning, while the hero looks for a match in the tower or has one.
[[nodiscard]] bool mayOpenStall();
