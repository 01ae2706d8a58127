#pragma once

#include "kxtek/base/int_types.h"

/// Values of UserData::mapKind: what goes on on the hero's map.
namespace map_kind {
inline constexpr u8 kField = 0;
inline constexpr u8 kDungeon = 1;
inline constexpr u8 kBattlefield = 2;
inline constexpr u8 kHotSpring = 10;
inline constexpr u8 kTower = 11;
inline constexpr u8 kGuildBattle = 12;
inline constexpr u8 kEndlessTrial = 13;
inline constexpr u8 kWorldBoss = 14;
inline constexpr u8 kSealBattle = 15;
inline constexpr u8 kOtherBattle = 16;
inline constexpr u8 kGreatBattlefield = 17;
inline constexpr u8 kQuiz = 18;
}  // namespace map_kind

/// Values of UserData::mapSubKind: which kind of dungeon it is.
namespace map_sub_kind {
inline constexpr u32 kPlainDungeon = 0;
inline constexpr u32 kUncharted = 1;  // the world map doesn't open there
inline constexpr u32 kCengJin = 3;    // has no time limit
inline constexpr u32 kTower = 100;    // a floor of either tower
inline constexpr u32 kWarGodTower = 102;
inline constexpr u32 kBigWorld = 103;
inline constexpr u32 kArena = 104;  // of the big world: two teams
}  // namespace map_sub_kind

/// Values of UserData::mapInstance: which dungeon it is.
namespace map_instance {
inline constexpr u32 kFirstDungeon = 107;  // a finger shows what to do there
// The secret realms of the war-god tower: its guarded floors, and where two players fight their match.
inline constexpr u32 kGuardedRealm = 601;
inline constexpr u32 kMatchRealm = 602;

[[nodiscard]] constexpr bool isSecretRealm(u32 instance) {
    return instance == kGuardedRealm || instance == kMatchRealm;
}
}  // namespace map_instance
