#pragma once

#include "kxtek/ui/node.h"

/// Plays the offline prologue.
class SingleController : public KXNode {
  public:
    /// In the pool. Null while the game has no prologue.
    static SingleController* node() { return nullptr; }
    virtual void start() = 0;
};
