#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/store/lasting.h"

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One player of a tower match.
struct player_Info {
    void read(NetDataPackage* package);

    u32 roleId = 0;
    PlayerName name;
    u8 gender = 0;
    u32 fightPower = 0;
    u8 weaponType = 0;
    u32 appearanceA = 0;  // the weapon
    u32 appearanceB = 0;  // the fashion; 0: none
    u16 level = 0;
};

/// The two sides of the chosen tower match.
class WizardWatchInfo {
  public:
    inline static PerMap<bool> reFrashPan = false;  // new sides that the matching panel hasn't shown

    void read(NetDataPackage* package);

    std::vector<player_Info> firstSide;
    std::vector<player_Info> secondSide;
};
