/*
 * Holds the fighting values of an offline unit as plain numbers and gives scripts access to them
 * by name. Nothing is checked or worked out here; whoever sets the values answers for their sense.
 */
#pragma once

#include "kxtek/base/int_types.h"

/// What a unit of the offline prologue fights with. Chances and the percentage count in parts of 10,000.
struct SingleAttackAttribute {
    // The setters don't compare the two ends of a range, so keep the minimum at or below the
    // maximum.
    s32 phyMinDmg = 0;
    s32 phyMaxDmg = 0;
    s32 magMinDmg = 0;
    s32 magMaxDmg = 0;
    // 2,500 is a chance of one in four.
    s32 phyCrit = 0;
    s32 magCrit = 0;
    s32 phyDefense = 0;
    s32 magDefense = 0;
    // 1,500 stands for 15 percent.
    s32 addPercentage = 0;
    s32 addValue = 0;
};

/// Gives hero and monsters their attributes, under the names that scripts know.
class SingleFighter {
  public:
    [[nodiscard]] int getPhyMinDmg() const { return attributes.phyMinDmg; }
    // Scripts call it by this spelling, so a change here has to be made there too.
    [[nodiscard]] int getphyMaxDmg() const { return attributes.phyMaxDmg; }
    [[nodiscard]] int getMagMinDmg() const { return attributes.magMinDmg; }
    [[nodiscard]] int getMagMaxDmg() const { return attributes.magMaxDmg; }
    [[nodiscard]] int getPhyCrit() const { return attributes.phyCrit; }
    [[nodiscard]] int getMagCrit() const { return attributes.magCrit; }
    [[nodiscard]] int getPhyDefense() const { return attributes.phyDefense; }
    [[nodiscard]] int getMagDefense() const { return attributes.magDefense; }
    // The setters store the number as it comes, negative ones included.
    void setPhyMinDmg(int value) { attributes.phyMinDmg = value; }
    void setPhyMaxDmg(int value) { attributes.phyMaxDmg = value; }
    void setMagMinDmg(int value) { attributes.magMinDmg = value; }
    void setMagMaxDmg(int value) { attributes.magMaxDmg = value; }
    void setPhyCrit(int value) { attributes.phyCrit = value; }
    void setMagCrit(int value) { attributes.magCrit = value; }
    void setPhyDefense(int value) { attributes.phyDefense = value; }
    void setMagDefense(int value) { attributes.magDefense = value; }

    // Public, since addPercentage and addValue have no accessors above and are reached through it.
    SingleAttackAttribute attributes;
};
