#pragma once

#include "kxtek/base/int_types.h"

enum TeamRule : u32 { AUTO_ACCEPT = 1, DENY_ALL = 2, DENY_STRANGER = 4, LEV_LIMIT = 8, POWER_LIMIT = 16 };

/// Whom a team lets in.
struct TeamRules {
    [[nodiscard]] bool has(TeamRule rule) const { return flags & rule; }
    /// While all are refused the finer rules rest; they keep their bits for later.
    [[nodiscard]] bool rests(TeamRule rule) const { return has(DENY_ALL) && rule > DENY_ALL; }
    /// Accepting all and refusing all end each other.
    void set(TeamRule rule, bool on) {
        if (on && rule <= DENY_ALL) flags &= ~u32{AUTO_ACCEPT | DENY_ALL};
        flags = on ? flags | rule : flags & ~u32{rule};
    }

    u32 flags = 0;
    u32 levelLimit = 0;
    u32 powerLimit = 0;
};
