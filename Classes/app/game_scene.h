#pragma once

class GameWorld;

/// The scene of the running game.
class GameScene {
  public:
    /// Null while no game runs.
    [[nodiscard]] static GameScene* getInstance() { return instance_; }
    [[nodiscard]] GameWorld* getGameWorld() const { return gameWorld_; }

  protected:
    inline static GameScene* instance_ = nullptr;
    GameWorld* gameWorld_ = nullptr;
};
