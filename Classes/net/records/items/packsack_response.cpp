/*
 * Decodes a bag listing into a new Pack, or just a text when the reply was built without pack
 * mode.
 */
#include "Classes/net/records/items/packsack_response.h"

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"

void PacksackResponse::read(NetDataPackage* package, char packKind) {
    if (!packMode_) {
        readField(package, message);
        return;
    }
    u16 itemCount = 0;
    readFields(package, maxCells, openCells, itemCount);
    if (openCells == 0) return;
    pack = engine::Ref<Pack>::adopt(new Pack(static_cast<s16>(openCells), packKind));
    for (u16 i = 0; i < itemCount; ++i) {
        const auto item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay(/*hasSlot=*/true));
        item->read(package);
        // The item that failed is left out, while those read before it stay in the pack.
        if (package->failed()) return;
        pack->setItem(item->slot, item.get());
    }
}

void PacksackResponse::openMoreCells(int count) {
    openCells = static_cast<u16>(openCells + count);
    // There is no pack if no cell was open at the reading; then only the number grows.
    if (pack) pack->setPackSize(openCells);
}
