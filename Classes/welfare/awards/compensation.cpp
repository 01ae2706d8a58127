/*
 * Reads one compensation offer and tells how long it can still be claimed.
 */
#include "Classes/welfare/awards/compensation.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "engine/base/clock.h"

void Compensation::read(NetDataPackage* package) {
    readFields(package, id, name);
    package->popU32();
    // The seconds sent become a moment on the steady clock, in milliseconds. Widening to s64 first
    // keeps the product from overflowing.
    deadline = engine::clock::steadyMilliseconds() + s64{package->popU32()} * 1000;
    readList<u16>(package, rewards, [package](Reward& reward) {
        // A braced list is evaluated from left to right, so the pops keep to the order of the
        // wire.
        reward = {package->popU32(), static_cast<int>(package->popU32()), package->popU16(), package->popAnByte(),
                  Reward::kByTemplate};
    });
}

s64 Compensation::secondsLeft() const {
    // Whole seconds, rounded down: 1999 ms give 1, and a deadline that has passed gives 0.
    return std::max<s64>(deadline - engine::clock::steadyMilliseconds(), 0) / 1000;
}
