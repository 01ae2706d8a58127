/*
 * Takes the record's four numbers from the package in a single call.
 */
#include "Classes/net/records/dungeons/under_cities_recover_power_response.h"

#include "Classes/net/records/wire_fields.h"

void UnderCitiesRecoverPowerResponse::read(NetDataPackage* package) { readField(package, values); }
