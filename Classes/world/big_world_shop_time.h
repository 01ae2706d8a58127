#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

/// When the merchant of the big world keeps his shop: a part of the world. The server sets it, and he counts it down.
struct BigWorldShopTime {
    enum Phase : u8 { kComing = 0, kPresent = 1, kGone = 2 };

    Phase state = kComing;
    ServerText arrivalText;  // when he comes, as the server puts it
    float untilArrival = 0;  // seconds
    float untilLeaving = 0;
    s64 countedAt = 0;  // seconds of the wall clock
};
