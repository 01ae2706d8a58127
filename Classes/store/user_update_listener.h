#pragma once

/// Shows a balance of the player.
class UserUpdateListener {
  public:
    virtual void updateMoney(int) {}
    virtual void updateDiamond(int) {}
    virtual void updateCrystal(int) {}
    virtual void updateScore(int) {}

  protected:
    ~UserUpdateListener() = default;
};
