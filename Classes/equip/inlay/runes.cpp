/*
 * Orders runes for display and picks the ones that fill a part. The functions keep no state and
 * hand back pointers or ids from the caller's list, so that list's items must outlive the result.
 * Both filterItems and pickRunes ask isExistRuneSet which kinds the part already holds.
 */
#include "Classes/equip/inlay/runes.h"

#include <algorithm>
#include <array>

#include "Classes/items/item_kinds.h"

namespace {

constexpr int kStaff = 3;
/// A staff changes the first and the last.
constexpr std::array<u8, 13> kRuneKindsByWorth{102, 101, 104, 105, 108, 109, 106, 107, 112, 110, 111, 113, 103};

// A higher tempId counts as the higher level. Equal ones leave the earlier rune in place, and a
// kind that is absent gives null.
const PropItemDisplay* getMaxLevelBySubType(const RuneList& runes, u8 kind) {
    const PropItemDisplay* best = nullptr;
    for (const PropItemDisplay* const rune : runes)
        if (rune->subType == kind && (!best || rune->tempId > best->tempId)) best = rune;
    return best;
}

}  // namespace

bool isExistRuneSet(const sPartSetData& part, u8 kind) {
    return std::any_of(part.holes.begin(), part.holes.end(),
                       [kind](const auto& hole) { return hole.runeKind == kind; });
}

RuneList filterItems(RuneList items, const sPartSetData& part) {
    std::erase_if(items, [](const PropItemDisplay* item) { return item->itemType != kRuneItem; });
    const auto rank = [&part](const PropItemDisplay* rune) {
        return std::pair(isExistRuneSet(part, rune->subType), rune->tempId);
    };
    // False sorts before true: if the part holds kind 102, a rune 102 with tempId 5 comes after a
    // rune 104 with tempId 9.
    std::stable_sort(items.begin(), items.end(), [rank](auto* a, auto* b) { return rank(a) < rank(b); });
    return items;
}

std::vector<u64> pickRunes(const RuneList& runes, const sPartSetData& part, int weaponType) {
    const auto freeHoles = std::count_if(part.holes.begin(), part.holes.end(),
                                         [](const auto& hole) { return hole.isOpen && hole.runeId == 0; });
    auto kinds = kRuneKindsByWorth;
    // A staff tries kind 103 first and 102 last.
    if (weaponType == kStaff) std::swap(kinds.front(), kinds.back());
    std::vector<u64> picked;
    for (const u8 kind : kinds) {
        // With two free holes and kind 102 already held, 101 and 104 are picked if the list has
        // them, and the loop ends.
        if (std::ssize(picked) == freeHoles) break;
        const PropItemDisplay* const rune = isExistRuneSet(part, kind) ? nullptr : getMaxLevelBySubType(runes, kind);
        if (rune && rune->unitId != 0) picked.push_back(rune->unitId);
    }
    return picked;
}
