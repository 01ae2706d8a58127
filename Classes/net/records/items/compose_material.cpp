/*
 * Decodes a composition recipe in wire order: an optional equipment part, then the materials, then
 * the product and its cost.
 */
#include "Classes/net/records/items/compose_material.h"

#include "Classes/net/records/wire_fields.h"

void COMPOSE_MATERIAL::read(NetDataPackage* package) {
    // The fields that all three uses share; each caller reads its extras around it, in the order
    // of the wire.
    const auto readKind = [package](CM_ITEM& item) {
        readFields(package, item.templateId, item.icon, item.quality, item.name);
    };
    readField(package, hasNeedEquip);
    // Without the flag neither needEquip nor ownedEquips is on the wire.
    if (hasNeedEquip) {
        readKind(needEquip);
        readField(package, needEquip.plusLevel);
        readList<s16>(package, ownedEquips, [&](CM_ITEM& item) {
            readField(package, item.uid);
            readKind(item);
            readFields(package, item.plusLevel, item.hasGem, item.gemFee, item.requestByte);
        });
    }
    readList<s16>(package, materials, [&](CM_ITEM& item) {
        readKind(item);
        readFields(package, item.neededCount, item.ownedCount);
    });
    readFields(package, productId, productName, productQuality, productIcon, composeCost);
}
