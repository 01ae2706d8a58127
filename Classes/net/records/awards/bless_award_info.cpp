/*
 * Reads a u8 list of claimable awards, each an id followed by its text.
 */
#include "Classes/net/records/awards/bless_award_info.h"

#include "Classes/net/records/wire_fields.h"

void YQ_BLESSAWARD_ITEM::read(NetDataPackage* package) { readFields(package, awardId, text); }

void BlessAwardInfo::read(NetDataPackage* package) { readList<u8>(package, items); }
