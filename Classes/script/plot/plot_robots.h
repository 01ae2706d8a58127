#pragma once

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

class GameWorld;
class Unit;

/// Figures that look like players, for plots on any map. They stay until the map is left.
namespace plotRobots {

/// Describes a role, in place of what the world knows of it. The name is one of the plots' texts.
void addPlotRobotModel(GameWorld& world, int roleId, int nameId, int nation, int profession, int gender, int weaponId,
                       int weaponType, int, int);
/// At these map pixels. Null for a role that wasn't described.
Unit* addPlotRobot(GameWorld& world, int roleId, const KXPoint& place, u16 direction, u32 shownRoleId, u8 friendly,
                   u16 pvpFlag, u16 speed, bool dead);
void changeRobotEquip(GameWorld& world, int roleId, int slot, int item, int);

}  // namespace plotRobots
