/*
 * Reads a list of cities and then the reply's own fields; a form of 1 makes it go over the same
 * cities again for their tails.
 */
#include "Classes/net/records/dungeons/under_cities_response.h"

#include "Classes/net/records/wire_fields.h"

void UnderCityInfo::read(NetDataPackage* package) {
    readFields(package, value1, text2, value3, values4, flag5, flag6, value7, text8);
}

void UnderCitiesResponse::read(NetDataPackage* package) {
    readList<u32>(package, cities);
    readFields(package, values, flag1, flag2, text, form);
    if (form == 1) {
        readField(package, tail);
        package->popAnByte();
        // The tails are matched to the cities by position alone, so the list must keep its size
        // and order up to here.
        for (UnderCityInfo& city : cities) readField(package, city.tail);
        readField(package, last);
    }
    limit1 = 300;
    limit2 = 10;
}
