#pragma once

#include "kxtek/base/int_types.h"

/// Replies that several panels of the recharge hear.
enum RechargeCode : u16 {
    kRechargeNotice = 0x4A06,
    kRechargeList = 0x4C01,
    kLimitedOffers = 0x4C65,
};
