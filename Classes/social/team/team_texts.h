#pragma once

#include "Classes/ui/kit/text.h"

// Texts that the team's window and the HUD's list of its members show.
inline constexpr TextId kReallyLeaveTeam{0, 1200};
inline constexpr TextId kMateIsOffline{4, 35};
inline constexpr TextId kMateIsDead{4, 36};
