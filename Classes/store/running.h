#pragma once

#include "kxtek/base/int_types.h"

class GameWorld;
class User;
class UserData;

// How every floor reaches the running game.

/// The player's store. Before the launch and after the end of the game there is a blank one: figures in a panel need no
/// game.
[[nodiscard]] UserData& store();
/// 0 until a role has entered the game.
[[nodiscard]] u32 ownRoleId();

namespace running {

// Null while no map is shown.
[[nodiscard]] GameWorld* world();
[[nodiscard]] User* hero();

}  // namespace running
