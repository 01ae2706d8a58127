/*
 * Decodes the common item record and copies it between objects. The constructor's choice of
 * hasSlot settles which wire form read expects.
 */
#include "Classes/net/records/items/prop_item_display.h"

#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/net/records/wire_fields.h"

PropItemDisplay::PropItemDisplay(bool hasSlot) : hasSlot_(hasSlot) {}

// Defined here because the header only declares the type of the detail, and releasing detailInfo_
// needs the whole type.
PropItemDisplay::~PropItemDisplay() = default;

void PropItemDisplay::read(NetDataPackage* package) {
    // hasSlot_ must suit the reply: a wrong choice shifts all later fields by the two bytes of the
    // slot.
    if (hasSlot_) readField(package, slot);
    readFields(package, tempId, unitId, count, name, itemType, subType, part, quality, iconId, extra1, appearanceId,
               extra2, operationFlags, stackLimit, sellPrice, refineLevel, discardable, extra3);
    tradable = package->popAnByte() != 0;
    readFields(package, extra4, score, nameSuffix, advanceTag, batchUse, extra5, locked, extra6, marketPrice,
               progressivePrice, marketMark);
}

// Copies field by field, so a new member reaches the copies only if it is added here. hasSlot_
// stays too: the copy goes on reading the wire form that it was built for.
void PropItemDisplay::copy(const PropItemDisplay* other) {
    slot = other->slot;
    tempId = other->tempId;
    unitId = other->unitId;
    count = other->count;
    name = other->name;
    itemType = other->itemType;
    part = other->part;
    quality = other->quality;
    iconId = other->iconId;
    extra1 = other->extra1;
    appearanceId = other->appearanceId;
    extra2 = other->extra2;
    operationFlags = other->operationFlags;
    stackLimit = other->stackLimit;
    sellPrice = other->sellPrice;
    refineLevel = other->refineLevel;
    discardable = other->discardable;
    // Not from the wire, but it goes along with the copy.
    newFlag = other->newFlag;
    score = other->score;
    nameSuffix = other->nameSuffix;
    advanceTag = other->advanceTag;
    batchUse = other->batchUse;
    extra5 = other->extra5;
    locked = other->locked;
    extra6 = other->extra6;
    tradable = other->tradable;
    marketMark = other->marketMark;
}

// The Ref holds on to the detail for as long as it is attached.
void PropItemDisplay::setDetailInfo(YQPropItemDetailInfoReponse* detail) { detailInfo_ = detail; }
