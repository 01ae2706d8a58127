/*
 * Reads three numbers and a text in packet order.
 */
#include "Classes/net/records/social/share_reponse.h"

#include "Classes/net/records/wire_fields.h"

void ShareReponse::read(NetDataPackage* package) { readFields(package, value1, value2, value3, shareKind); }
