#pragma once

#include "Classes/store/running.h"
#include "kxtek/graphics/shapes.h"

class AutoFight;
class GameMap;

/// What units and those who lead them find around themselves. They also work without a game, as figures in a panel.
namespace surroundings {

// Null while no game runs.
[[nodiscard]] GameMap* map();
[[nodiscard]] AutoFight* autoFight();  // and while that is off

/// Whether one can walk straight from one point of the map to the other. Without a map one can.
[[nodiscard]] bool isLineFree(const KXPoint& from, const KXPoint& to);

}  // namespace surroundings
