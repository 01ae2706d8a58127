/*
 * Reads the parts that two task detail replies share. The owner reads texts and conditions first,
 * then calls readRewards() and after it readRings(), since each goes on where the package stands.
 */
#include "Classes/net/records/tasks/mission_detail_com.h"

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void MissionRewardProp::read(NetDataPackage* package) {
    readFields(package, uid, itemId, extra, name, count, quality, refine);
    engine::logDebug("Prop name :%s", name.c_str());
}

// The fields extra and refine aren't carried over.
engine::Ref<PropItemDisplay> MissionRewardProp::convertPropItem() const {
    auto item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
    item->unitId = uid;
    item->iconId = static_cast<s16>(itemId);
    item->count = count;
    item->name = name;
    item->quality = static_cast<s8>(quality);
    return item;
}

void MissionDetailCom::readRewards(NetDataPackage* package) {
    readFields(package, expAward, moneyAward, moneyAward2, extraAward, moreAwards);
    readList<u8>(package, fixedRewards);
    readField(package, chooseCount);
    readList<u8>(package, optionalRewards);
}

void MissionDetailCom::readRings(NetDataPackage* package) {
    readFields(package, ringValue1, ringValue2, ringValue3, ringExpAward, ringMoneyAward, moreRingAwards);
    // This count takes four bytes, so readList<u8>, with its one-byte count, would leave three
    // unread and shift the rest. A value of 258 gives 2 rows.
    const auto count = static_cast<u8>(package->popU32());  // only its low byte counts
    dailyRewards.clear();
    readRows(package, count, dailyRewards);
    readField(package, ringNumber);
}
