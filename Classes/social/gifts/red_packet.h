#pragma once

#include "kxtek/base/int_types.h"

/// A red packet to be grabbed. Those of a guild are numbered apart from all others, and asked for otherwise.
struct RedPacket {
    u64 id = 0;  // 0: none
    bool ofGuild = false;

    [[nodiscard]] explicit operator bool() const { return id != 0; }
    friend bool operator==(const RedPacket&, const RedPacket&) = default;
};
