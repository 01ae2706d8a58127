/*
 * Decodes the auction house's replies into records. The order of the reads is the wire format, and
 * nested records read themselves in turn: a page its entries, an entry its item, a type its id and
 * name before its lists.
 */
#include "Classes/market/auction/auction_records.h"

#include "Classes/net/records/wire_fields.h"

void AuctionItemInfoReponse::read(NetDataPackage* package) {
    u8 unused = 0;
    readField(package, unitId);
    item->read(package);
    // The spare byte must still be read, or bargain would take its value.
    readFields(package, waitDone, timeLeft, note, price, listValue, unused, bargain);
}

std::optional<AuctionPage> AuctionPage::read(NetDataPackage* package) {
    constexpr u32 kMostPages = 1'000'000;
    AuctionPage page;
    page.count = static_cast<int>(std::min(package->popU32(), kMostPages));
    // Pages arrive counted from 0, so 0 becomes 1; the cap keeps cast and sum within int.
    page.number = static_cast<int>(std::min(package->popU32(), kMostPages)) + 1;
    readList<u8>(package, page.entries);
    return package->failed() ? std::nullopt : std::optional(std::move(page));
}

void OrderInfo::read(NetDataPackage* package) {
    readFields(package, orderId, itemId, iconId, quality, itemName, count, doneCount, collectCount, totalPrice,
               timeLeft);
}

// These entries bring no order id, collect count or time left; those fields keep what they had.
void OrderInfo::readFromHistory(NetDataPackage* package) {
    readFields(package, state, itemId, iconId, quality, itemName, count, doneCount, totalPrice);
}

void MarketSettings::Choice::read(NetDataPackage* package) { readFields(package, id, name); }

void MarketSettings::Type::read(NetDataPackage* package) {
    Choice::read(package);
    readList<u8>(package, levelNames);
    readList<u8>(package, subTypes);
}

void MarketSettings::read(NetDataPackage* package) {
    u8 unused = 0;
    readFields(package, tax, unused, unused, slots.shelfSlots, slots.freeShelfSlots, slots.maxExtraSlots,
               slots.boughtExtraSlots, cheapPercent, sellNoteNumber);
    readList<u8>(package, qualities);
    readList<u8>(package, mainTypes);
}
