/*
 * Decodes one damage message: the unit and the kind come first, and the kind decides which fields
 * follow. Kinds without a case, kGain among them, read nothing further.
 */
#include "Classes/store/damaged_data.h"

#include "Classes/net/records/wire_fields.h"

void DamagedData::readDamage(NetDataPackage* package) {
    readFields(package, unitId, kind);
    switch (kind) {
        case kHit:
        case kRecoveryHp:
            return readFields(package, value, critical);
        case kNothing:
            return readFields(package, value);
        case kRecoveryMp:
        case kUnshown:
            critical = 0;
            return readFields(package, value);
        case kHitOnOther:
            return readFields(package, value, critical, otherUnitId);
        default:
            return;
    }
}
