#pragma once

#include "kxtek/base/int_types.h"

/// Values of the store's mapSubKind.
namespace mapKinds {

inline constexpr u32 kUntimedDungeon = 3;
inline constexpr u32 kTower = 100;
inline constexpr u32 kBigWorld = 103;
inline constexpr u32 kArena = 104;

}  // namespace mapKinds
