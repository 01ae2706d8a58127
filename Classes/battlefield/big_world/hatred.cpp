/*
 * Reads the hatred record from a package and works out from it the percentage and the seconds to
 * the next summons and to the boss.
 */
#include "Classes/battlefield/big_world/hatred.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/widget.h"

void Hatred::read(NetDataPackage* package) {
    readFields(package, current, perSummon, closeSeconds);
    readList<u16>(package, slots);
    readFields(package, gainRate, bossName);
}

int Hatred::percent() const {
    return perSummon > 0 ? static_cast<int>(std::clamp<s64>(s64{current} * 100 / perSummon, 0, 100)) : 0;
}

s64 Hatred::secondsToNext() const { return grows() ? std::max<s64>(s64{perSummon} - current, 0) / gainRate : 0; }

s64 Hatred::secondsToBoss() const {
    if (!grows()) return 0;
    const auto summoned = [](u8 state) { return state == kPresent || state == kGone; };
    // Counts the slots behind the last summoned one. With slots {1, 2, 2}, perSummon 100, gainRate
    // 10 and current 40, two are to come: one full period of 10 seconds plus 6 to the next makes
    // 16. With none to come a period is taken off instead, and the max below stops at 0.
    const s64 toCome = std::find_if(slots.rbegin(), slots.rend(), summoned) - slots.rbegin();
    return std::max<s64>((toCome - 1) * perSummon / gainRate + secondsToNext(), 0);
}

std::string BW_timeToString(s64 seconds) { return fullClockText(seconds); }
