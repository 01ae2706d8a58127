#include "Classes/welfare/achievements/achievement_reader.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/achievement_records.h"

void readAchievements(NetDataPackage* package, sAchievementData& data) {
    readFields(package, data.totalCur, data.totalMax);
    readList<u16>(package, data.mainTypes,
                  [package](sAchievementMainTypeData& type) { readFields(package, type.typeId, type.tipFlag); });
    readAchievementList(package, data);
}

void readAchievementList(NetDataPackage* package, sAchievementData& data) {
    readField(package, data.curTypeId);
    readList<u16>(package, data.subInfos, [package](sAchievementSubInfo& row) {
        readFields(package, row.subId, row.rewardType, row.rewardNum, row.subName, row.conditionText, row.curValue,
                   row.maxValue, row.subState, row.iconId, row.jumpType, row.jumpId, row.jumpOpen);
    });
}

void readTitles(NetDataPackage* package, sTitleData& data) {
    readFields(package, data.displayNumber, data.wornPictureId);
    readList<u32>(package, data.titles, [package](sTitleInfo& title) {
        readFields(package, title.titleId, title.text, title.pictureId, title.detailText1, title.flag, title.value1,
                   title.detailText3, title.detailText2, title.value2, title.titleState, title.redFlag);
    });
}
