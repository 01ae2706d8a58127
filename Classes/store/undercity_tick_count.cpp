/*
 * Counts seconds upwards by a scheduled tick, from a given start until a negative number stops it.
 */
#include "Classes/store/undercity_tick_count.h"

#include "engine/run/director.h"
#include "kxtek/base/saturate.h"

void UndercityTickCount::setCurTickCount(int seconds) {
    seconds_ = seconds;
    engine::Scheduler& scheduler = engine::Director::get().scheduler();
    // Without this a second call would leave the earlier tick scheduled.
    scheduler.unscheduleAll(this);
    if (seconds >= 0) scheduler.schedule(this, &UndercityTickCount::updateTickCount, 1.0f, /*paused=*/false);
}

// Added as 64 bits, so the largest int stays where it is instead of overflowing.
void UndercityTickCount::updateTickCount(float) { seconds_ = saturated<int>(seconds_ + 1LL); }
