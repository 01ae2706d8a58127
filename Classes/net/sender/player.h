#pragma once

#include "Classes/store/running.h"

/// What requests ask about the player who makes them.
namespace sender {

/// False on the battlefields whose switch in "willback" is off.
[[nodiscard]] bool mayFormTeamsHere();
/// The same, and the player is told why not.
[[nodiscard]] bool checkTeamsHere();

/// While a tower match is pending the hero has to stay: true then, and the player is asked, with this text of
/// table 35, whether to cancel the match.
[[nodiscard]] bool heldByMatch(int textId);

}  // namespace sender
