/*
 * Sets the price of a floor against the player's purse. Money due grows with the level; diamonds
 * are a flat sum, due only above the level limit.
 */
#include "Classes/towers/ling_long/ling_long_entry.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/game.h"

namespace lingLongEntry {
namespace {

constexpr towers::Number kCostPerLevel{{33, 24}};
constexpr TextId kLacksMoneyOrDiamonds{33, 3};

}  // namespace

int money() { return store().level * kCostPerLevel(); }

bool costsDiamonds() { return store().level > kEnterLevelLimit(); }

bool isAffordable() {
    const UserData& purse = store();
    // Summed in 64 bits, so diamonds plus crystals can't overflow.
    return s64{purse.money} >= money() && (!costsDiamonds() || s64{purse.diamond} + purse.crystal >= kDiamonds());
}

TextId shortage() { return costsDiamonds() ? kLacksMoneyOrDiamonds : kLacksMoney; }

}  // namespace lingLongEntry
