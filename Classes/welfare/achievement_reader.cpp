/*
 * Reads an achievement reply straight into the store's record: the totals, the main types with
 * their tip flags, the id of the listed type, then its rows. The fields carry no names, so the
 * reads must keep this order.
 */
#include "Classes/welfare/achievement_reader.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/achievement_records.h"

void readAchievements(NetDataPackage* package, sAchievementData& data) {
    readFields(package, data.totalCur, data.totalMax);
    readList<u16>(package, data.mainTypes,
                  [package](sAchievementMainTypeData& type) { readFields(package, type.typeId, type.tipFlag); });
    readField(package, data.curTypeId);
    readList<u16>(package, data.subInfos, [package](sAchievementSubInfo& row) {
        readFields(package, row.subId, row.rewardType, row.rewardNum, row.subName, row.conditionText, row.curValue,
                   row.maxValue, row.subState, row.iconId, row.jumpType, row.jumpId, row.jumpOpen);
    });
}
