#pragma once

#include "Classes/store/skill_display.h"
#include "Classes/units/fifo.h"
#include "engine/base/geometry.h"

/// One thing that a unit is to do, or one step of a route.
struct ActPack {
    enum Kind : s8 {
        kStop = 0,
        kWalk = 1,
        kArrive = 2,  // stops, and keeps this facing whatever follows; the last step of a route
        kDash = 3,
        kAttack = 4,
        kBreakOff = 5,
        kWalkStraight = 11,  // the last leg of a walk; units queue it for themselves
        kPlace = 20,
        kFly = 100,
    };
    static constexpr u32 kPlainAttack = 250;      // a skill id
    static constexpr int kDegreeOfFacing = 1000;  // a degree in the server's moves

    void setAim(u64 id) { aimId = id; }

    s8 kind = kStop;
    engine::Point point{};  // map pixels
    s16 direction = 0;      // a facing
    s16 speed = 0;          // pixels a second
    int degree = 0;
    bool flies = false;  // of a route's leg: the fly point at its start leads on
    // Only an attack has these.
    u32 skillId = 0;
    u64 aimId = 0;
    SkillDisplay display{};
};

/// What a skill shows and sounds on its target.
struct SkillHit {
    u16 effect = 0;
    u16 sound = 0;
    int facing = 0;
};

using ActQueue = Fifo<ActPack>;
