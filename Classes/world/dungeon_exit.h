#pragma once

class GameMap;
class GameWorld;

/// Puts the way out of a dungeon, or to another floor of a tower, on a tile, and makes it known to the world's gates.
/// In the first dungeons a finger points at it.
void addDungeonExit(GameWorld& world, GameMap& map, int tileX, int tileY);
