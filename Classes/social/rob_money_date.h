#pragma once

#include "kxtek/base/int_types.h"

/// The red packets that the player has reached for.
class RobMoneyDate {
  public:
    [[nodiscard]] static RobMoneyDate* getInstence() { return nullptr; }

    virtual void checkNumber(u64 redPacketId) = 0;

  protected:
    ~RobMoneyDate() = default;
};
