#pragma once

#include <unordered_map>
#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class Player;
class Unit;

/// The listed units of a world, which it holds: in the order of their distance from the first one, the hero, and by
/// their ids. A unit has its ids before it is added.
class UnitRoster {
  public:
    using Units = std::vector<engine::Ref<Unit>>;

    UnitRoster();
    ~UnitRoster();

    [[nodiscard]] const Units& units() const { return units_; }
    /// Behind all that are as near. A unit is listed once.
    void addToAllSprite(Unit* unit);
    void remove(Unit* unit);
    [[nodiscard]] bool has(const Unit* unit) const { return keys_.contains(unit); }
    // Null for none.
    [[nodiscard]] Unit* byUnitId(u64 id) const;
    [[nodiscard]] Player* byRoleId(u32 id) const;

    /// Measures the distances and takes the order one pass nearer to them.
    void sortOnce();

  private:
    struct Keys {
        u64 unitId;
        u32 roleId;
    };
    void countDistance(Unit& unit) const;

    Units units_;
    std::unordered_map<const Unit*, Keys> keys_;
    std::unordered_multimap<u64, Unit*> byUnitId_;  // units that the client makes may share an id
    std::unordered_multimap<u32, Player*> byRoleId_;
};
