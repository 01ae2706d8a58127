/*
 * Decodes two leading values and a list whose entries take an id, three numbers and a closing
 * byte.
 */
#include "Classes/net/records/shop/exchange_list_response.h"

#include "Classes/net/records/wire_fields.h"

void ExchangeListResponse::Entry::read(NetDataPackage* package) { readFields(package, unitId, values, last); }

void ExchangeListResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2);
    readList<u8>(package, entries);
}
