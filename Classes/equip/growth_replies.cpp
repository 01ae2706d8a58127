/*
 * Reads the replies that the growth tabs are built from and puts them into the player's store.
 * Each store function first reads its whole reply into local records, then asks whether the
 * package failed, and only then writes. The record readers are shared with the replies to single
 * changes, so they stop before the numbers that follow a record there.
 */
#include "Classes/equip/growth_replies.h"

#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

namespace {

template <class Record>
std::vector<Record> readPartRecords(NetDataPackage* package) {
    std::vector<Record> records;
    // The type of the record picks the readRecord overload, so a new kind of part record needs one
    // of its own.
    readList<u8>(package, records, [package](Record& record) { readRecord(package, record); });
    return records;
}

}  // namespace

void readRecord(NetDataPackage* package, sPartStrengthInfo& record) {
    readFields(package, record.part, record.text, record.level, record.attrValue, record.flag, record.exp,
               record.maxExp);
}

// Stage and progress come first, then two lists of the same form, each with its count in one byte.
void readRecord(NetDataPackage* package, sEquipAcupoint& record) {
    const auto readAttribute = [package](sEquipAcupointAttr& attribute) {
        readFields(package, attribute.stage, attribute.attrType, attribute.value, attribute.isPercent);
    };
    readFields(package, record.stage, record.progress);
    readList<u8>(package, record.curAttrs, readAttribute);
    readList<u8>(package, record.nextAttrs, readAttribute);
}

void readRecord(NetDataPackage* package, sPartSetData& record) {
    readField(package, record.part);
    // An item's detail tells less of a hole, and in another order.
    readList<u8>(package, record.holes, [package](sPartSetDetailData& hole) {
        readFields(package, hole.isOpen, hole.runeId, hole.runeText, hole.runeIcon, hole.runeKind, hole.gemPic,
                   hole.runeName, hole.attrValue, hole.runeLevel);
    });
}

bool storeTrainData(NetDataPackage* package) {
    decltype(UserData::itemDetailCache) worn;
    // The byte before each detail is its part and becomes the key. Asking for failure in each
    // round ends the loop early when the reply is cut, whatever the count said.
    for (int left = package->popAnByte(); left > 0 && !package->failed(); --left)
        readField(package, worn[package->popAnByte()]);
    const u32 price = package->popU32();
    if (package->failed()) return false;
    // The old map is replaced as a whole, so pointers got from wornDetailOf() don't outlive this
    // line.
    store().itemDetailCache = std::move(worn);
    store().trainRate = price;
    return true;
}

bool storeStrengthenData(NetDataPackage* package) {
    const auto parts = readPartRecords<sPartStrengthInfo>(package);
    sEquipAcupoint acupoint;
    readRecord(package, acupoint);
    const u32 power = package->popU32();
    const u32 price = package->popU32();
    if (package->failed()) return false;
    UserData& player = store();
    // A part that the reply doesn't name is gone afterwards.
    player.partStrengthMap.clear();
    for (const sPartStrengthInfo& record : parts) player.partStrengthMap[record.part] = record;
    player.equipAcupoint = std::move(acupoint);
    player.equipEnhanceValue = power;
    player.strengthenRate = price;
    return true;
}

bool storeInlayData(NetDataPackage* package) {
    const auto parts = readPartRecords<sPartSetData>(package);
    const u32 power = package->popU32();
    if (package->failed()) return false;
    // Unlike the strengthening data, the map isn't emptied: parts that the reply doesn't name keep
    // their old record.
    for (const sPartSetData& record : parts) store().partSetMap[record.part] = record;
    store().equipEnhanceValue = power;
    return true;
}
