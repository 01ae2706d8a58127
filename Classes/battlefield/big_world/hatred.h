#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// How far the hatred of the big world has grown, and whom it has summoned.
struct Hatred {
    enum SlotState : u8 { kPresent = 1, kWaiting = 2, kGone = 3 };

    void read(NetDataPackage* package);

    [[nodiscard]] int percent() const;  // of the next summons, 0 to 100
    [[nodiscard]] bool isBossPresent() const { return !slots.empty() && slots.back() == kPresent; }
    /// Whether the times below mean anything.
    [[nodiscard]] bool grows() const { return perSummon > 0 && gainRate > 0 && !slots.empty(); }
    [[nodiscard]] s64 secondsToNext() const;
    [[nodiscard]] s64 secondsToBoss() const;

    s32 current = 0;
    s32 perSummon = 0;
    s32 closeSeconds = -1;  // until the battlefield closes; -1: unknown
    std::vector<u8> slots;  // the elites, then the boss
    s32 gainRate = 0;       // a second
    ServerText bossName;
};

/// "01:02:05"; the hours go on beyond a day.
[[nodiscard]] std::string BW_timeToString(s64 seconds);
