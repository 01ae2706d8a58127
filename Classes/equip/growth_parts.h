#pragma once

#include <array>
#include <vector>

#include "kxtek/base/int_types.h"

class PropItemDisplay;

/// A part of the body whose equipment grows.
struct GrowthPart {
    int slot;  // the number in the names of its widgets
    u8 part;
    int picture;
    int tipText;  // of table 1
};
inline constexpr std::array<GrowthPart, 6> kGrowthParts{
    {{1, 1, 5, 5045}, {2, 3, 4, 5044}, {3, 4, 1, 5048}, {4, 5, 2, 5046}, {5, 7, 6, 5049}, {6, 8, 3, 5047}}};

/// Null for a part that doesn't grow.
[[nodiscard]] const GrowthPart* growthPartOf(int part);

enum GrowthFunction { kTrainFunction = 131, kStrengthenFunction = 132, kInlayFunction = 133 };

[[nodiscard]] bool hasRedPoint(int functionId);
// The packs' own records, which the next notice may replace: keep ids. Null when there is none.
[[nodiscard]] PropItemDisplay* wornOn(int part);
[[nodiscard]] PropItemDisplay* inBag(u64 id);
/// By slot.
[[nodiscard]] std::vector<const PropItemDisplay*> bagItems();
