#pragma once

#include "kxtek/base/int_types.h"

/// Replies about other players that several files hear.
enum SocialCode : u16 {
    kPlayerListed = 0x2201,  // as a friend or on the blacklist
    kPlayerUnlisted = 0x2203,
    kPlayerCard = 0x2207,
    kFoeAdded = 0x2211,
    kPlayerListReply = 0xD005,  // friends, or the blacklist
};
