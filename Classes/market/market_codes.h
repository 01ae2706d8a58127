#pragma once

#include "kxtek/base/int_types.h"

/// Replies that several panels of the market hear.
enum MarketCode : u16 {
    kStallStocked = 0x1F11,
    kStallClosed = 0x1F19,
    kPutUpForAuction = 0x4001,
};
