/*
 * Fills the record in wire order: name and quality first, then the items as a u8 list.
 */
#include "Classes/net/records/auction/abortive_auction.h"

#include "Classes/net/records/wire_fields.h"

void AbortiveItem::read(NetDataPackage* package) { readFields(package, uid, itemId, quality, count); }

void AbortiveAuction::read(NetDataPackage* package) {
    readFields(package, name, quality);
    readList<u8>(package, items);
}
