#pragma once

#include "Classes/units/unit.h"

class SpriteBase;

/// How a unit walks.
struct MoveData {
    [[nodiscard]] s16 getSpeed() const { return speed; }
    void setSpeed(s16 value) { speed = value; }
    [[nodiscard]] float getDegree() const { return degree; }

    s16 speed = 0;
    float degree = 0;  // counter-clockwise from the x axis
};

/// A unit with an animated body that can walk, fight and die.
class UnitSprite : public Unit {
  public:
    [[nodiscard]] virtual SpriteBase* getRoleShow() const { return nullptr; }  // its figure; null while it has none

    [[nodiscard]] u16 getLevel() const { return level_; }
    void setLevel(u16 level) { level_ = level; }
    [[nodiscard]] u32 getHP() const { return hp_; }
    void setHP(u32 hp) { hp_ = hp; }
    [[nodiscard]] u32 getMaxHP() const { return maxHp_; }
    void setMaxHP(u32 hp) { maxHp_ = hp; }
    [[nodiscard]] u32 getMP() const { return mp_; }
    void setMP(u32 mp) { mp_ = mp; }
    [[nodiscard]] u32 getMaxMP() const { return maxMp_; }
    void setMaxMP(u32 mp) { maxMp_ = mp; }

    [[nodiscard]] const MoveData& getMoveData() const { return moveData; }
    MoveData moveData;

  private:
    u16 level_ = 0;
    u32 hp_ = 0;
    u32 maxHp_ = 0;
    u32 mp_ = 0;
    u32 maxMp_ = 0;
};
