#pragma once

#include "Classes/units/player.h"
#include "engine/base/object.h"

class Fast;

/// The local hero.
class User : public Player {
  public:
    using FastBar = std::array<engine::Ref<Fast>, 24>;
    User() { isLocalHero = true; }

    [[nodiscard]] s64 getExp() const { return exp_; }
    void setExp(s64 exp) { exp_ = exp; }
    [[nodiscard]] s64 getMaxExp() const { return maxExp_; }  // of the next level
    void setMaxExp(s64 exp) { maxExp_ = exp; }
    [[nodiscard]] u32 getPower() const { return power_; }
    void setPower(u32 power) { power_ = power; }
    [[nodiscard]] u32 getMaxPower() const { return maxPower_; }
    void setMaxPower(u32 power) { maxPower_ = power; }
    /// The player store's own quick slots: the hero works on them, and they outlive him.
    void setAllFast(FastBar* slots) { fastSlots_ = slots; }
    [[nodiscard]] FastBar* getAllFast() const { return fastSlots_; }

    /// Where the hero is to run: 0 stands for the map or the line that he is on. The last value is the NPC function
    /// that opens on arrival.
    void setAutoRunTarget(u16 map, u16 tileX, u16 tileY, u32 line, const std::string& name, u32 npcFunction) {
        autoRunMapId = map;
        autoRunTileX = tileX;
        autoRunTileY = tileY;
        autoRunLine = line;
        autoRunTargetName = name;
        autoRunNpcFunction = npcFunction;
    }
    [[nodiscard]] virtual bool isAutoRunning() const { return false; }
    u16 autoRunMapId = 0;
    u16 autoRunTileX = 0;
    u16 autoRunTileY = 0;
    u32 autoRunLine = 0;
    std::string autoRunTargetName;
    u32 autoRunNpcFunction = 0;
    u32 autoRunTag = 0;  // kept with the target until somebody takes the arrival

    s16 mapId = 0;
    float speedFactor = 0;
    u16 sentDirection = 0;  // 0 to 3
    s16 sentSpeed = 0;

  private:
    s64 exp_ = 0;
    s64 maxExp_ = 0;
    u32 power_ = 0;
    u32 maxPower_ = 0;
    FastBar* fastSlots_ = nullptr;
};
