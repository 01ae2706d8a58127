#pragma once

#include "Classes/units/actors/player.h"

/// A player with nobody behind it. Its name is smaller, in a colour that tells whether it can be attacked, and is drawn
/// anew only when that changes or after resetDrawNameType.
class Robot : public Player {
  public:
    static Robot* initRobot();  // in the pool

    void setShowName(bool show) override;
    using Player::toDeath;
    void toDeath(Unit* killer) override;
};
