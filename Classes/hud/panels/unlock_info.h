#pragma once

#include <string>

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// A function that has just opened for the player.
struct sUnLockInfo {
    void read(NetDataPackage* package);

    std::string title;
    std::string name;
    std::string description;  // markup
    std::string infoLine;
    u32 value = 0;
    u32 iconId = 0;
    u16 funcId = 0;
    bool showPopUp = false;
    u16 value16 = 0;
    u8 value8 = 0;
    u16 target = 0;           // of its icon's flight
    bool toPortrait = false;  // the icon flies there, not to the tool bar
};
