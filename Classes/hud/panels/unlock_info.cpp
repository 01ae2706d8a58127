#include "Classes/hud/panels/unlock_info.h"

#include "Classes/net/records/wire_fields.h"

void sUnLockInfo::read(NetDataPackage* package) {
    readFields(package, title, name, description, infoLine, value, iconId, funcId);
    showPopUp = package->popAnByte() != 0;
    readFields(package, value16, value8, target);
    toPortrait = package->popAnByte() != 0;
}
