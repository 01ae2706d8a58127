/*
 * Decodes four values and then four lists back to back. The lists are told apart only by their
 * order, so leaving one out would shift those after it.
 */
#include "Classes/net/records/shop/kx_vip_level_response.h"

#include "Classes/net/records/wire_fields.h"

void NextPrivilegeDetailed::read(NetDataPackage* package) { readFields(package, value1, value2, value3, value4); }

void VipGiftBagDetailed::read(NetDataPackage* package) { readFields(package, value1, value2, value3, value4); }

void KXVIPLevelResponse::Entry::read(NetDataPackage* package) { readFields(package, text, value); }

void KXVIPLevelResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, value4);
    // The elements are bare texts, which need no read method of their own, unlike the rows of the
    // three lists below.
    readList<u8>(package, texts);
    readList<u8>(package, entries);
    readList<u8>(package, nextPrivileges);
    readList<u8>(package, giftBags);
}
