#pragma once

#include "kxtek/base/int_types.h"

/// Another member of the player's team.
struct TeamInfo {
    u32 roleId = 0;
};
