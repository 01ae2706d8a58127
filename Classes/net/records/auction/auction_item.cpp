/*
 * Reads an auction item with its bidders and works out when its auction began.
 */
#include "Classes/net/records/auction/auction_item.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "engine/base/clock.h"

void AuctionPlayer::read(NetDataPackage* package) { readFields(package, roleId, name, kind, price, state); }

void AuctionItem::read(NetDataPackage* package) {
    readFields(package, uid, extra, itemId, name, quality, attrText, attrValue, duration, timeLeft);
    // Needs the two times just read. At second 1000 with 45 of 60 seconds left, the start is 985.
    // Grouping timeLeft - duration would subtract in u32 and wrap.
    startTime = engine::clock::wallSeconds() + timeLeft - duration;
    readFields(package, moneyMin, moneyMax, diamondMin);
    readList<u8>(package, bidders);
    readFields(package, winnerId, decided);
}

AuctionPlayer* AuctionItem::getPlayerById(u32 roleId) {
    const auto found = std::find_if(bidders.begin(), bidders.end(),
                                    [&](const AuctionPlayer& bidder) { return bidder.roleId == roleId; });
    return found == bidders.end() ? nullptr : &*found;
}

// The target must not be bidders itself: a vector can't insert a range of its own.
void AuctionItem::copyAuctionPlayer(std::vector<AuctionPlayer>& players) const {
    players.insert(players.end(), bidders.begin(), bidders.end());
}
