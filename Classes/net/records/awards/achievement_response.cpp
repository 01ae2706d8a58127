/*
 * Reads one leading value, then a u32 list whose entries are parsed by AchievementItem::read().
 */
#include "Classes/net/records/awards/achievement_response.h"

#include "Classes/net/records/wire_fields.h"

void AchievementItem::read(NetDataPackage* package) { readFields(package, value1, value2, text, values); }

void AchievementResponse::read(NetDataPackage* package) {
    readField(package, value);
    readList<u32>(package, items);
}
