#pragma once

#include "kxtek/base/int_types.h"

/// The 64-bit id of a unit: its type in the highest byte, below that the number that the server gave it, or the client
/// for units of its own. 0 is nobody.
class EntityId {
  public:
    enum Type : u8 {
        kNpc = 0,
        kMonster = 1,
        kBoss = 2,
        kPlayer = 3,
        kGroundEffect = 4,
        kMaterial = 5,  // can be gathered
        kOtherPlayer = 17,
        kProjectile = 19,
        kRobot = 25,
        kNationCounter = 26,  // the server announces it, but no unit stands for it
        kMapTouch = 238,
    };

    [[nodiscard]] static u64 createFromType(u8 type) { return static_cast<u64>(type) << kTypeShift; }

    [[nodiscard]] static u8 getType(u64 id) { return static_cast<u8>(id >> kTypeShift); }
    static void setType(u64& id, u8 type) { id = (id & kNumber) | createFromType(type); }
    [[nodiscard]] static bool isType(u64 id, u8 type) { return getType(id) == type; }
    [[nodiscard]] static bool isNull(u64 id) { return id == 0; }

    /// Whether the unit has an animated body that can walk and fight.
    [[nodiscard]] static bool isSprite(u64 id);
    [[nodiscard]] static bool isPlayer(u64 id) { return isType(id, kPlayer) || isType(id, kOtherPlayer); }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static u64 createNull() { return 0; }
    /// Eight bytes, the lowest first. Null gives the bytes 1 to 8.
    [[nodiscard]] static u64 createFromBytes(const u8* bytes);
    [[nodiscard]] static u64 createFromTempId(u32 number) { return number; }
    [[nodiscard]] static bool equalsId(u64 a, u64 b) { return a == b; }

  private:
    static constexpr int kTypeShift = 56;
    static constexpr u64 kNumber = (u64{1} << kTypeShift) - 1;
};
