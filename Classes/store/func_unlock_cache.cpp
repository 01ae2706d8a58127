/*
 * Fills the unlock records from a server package. Every read takes its fields in wire order, so
 * the statements can't change places.
 */
#include "Classes/store/func_unlock_cache.h"

#include "Classes/net/records/wire_fields.h"

void sHeadSubFuncInfo::read(NetDataPackage* package) {
    readField(package, id);
    // Any byte but zero counts as unlocked.
    unlocked = package->popAnByte() != 0;
    readField(package, text);
}

void sHeadFuncInfo::read(NetDataPackage* package) {
    readField(package, id);
    readList<u16>(package, subFuncs);
}

void sToolSubFuncInfo::read(NetDataPackage* package) { readFields(package, subFuncId, state); }

void sToolBarFuncInfo::read(NetDataPackage* package) {
    readFields(package, funcId, subId);
    readList<u16>(package, subFuncs);
}
