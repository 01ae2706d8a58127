#pragma once

#include <vector>

#include "Classes/store/growth_records.h"

class PropItemDisplay;

using RuneList = std::vector<const PropItemDisplay*>;

/// A part holds one rune of each kind.
[[nodiscard]] bool isExistRuneSet(const sPartSetData& part, u8 kind);
/// The runes among the items, by template; those whose kind the part holds come last.
[[nodiscard]] RuneList filterItems(RuneList items, const sPartSetData& part);
/// What one key puts into the part's free holes: the highest rune of each kind, in the order that suits the weapon.
[[nodiscard]] std::vector<u64> pickRunes(const RuneList& runes, const sPartSetData& part, int weaponType);
