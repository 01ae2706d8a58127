/*
 * Reads the same record in two layouts, one for the hero and one for a monster. Each reading
 * replaces the record, so pointers to the former one become invalid.
 */
#include "Classes/net/records/character/single_attribute_response.h"

#include "Classes/net/records/wire_fields.h"

void SingleAttributeResponse::readPlayer(NetDataPackage* package) {
    attribute = std::make_unique<SingleAttribute>();
    SingleAttribute& a = *attribute;
    readRows(package, 10, a.values);
    readFields(package, a.value19, a.value20);
}

void SingleAttributeResponse::readMonster(NetDataPackage* package) {
    attribute = std::make_unique<SingleAttribute>();
    SingleAttribute& a = *attribute;
    readFields(package, a.templateId, a.value8, a.value9, a.value10, a.value11, a.value12, a.value13, a.text14,
               a.value15, a.value16, a.value17, a.text18);
    // The list and values 3 to 7 come after 8 to 18: the numbers in the names aren't the wire
    // order.
    readRows(package, 8, a.values);
    readFields(package, a.value3, a.values4To7, a.value21, a.value22);
}
