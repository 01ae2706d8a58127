/*
 * Reads the six fields in the order of the packet.
 */
#include "Classes/net/records/social/secrete_response.h"

#include "Classes/net/records/wire_fields.h"

void SecreteResponse::read(NetDataPackage* package) { readFields(package, rid, nation, name, content, pro, logicId); }
