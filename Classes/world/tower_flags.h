#pragma once

#include "Classes/store/lasting.h"

// What the world's gates and the panels of the towers tell one another, across maps. Each panel derives from its flags.

struct JumpToNextFlags {
    inline static PerRole<bool> jumpToHigh = false;  // the hero may skip floors; a broken link takes nothing from him
    inline static PerMap<bool> isExist = false;      // the jump's overlay is open
    inline static PerMap<bool> jumpFinish = false;
    static void clearJump() { jumpToHigh = isExist = jumpFinish = false; }
};

struct KXWizardUIFlags {
    inline static int nowLevel = 0;  // floors: the tower's current one, and the one that was chosen
    inline static int exLevel = 0;
};

struct KXLingLongTowerFlags {
    inline static PerLogin<int> m_bBegin = 0;  // 1 while a friend's blessing may still be offered
};

struct WizardAfterPvpFlags {
    inline static PerMap<bool> canClose = false;  // the settlement that it has opened has gone
};

/// A part of the world: the tower that runs on this map.
struct TowerRun {
    bool ofWarGod = false;  // else the ling-long tower
};
