#pragma once

#include <vector>

#include "Classes/net/records/social/role_info.h"
#include "kxtek/base/int_types.h"

/// The one store of the logged-in player's state. MainController::userData holds it; null outside a login.
class UserData {
  public:
    u8 nation = 0;
    u8 roleByte3 = 0;  // private chat passes it on with the nation
    u16 level = 0;
    u32 fightPower = 0;
    bool fightPowerUp = false;  // the last role attributes raised the combat power; whoever shows it clears it

    u16 mapId = 0;
    u32 mapSubKind = 0;  // 103: the big-world battlefield, 104: its arena

    u32 sitTip = 0;                 // 1: ask before a meditation item is used
    bool haveSitRequested = false;  // from a meditation request to its reply

    // While either is set nothing may take the hero off the map.
    bool wizardMatching = false;  // looks for an opponent in the tower of matches
    bool wizardMatched = false;   // has one

    std::vector<ROLE_INFO_Simple> chatRoleInfos;  // whom the player can write to in private
};
