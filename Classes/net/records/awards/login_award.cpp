/*
 * Reads an award as a u8 list of items, four fields to an item.
 */
#include "Classes/net/records/awards/login_award.h"

#include "Classes/net/records/wire_fields.h"

void AwardItem::read(NetDataPackage* package) { readFields(package, id, icon, count, quality); }

void LoginAward::read(NetDataPackage* package) { readList<u8>(package, items); }
