#pragma once

#include "kxtek/base/int_types.h"

/// The one store of the logged-in player's state. MainController::userData holds it; null outside a login.
class UserData {
  public:
    u16 mapId = 0;
    u16 level = 0;
    u32 fightPower = 0;
    bool fightPowerUp = false;  // the last role attributes raised the combat power; whoever shows it clears it
};
