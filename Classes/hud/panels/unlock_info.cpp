/*
 * Reads one unlock record; the order of the reads is the package's order and must stay so.
 */
#include "Classes/hud/panels/unlock_info.h"

#include "Classes/net/records/wire_fields.h"

void sUnLockInfo::read(NetDataPackage* package) {
    readFields(package, title, funcName, desc, extraText, value, iconId, funcId);
    showPopup = package->popAnByte() != 0;
    readFields(package, scriptArg, kind, subId);
    byScript = package->popAnByte() != 0;
}
