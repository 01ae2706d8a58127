#pragma once

#include <span>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

class DamagedData;
class Fast;
class State;
class Unit;

/// What units ask of the world that placed them. Places are map pixels.
class AddSpriteListener {
  public:
    /// Adds a unit to a layer of the map. With `listed` the world also finds it among its units and lets it sound.
    void addSp(Unit* unit, bool listed, int layer) { addSp(unit, false, listed, layer); }
    virtual void addSp(Unit* unit, bool unused, bool listed, int layer) = 0;
    virtual void addDamageNum(DamagedData* damage, const KXPoint& place) = 0;
    virtual void removeSp(Unit* unit) = 0;
    virtual void setPosition(Unit* unit, const KXPoint& place) = 0;
    [[nodiscard]] virtual Unit* getSpFromId(u64 id) = 0;  // null when nobody has the id
    virtual void createFlySkill(Unit* caster, Unit* target, int skill, u32 projectile, u32 extra) = 0;
    virtual void doInteract(Unit* hero, Unit* unit) = 0;

  protected:
    ~AddSpriteListener() = default;
};

/// Hears of taps and drags on the map. Points are those of the screen.
class SpriteTouchListener {
  public:
    virtual void spriteTouched(Unit* unit, const KXPoint& point) = 0;
    virtual void touchMove(const KXPoint& point) = 0;
    /// Whether the release was used up: then it is no tap.
    virtual bool touchEnd(const KXPoint& point) = 0;

  protected:
    ~SpriteTouchListener() = default;
};

/// Is told when a unit leaves the scene.
class RemoveNodeListner {
  public:
    virtual void removed(Unit* unit) = 0;

  protected:
    ~RemoveNodeListner() = default;
};

/// Follows the buffs of a unit. The states are the unit's.
class BufferListner {
  public:
    virtual void initBuffer(std::span<State* const> states) = 0;  // those that it has already, the oldest first
    virtual void addBuffer(State* state) = 0;
    virtual void removeBuffer(u64 stateId) = 0;

  protected:
    ~BufferListner() = default;
};

/// Hears whom the hero aims at.
class TargetListner {
  public:
    virtual void addTarget(Unit* unit) = 0;
    virtual void removeTarget() = 0;  // also when there was none

  protected:
    ~TargetListner() = default;
};

/// Hears when one of the hero's quick slots gets something else.
class FastChangeListner {
  public:
    virtual void fastChanged(Fast* fast, int slot) = 0;

  protected:
    ~FastChangeListner() = default;
};
