#pragma once

#include "Classes/units/actors/state.h"

class SingleMonster;

/// A timed state of the prologue. The script hears "updateState" when it begins and at each of its ticks.
class SingleState : public State {
  public:
    /// Puts the state of this number on the hero or on its owner, as the settings say. Null outside the prologue, and
    /// when it has nobody to sit on.
    static SingleState* create(SingleMonster* owner, int number);
    void update(float dt) override;
    void setUpdate() override;

  private:
    void tellScript() const;

    u64 ownerId_ = 0;         // whom the script hears of: the monster that applied it, else its bearer
    float tickInterval_ = 0;  // seconds
    float elapsed_ = 0;
    float ticksLeft_ = 0;
};
