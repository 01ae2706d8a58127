#pragma once

#include "kxtek/base/int_types.h"

/// "config/gameconfig.ini", read on first use.
class GameConfigParameter {
  public:
    static GameConfigParameter* getInstance();

    // How the camera shakes: so many degrees at first, and each step so much of the one before.
    [[nodiscard]] u32 getVibrateDis() const { return vibrateDistance_; }
    [[nodiscard]] float getVirateDamping() const { return vibrateDamping_; }

    // Only kept: nothing in the game calls this.
    /// Writes "kdata.ini" into the writable folder. There is nothing to put into it.
    static void saveDynamicData();

  private:
    GameConfigParameter() { rendConfigFile(); }
    void rendConfigFile();

    u32 vibrateDistance_ = 0;
    float vibrateDamping_ = 0;
};
