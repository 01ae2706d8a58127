/*
 * Holds the player's unlocked functions in two lists, one for the head and one for the tool bar.
 * Their entries carry their own sub-functions and read themselves from a server package.
 */
#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct sHeadSubFuncInfo {
    void read(NetDataPackage* package);

    u16 id = 0;
    bool unlocked = false;
    ServerText text;
};

struct sHeadFuncInfo {
    void read(NetDataPackage* package);

    u16 id = 0;
    std::vector<sHeadSubFuncInfo> subFuncs;
};

struct sToolSubFuncInfo {
    void read(NetDataPackage* package);

    u16 subFuncId = 0;
    u8 state = 0;
};

struct sToolBarFuncInfo {
    void read(NetDataPackage* package);

    // Signed, unlike the other ids: -1 until something is read.
    s16 funcId = -1;
    s16 subId = -1;
    std::vector<sToolSubFuncInfo> subFuncs;
};

/// The functions that the player has unlocked.
struct sFuncUnLockCache {
    std::vector<sHeadFuncInfo> headFuncs;
    std::vector<sToolBarFuncInfo> toolBarFuncs;
};
