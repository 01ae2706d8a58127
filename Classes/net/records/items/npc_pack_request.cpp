/*
 * Writes the request's body, which is the 64-bit unit id alone.
 */
#include "Classes/net/records/items/npc_pack_request.h"

#include "Classes/net/records/wire_fields.h"

void NpcPackRequest::write(NetDataPackage* package) { writeField(package, unitId); }
