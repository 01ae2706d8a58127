#pragma once

#include "kxtek/base/int_types.h"

/// Hears of every change of how a player's figure looks.
class ChangeEquipListener {
  public:
    virtual void changeEquip(int slot, u32 item) = 0;
    virtual void createParticleEffect(int effect, int slot) = 0;
    virtual void removeParticleEffect(int effect, int slot) = 0;
    virtual void setIsShowFashion(bool on) = 0;
    virtual void setWeaponType(int type) = 0;

  protected:
    ~ChangeEquipListener() = default;
};
