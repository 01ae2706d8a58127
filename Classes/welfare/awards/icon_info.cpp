#include "Classes/welfare/awards/icon_info.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "engine/base/clock.h"

void IconInfo::read(NetDataPackage* package) {
    readFields(package, id, name);
    package->popU32();
    remainSeconds = package->popU32();
    readAt = engine::clock::steadyMilliseconds();
    readList<u16>(package, rewards, [package](Reward& reward) {
        reward = {package->popU32(),   static_cast<int>(package->popU32()),
                  package->popU16(),   package->popAnByte(),
                  Reward::kByTemplate, "c"};
    });
}

s64 IconInfo::secondsLeft() const {
    const s64 deadline = readAt + s64{remainSeconds} * 1000;
    return std::max<s64>(deadline - engine::clock::steadyMilliseconds(), 0) / 1000;
}
