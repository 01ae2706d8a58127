#pragma once

#include "kxtek/base/int_types.h"

/// What the world remembers of the hero's experience between its messages and its effects: `world.part<LevelUps>()`.
struct LevelUps {
    s64 expBefore = 0;          // from which the bar rolls
    bool taskFinished = false;  // the next experience flies to the bar as dots
    bool leadsOn = false;       // those dots fly: when they have landed, the hero goes on to his next task
};
