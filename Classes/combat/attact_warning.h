#pragma once

#include "kxtek/base/int_types.h"
#include "kxtek/ui/node.h"

/// Tells the player that somebody attacks his hero.
class AttactWarning : public KXNode {
  public:
    /// Null when there is none and none is to be made; a new one is in the pool.
    [[nodiscard]] static AttactWarning* getInstance(bool /*create*/) { return nullptr; }
    virtual void setWarning(u64 attacker) = 0;  // 0 ends it
};
