#pragma once

#include "Classes/towers/common/tower_rules.h"
#include "Classes/world/tower_flags.h"

class NetDataPackage;

/// How far the hero has come in the war-god tower: now, and before the last change ("ex"). Experience counts within its
/// floor. It lasts from map to map.
struct WizardProgress : KXWizardUIFlags {
    enum Direction { kDown = -1, kUp = 1 };
    static constexpr int kFirstMatchFloor = 31;
    static constexpr towers::Number kLastGuardedFloor{{35, 48}};

    /// The floor that one stands on who has cleared so many.
    [[nodiscard]] static int floorAfter(int cleared);
    /// The experience that fills a floor; 0 for one that the data doesn't have.
    [[nodiscard]] static int need(int floor);
    /// What is left of the server's total when the floors below are filled.
    [[nodiscard]] static int experienceWithin(int floor, u32 total);
    /// From the former state to the present one, over all floors between; negative for a loss.
    [[nodiscard]] static s64 experienceChange();
    /// Moves the former state one point towards the present one. False when it has arrived, or lay beyond.
    static bool step(Direction direction);

    inline static int nowExp = 0;
    inline static int exExp = 0;
    inline static int nowjifen = 0;  // tower points
    inline static int exjifen = 0;
    inline static bool hastoChangeExp = false;  // the tower's panel has yet to show the change
};

/// The server's answer to the question where the hero stands.
struct WizardStanding {
    static constexpr u16 kCode = 0x4D02;
    void read(NetDataPackage* package);

    u8 floorsCleared = 0;
    u32 experience = 0;  // of all floors
    u8 dailyRewardTaken = 0;
    u8 matchCount = 0;
    u32 points = 0;
    u8 buyCount = 0;
    u16 buffCoolDown = 0;
    u8 dailyRewardFloor = 0;
};
