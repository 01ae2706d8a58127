#pragma once

#include "kxtek/base/int_types.h"

/// One item of a reward list; each reply that carries some has a wire order of its own.
struct RewardItems {
    u32 itemId = 0;
    u32 iconId = 0;
    u16 count = 0;
    u16 quality = 0;
};
