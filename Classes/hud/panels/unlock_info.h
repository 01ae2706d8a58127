#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// A function that has just opened for the player.
struct sUnLockInfo {
    void read(NetDataPackage* package);

    ServerText title;
    ServerText funcName;
    ServerText desc;       // markup
    ServerText extraText;  // the line at the top of the screen
    u32 value = 0;
    u32 iconId = 0;
    u16 funcId = 0;
    bool showPopup = false;
    u16 scriptArg = 0;  // for the script, in place of funcId; 0 for none
    u8 kind = 0;
    u16 subId = 0;
    bool byScript = false;  // a script ends the unlock, and the icon flies to the portrait
};
