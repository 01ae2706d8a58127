/*
 * Reads the hero's merit and the sale's timing, then two u16 lists. Shop entries are longer than
 * market entries, so the lists can't be swapped.
 */
#include "Classes/net/records/battlefield/big_world_shop_items.h"

#include "Classes/net/records/wire_fields.h"

void bigworldshopitems::read(NetDataPackage* package) {
    readFields(package, id, name, iconId, extra, remaining, price, quality);
}

void bigworldmarketitems::read(NetDataPackage* package) { readFields(package, id, name, iconId, price); }

void BigWorldShopItems::read(NetDataPackage* package) {
    readFields(package, merit, waitingTime, sellingTime, open);
    readList<u16>(package, shopItems);
    readList<u16>(package, marketItems);
}
