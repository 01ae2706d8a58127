/*
 * Reads one maintenance offer, with its rewards and the time left to claim it.
 */
#include "Classes/welfare/awards/icon_info.h"

#include "Classes/net/records/wire_fields.h"

void IconInfo::read(NetDataPackage* package) {
    readFields(package, id, name);
    package->popU32();
    // The pop above skips a number that isn't kept. Without it the time and the rewards would be
    // read from the wrong place.
    time = CoolDown::told(package->popU32());
    readList<u16>(package, rewards, [package](Reward& reward) {
        reward = {package->popU32(),   static_cast<int>(package->popU32()),
                  package->popU16(),   package->popAnByte(),
                  Reward::kByTemplate, "c"};
    });
}
