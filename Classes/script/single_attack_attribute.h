#pragma once

#include "kxtek/base/int_types.h"

/// What a unit of the offline prologue fights with. Chances and the percentage count in parts of 10,000.
struct SingleAttackAttribute {
    s32 phyMinDmg = 0;
    s32 phyMaxDmg = 0;
    s32 magMinDmg = 0;
    s32 magMaxDmg = 0;
    s32 phyCrit = 0;
    s32 magCrit = 0;
    s32 phyDefense = 0;
    s32 magDefense = 0;
    s32 addPercentage = 0;
    s32 addValue = 0;
};
