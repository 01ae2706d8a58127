#pragma once

#include "Classes/towers/common/tower_rules.h"

/// What it takes to enter a floor of the ling-long tower.
namespace lingLongEntry {

constexpr u16 kReply = 0x436C;
constexpr towers::Number kEnterLevelLimit{{33, 28}};  // above it diamonds are due too
constexpr towers::Number kDiamonds{{33, 25}};

[[nodiscard]] int money();
[[nodiscard]] bool costsDiamonds();
[[nodiscard]] bool isAffordable();  // crystals count as diamonds
[[nodiscard]] TextId shortage();

}  // namespace lingLongEntry
