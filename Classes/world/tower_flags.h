#pragma once

// What the world's gates and the panels of the towers tell one another, across maps. Each panel derives from its flags.

struct JumpToNextFlags {
    inline static bool jumpToHigh = false;  // the hero may skip floors
    inline static bool isExist = false;     // the jump's overlay is open
    inline static bool jumpFinish = false;
    static void clearJump() { jumpToHigh = isExist = jumpFinish = false; }
};

struct LingLongRewardFlags {
    inline static bool isGetReward = false;
    inline static bool isWalkTeleport = false;  // the hero has left the floor by its gate
};

struct KXWizardUIFlags {
    inline static bool isFromTeleport = false;
    inline static int nowLevel = 0;  // floors: the tower's current one, and the one that was chosen
    inline static int exLevel = 0;
};

struct KXLingLongTowerFlags {
    inline static int m_bBegin = 0;  // 1 while a friend's blessing may still be offered
};

struct WizardAfterPvpFlags {
    inline static bool canClose = false;  // the settlement that it has opened has gone
};

/// A part of the world.
struct TowerRun {
    bool started = false;
};
