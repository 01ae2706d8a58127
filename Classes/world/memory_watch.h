#pragma once

class GameWorld;

/// Gives up more and more of what other players show as memory runs short: a part of the world.
class MemoryWatch {
  public:
    explicit MemoryWatch(GameWorld& world) : world_(world) {}

    void update(float dt);
    /// Acts on so many free MiB. Returns the seconds until it should look again.
    float relieve(int freeMemory);

  private:
    void chooseAutoRelease();
    void releaseEquip();

    GameWorld& world_;
    int frame_ = 0;
    float delay_ = 0;
};
