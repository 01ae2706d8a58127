#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

class GameWorld;
class Unit;

/// The actors of a plot: `world.part<PlotUnits>()`. They are ordinary units of the world, which the script knows by
/// plot ids of its own. All other units have the plot id 0. Points are map pixels.
class PlotUnits {
  public:
    explicit PlotUnits(GameWorld& world) : world_(world) {}

    // How they look, beside what the server has described; the first model of an id holds. Scales are percent.
    void addPlotNpcModel(int id, const std::string& name, int variant, int picture, int scale);
    void addPlotMonsterModel(int id, const std::string& name, int spare, int picture, int scale);

    // The unit that has this plot id already, as it is; null without such a model. NPCs have no direction.
    Unit* addPlotNpc(int plotId, const KXPoint& place, u16 direction, u32 model);
    Unit* addPlotMonster(int plotId, const KXPoint& place, u16 direction, u32 model, bool alwaysShowName);
    [[nodiscard]] Unit* getSpFromPlotId(int plotId) const;  // the first, or null
    void removePlotUnit(int plotId);                        // 0 removes nobody
    void clearPlotUnit();                                   // and the world's named animations

    // The id is a plot id, or else that of a template.
    void plotUnitMove(int id, u8 type, const KXPoint& target, s16 direction, s16 speed);
    void showUnit(int id, bool show);

    // Null is ignored.
    static void roleDoAction(Unit* unit, s16 action);
    static void blackMask(Unit* unit);  // darkens the map around it
    static void removeBlackMask(Unit* unit);

  private:
    [[nodiscard]] Unit* actor(int id) const;
    Unit* enter(Unit* unit, int plotId, const KXPoint& place, u16 scale);

    GameWorld& world_;
    std::vector<int> plotIds_;
};
