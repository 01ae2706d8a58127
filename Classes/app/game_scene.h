#pragma once

class GameMenu;
class GameWorld;
class YQPopUpShow;

/// The scene of the running game.
class GameScene {
  public:
    /// Null while no game runs.
    [[nodiscard]] static GameScene* getInstance() { return instance_; }
    // Null until the scene has built them.
    [[nodiscard]] GameWorld* getGameWorld() const { return gameWorld_; }
    [[nodiscard]] GameMenu* getGameMenu() const { return gameMenu_; }
    /// Where pop-up dialogs open, above all else. Never null.
    virtual YQPopUpShow* getPopUpNode() = 0;
    /// Opens the offer to recharge, at once or after so many seconds.
    virtual void showRechargeLayer(bool closeCurrent, int delaySeconds) = 0;
    /// Shows how a payment has ended, a second later.
    virtual void isrechargeSuccess(int result) = 0;
    virtual void openExitPopNode() = 0;  // asks whether to leave the game

  protected:
    ~GameScene() = default;
    inline static GameScene* instance_ = nullptr;
    GameWorld* gameWorld_ = nullptr;
    GameMenu* gameMenu_ = nullptr;
};
