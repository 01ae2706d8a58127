#pragma once

#include "kxtek/base/int_types.h"

/// One damage or recovery, for a unit to show as a number.
class DamagedData {
  public:
    enum Kind : u8 { kHit = 1, kNothing = 2 };

    u8 kind = 0;
    u32 value = 0;
    u32 critical = 0;  // 1: a critical hit
};
