/*
 * Decodes the two replies that together fill one object: readCompInfo the piece and its next
 * stage, readSelectList the coming steps and the candidates. Each leaves the other's fields alone.
 */
#include "Classes/net/records/items/fashion_comp_response.h"

#include "Classes/net/records/wire_fields.h"

void FashionCompResponse::readCompInfo(NetDataPackage* package) {
    const auto readItem = [package](SimpleItem& item) {
        readField(package, item.itemId);
        item.iconId = package->popU16();
        readField(package, item.quality);
    };
    readFields(package, unitId, iconId, quality, name, level, maxLevel, exp, needExp);
    readList<u16>(package, attributes, [package](FASHION_ATTRIBUTE& attribute) {
        readField(package, attribute.name);
        attribute.value = package->popU16();
    });
    nextItem = nullptr;
    // Tested as signed: 0, and anything from 0x8000 up, means that no next item follows. The reset
    // above keeps an item of an earlier read from surviving that case.
    if (static_cast<s16>(package->popU16()) > 0) {
        nextItem = std::make_unique<SimpleItem>();
        readItem(*nextItem);
    }
    readList<u16>(package, otherItems, readItem);
}

void FashionCompResponse::readSelectList(NetDataPackage* package) {
    readList<s16>(package, steps, [package](Step& step) { readFields(package, step.exp, step.bonus); });
    readList<u16>(package, candidates, [package](FASHIONITEM& item) {
        readField(package, item.unitId);
        item.iconId = package->popU16();
        // Two bytes on the wire, of which the low one is kept: 300 would become 44.
        item.plusLevel = static_cast<u8>(package->popU16());
        readFields(package, item.quality, item.name, item.exp, item.needConfirm);
    });
}
