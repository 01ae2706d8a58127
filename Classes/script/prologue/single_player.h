#pragma once

#include "Classes/units/actors/player.h"

class GameWorld;

/// Another player on a map with few reports of the server. He finds his own way to where he was seen, and while he has
/// nothing to do he fights the offline monsters.
class SinglePlayer : public Player {
  public:
    static SinglePlayer* initSinglePlayer();  // in the pool

    void autoMoveTo(const KXPoint& place, s16 speed) override;  // a speed of 0 calls it off
    void update(float dt) override;
    void actProcess() override;

    void doAutoMove(const KXPoint& place);   // round walls, in place of what he was to do
    void createRoots(const KXPoint& place);  // straight on, after that

  private:
    void passTime(GameWorld& game);
    void attackWhatIsNear(GameWorld& game);
    void releaseAim() const;

    float idleTime_ = 0;     // seconds
    KXPoint autoMovePoint_;  // (0, 0): none
};
