#pragma once

/// The maps of the running game.
class KXMapWorld {
  public:
    /// Whether a map loads its pictures only where the hero is. For devices with little memory.
    inline static bool IS_TILE_DYNAMIC = true;
};
