#pragma once

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One damage or recovery, for a unit to show as a number.
class DamagedData {
  public:
    enum Kind : u8 {
        kHit = 1,
        kNothing = 2,  // missed, or the like: the value says how
        kRecoveryHp = 3,
        kRecoveryMp = 4,
        kUnshown = 5,
        kHitOnOther = 17,  // told to the hero, shown on `otherUnitId`
        kGain = 99,
    };

    void readDamage(NetDataPackage* package);
    [[nodiscard]] bool isHit() const { return kind == kHit; }
    [[nodiscard]] bool isRecoveryHp() const { return kind == kRecoveryHp; }
    [[nodiscard]] bool isRecoveryMp() const { return kind == kRecoveryMp; }

    u64 unitId = 0;
    u64 otherUnitId = 0;
    u8 kind = 0;
    u32 value = 0;
    u32 critical = 0;       // 1: a critical hit
    int skillId = 0;        // in the offline prologue
    bool heroFlag = false;  // shown as the hero's numbers are
    // Written by the unit that shows it.
    int side = 0;           // the how-manieth of a burst; negative to the left
    engine::Size offset{};  // half the unit's size
};
