/*
 * Decodes a reply that is only a list, with four numbers to a row.
 */
#include "Classes/net/records/shop/kx_vip_privilege_response.h"

#include "Classes/net/records/wire_fields.h"

void PrivilegeFunctionDetaild::read(NetDataPackage* package) { readFields(package, value1, value2, value3, value4); }

void KXVIPPrivilegeResponse::read(NetDataPackage* package) { readList<u8>(package, privileges); }
