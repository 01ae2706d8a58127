#pragma once

#include <vector>

#include "engine/nodes/node.h"
#include "kxtek/base/int_types.h"

class Unit;

/// Pixels of the map for one of the minimap.
inline constexpr float kMinimapScale = 8;

/// The dots of the minimap, one for each unit that has a look there.
class MinimapMarkers {
  public:
    /// Brings the children of the picture, whose y points up, into line with the units. The hero and the units of plots
    /// have no dot. While nobody comes, goes or changes sides it allocates nothing.
    void updateAllUnitPos(engine::Node& picture, const std::vector<engine::Ref<Unit>>& units, const Unit* hero);

  private:
    enum Look : u8 { kNoDot, kNpc, kMonster, kBoss, kEnemy, kTeamMate, kPlayer };
    struct sSmallMapUnitInfo {
        u64 unitId = 0;
        Look look = kNoDot;
        bool shown = true;
        engine::Point place;              // of the unit
        engine::Ref<engine::Node> dot{};  // null without a look, or without its picture
    };
    [[nodiscard]] static Look lookOf(const Unit& unit, u64 id);
    sSmallMapUnitInfo& bringTo(std::size_t index, u64 unitId);
    static void changeLook(sSmallMapUnitInfo& marker, Look look, engine::Node& picture);

    /// In the order of the units, which seldom changes: so nobody has to be looked for.
    std::vector<sSmallMapUnitInfo> markers_;
};
