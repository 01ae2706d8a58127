/*
 * Reads the twenty figures as one fixed array.
 */
#include "Classes/net/records/character/personal_detail_response.h"

#include "Classes/net/records/wire_fields.h"

void PersonalDetailResponse::read(NetDataPackage* package) { readField(package, values); }
