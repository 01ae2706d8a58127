/*
 * Decodes the equipment section of an item's detail. EQUIP_DETAIL::read leads: it fills the
 * caller's list with the main attributes, its own members with the rest, and leaves attribute
 * lines and sockets to their own read methods. The fields have no tags, so the order of the calls
 * is the format.
 */
#include "Classes/net/records/items/equip_detail.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

static void trace(const ITEM_ATRRIBUTE& line, std::size_t count) {
    engine::logDebug("atrributeNum = %d", static_cast<int>(line.atrributeId));
    engine::logDebug("atrribute count\t= %d", static_cast<int>(count));
    engine::logDebug("value\t= %d", static_cast<int>(line.value));
    engine::logDebug("valueMax = %d", static_cast<int>(line.valueMax));
    engine::logDebug("rangeValueMax = %d", static_cast<int>(line.rangeValueMax));
}

void ITEM_ATRRIBUTE::read(NetDataPackage* package, bool withRange) {
    readFields(package, atrributeId, atrributeName, value, valueMax, extra1, extra2);
    if (withRange) {
        readField(package, rangeValueMax);
    } else {
        // Nothing is on the wire for it here, and a read would eat into the next line.
        rangeValueMax = 20000000;
    }
}

void sPartSetDetailData::read(NetDataPackage* package) {
    readFields(package, isOpen, runeId, runeText, runeName, attrValue, gemPic);
}

void EQUIP_DETAIL::read(NetDataPackage* package, std::vector<ITEM_ATRRIBUTE>& atrributes) {
    readFields(package, equipFlag, part, equipType);
    // Inverted: 0 means that each main line ends with its range maximum. It must be known before
    // the list, since it decides how long a line is.
    const bool withRange = package->popAnByte() == 0;
    std::size_t number = 0;
    readList<s8>(package, atrributes, [&](ITEM_ATRRIBUTE& line) {
        line.read(package, withRange);
        trace(line, ++number);
    });
    readField(package, extraText);
    // These lines use the default withRange = true, whatever the flag above said.
    readList<u8>(package, extraAtrributes);
    readList<u8>(package, sockets);
    readFields(package, mainBonus, hasSuit);
    if (hasSuit) {
        readFields(package, suitName, suitWornNum);
        readList<s8>(package, suitParts, [&](SUIT_PART& line) { readFields(package, line.name, line.active); });
        readList<s8>(package, suitEffects,
                     [&](SUIT_PART& line) { readFields(package, line.name, line.active, line.partsNeeded); });
    }
    readList<s8>(package, names, [&](SUIT_PART& line) {
        readField(package, line.name);
        // The wire has only the name here.
        line.active = 1;
    });
}
