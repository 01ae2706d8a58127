/*
 * Reads the card's eight fields in the order in which the class declares them.
 */
#include "Classes/net/records/dungeons/under_city_card_response.h"

#include "Classes/net/records/wire_fields.h"

void UnderCityCardResponse::read(NetDataPackage* package) {
    readFields(package, text1, value2, value3, value4, value5, value6, text7, value8);
}
