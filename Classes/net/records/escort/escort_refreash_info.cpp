/*
 * Reads the offered cart, whose `extra` comes before the two values and not after them as in
 * YQ_BIAOCHE_INFO.
 */
#include "Classes/net/records/escort/escort_refreash_info.h"

#include "Classes/net/records/wire_fields.h"

void EscortRefreashInfo::read(NetDataPackage* package) {
    readFields(package, level, extra, value1, value2, multiplier, value3);
}
