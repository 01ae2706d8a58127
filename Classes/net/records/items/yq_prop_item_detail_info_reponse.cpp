/*
 * Decodes one item's full record, whose layout depends on values read earlier: the time pair on
 * timeLimited, the detail block on kind, and the usage block on kind and subKind together.
 */
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"

#include "Classes/net/records/wire_fields.h"

void YQPropItemDetailInfoReponse::read(NetDataPackage* package) {
    readFields(package, uid, templateId, icon, name, desc);
    // Four bytes on the wire but a u16 here, so 65537 would become 1. Read as a plain field, it
    // would take too few bytes and shift the rest.
    count = static_cast<u16>(package->popU32());
    readFields(package, quality, subName, score, compareScore, bindState, price, useFlags, extraValue0, extraValue1,
               extraValue2, needLevel, extraText, timeLimited);
    if (timeLimited) readFields(package, timeLeft, timeTotal);

    readField(package, kind);
    if (kind == 1) {
        equip = std::make_unique<EQUIP_DETAIL>();
        equip->read(package, atrributes);
    } else if (kind == 3) {
        readList<s8>(package, atrributes);
    } else if (kind == 7) {
        compose = std::make_unique<COMPOSE_MATERIAL>();
        compose->read(package);
    } else {
        // These kinds have no detail block: the three values were read above, before the kind was
        // known, and are copied here.
        plainInfo.reset(new PLAIN_ITEM_INFO{extraValue0, extraValue1, extraValue2});
    }

    readField(package, subKind);
    hasSource = package->popAnByte() != 0;
    // Other items go straight from the source byte to productionId; with kind 4 and subKind 18,
    // for example, none of these is read.
    if (kind == 4 && subKind == 19) readFields(package, usedTimes, expValue, expTimes, minLevel, maxLevel, extraLevel);
    readField(package, productionId);
}
