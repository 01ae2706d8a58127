#pragma once

#include "Classes/ui/kit/text.h"

// What the world and its fights tell the player, and the panels above them too.
inline constexpr TextId kNoWalkInMeditation{1, 260};
inline constexpr TextId kNoWalkWithStall{1, 261};
inline constexpr TextId kChangeLineTo{1, 2005};
inline constexpr TextId kVisitsUsedUp{1, 3051};
inline constexpr TextId kProtectionQuestion{6, 94};
inline constexpr TextId kHeroIsStunned{6, 121};
inline constexpr TextId kNothingToAttack{6, 142};
inline constexpr TextId kLeaveWorldBoss{6, 289};
inline constexpr TextId kNoPlaceToMeditate{6, 363};
inline constexpr TextId kPayToRevive{6, 600};
inline constexpr TextId kReallyGoHome{6, 602};
inline constexpr TextId kDownloadWithoutWiFi{6, 1000};
inline constexpr TextId kMerchantHasLeft{6, 3008};
