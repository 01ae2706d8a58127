#pragma once

class GameWorld;

/// The scene of the running game.
class GameScene {
  public:
    /// Null while no game runs.
    [[nodiscard]] static GameScene* getInstance() { return instance_; }
    [[nodiscard]] GameWorld* getGameWorld() const { return gameWorld_; }
    /// Opens the offer to recharge, at once or after so many seconds.
    virtual void showRechargeLayer(bool closeCurrent, int delaySeconds) = 0;

  protected:
    ~GameScene() = default;
    inline static GameScene* instance_ = nullptr;
    GameWorld* gameWorld_ = nullptr;
};
