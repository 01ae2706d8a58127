#pragma once

#include "engine/nodes/node.h"

/// A word that sweeps over the screen and is gone. It is for the game's scene.
class BossComeUI : public engine::Node {
  public:
    enum Kind { kBossComes = 1, kSuccess = 2, kFailure = 3 };

    /// In the pool. It asks the server how many play in this dungeon. An unknown kind shows nothing.
    static BossComeUI* node(int kind);

  private:
    explicit BossComeUI(int kind);
    void sweep(const char* picture);
};
