/*
 * Reads two u32 lists, the items before the skills. SimpleItem gets its field order from the
 * lambda, while the skill entries read themselves.
 */
#include "Classes/net/records/dungeons/under_cities_query_response.h"

#include "Classes/net/records/wire_fields.h"

void KXSimpleSoulSkillItem::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, value4, text5, text6);
}

void UnderCitiesQueryResponse::read(NetDataPackage* package) {
    readList<u32>(package, items, [package](SimpleItem& item) {
        readFields(package, item.itemId, item.itemName, item.quality, item.iconId);
    });
    readList<u32>(package, skills);
}
