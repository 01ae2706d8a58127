#pragma once

class GameWorld;

/// Makes the falling stones of dungeons.
class YQEasyParticlSystem {
  public:
    /// At these map pixels. It falls once and is gone.
    static void createStone(GameWorld& world, float x, float y, float scale);
};
