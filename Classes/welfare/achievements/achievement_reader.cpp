/*
 * Unpacks the achievement and title replies into the store's records. Each reader fills a local
 * record first and hands it over only if the package hasn't failed, so the store never holds half
 * a reply. The fields are read in the order in which they were packed, so a line moved here would
 * shift all that follow it.
 */
#include "Classes/welfare/achievements/achievement_reader.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/achievement_records.h"

namespace {

void readCategory(NetDataPackage* package, sAchievementData& data) {
    readField(package, data.curTypeId);
    readList<u16>(package, data.subInfos, [package](sAchievementSubInfo& row) {
        readFields(package, row.subId, row.rewardType, row.rewardNum, row.subName, row.conditionText, row.curValue,
                   row.maxValue, row.subState, row.iconId, row.jumpType, row.jumpId, row.jumpOpen);
    });
}

}  // namespace

void readAchievements(NetDataPackage* package, sAchievementData& data) {
    sAchievementData sent;
    readFields(package, sent.totalCur, sent.totalMax);
    readList<u16>(package, sent.mainTypes,
                  [package](sAchievementMainTypeData& type) { readFields(package, type.typeId, type.tipFlag); });
    readCategory(package, sent);
    if (!package->failed()) data = std::move(sent);
}

void readAchievementList(NetDataPackage* package, sAchievementData& data) {
    sAchievementData sent;
    readCategory(package, sent);
    // Only the category's two fields are taken over: the totals and main types of the local record
    // were never read, and moving it whole would wipe those in the store.
    if (package->failed()) return;
    data.curTypeId = sent.curTypeId;
    data.subInfos = std::move(sent.subInfos);
}

void readTitles(NetDataPackage* package, sTitleData& data) {
    sTitleData sent;
    readFields(package, sent.displayNumber, sent.wornPictureId);
    // detailText3 comes before detailText2 in the package; sorting these by name would swap the
    // two texts.
    readList<u32>(package, sent.titles, [package](sTitleInfo& title) {
        readFields(package, title.titleId, title.text, title.pictureId, title.detailText1, title.flag, title.value1,
                   title.detailText3, title.detailText2, title.value2, title.titleState, title.redFlag);
    });
    if (!package->failed()) data = std::move(sent);
}
