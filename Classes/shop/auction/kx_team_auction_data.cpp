/*
 * Keeps the team's loot auctions, answers questions about bids and remaining time, and passes
 * changes on to the open panel. The message handlers write through addAuctionData,
 * updateItemPlayer and setWinner, each of which changes the stored item first and then hands it to
 * the panel, if there is one. Readers look items up by uid and get null or an empty bid for an
 * unknown one. Expired auctions aren't removed by a timer, but when getLeftTime() is called.
 */
#include "Classes/shop/auction/kx_team_auction_data.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/auction/kx_team_auction.h"
#include "Classes/store/lasting.h"
#include "Classes/store/login_data.h"
#include "engine/base/clock.h"
#include "kxtek/base/strings.h"

namespace {

// These texts hold numbers, which getPriceChangeOnce parses.
constexpr TextId kMoneyStep{0, 238};
constexpr TextId kDiamondStep{0, 239};
constexpr s64 kAfterglowSeconds = 60;

const ForgottenWith kAuctionsLifetime{Lifetime::Role, [] { KXTeamAuctionData::getInstance()->clearInfo(); }};

// Without an open panel nothing is lost, since a new one can be filled from the store.
void tellAuctionPanel(const AuctionItem& item) {
    if (KXTeamAuction* const panel = KXTeamAuction::getInstance()) panel->updateGoodsItemUI(item);
}

}  // namespace

Bid highestBid(const AuctionItem& item) {
    Bid best;
    // The currency is compared before the price: 1 diamond beats 500 in money. Passes are left
    // out, because a pass in diamonds with price 0 would otherwise beat every bid of money.
    for (const AuctionPlayer& bidder : item.bidders)
        if (bidder.price != 0) best = std::max(best, Bid{bidder.kind, bidder.price});
    return best;
}

const AuctionPlayer* bidderOf(const AuctionItem& item, u32 roleId) {
    const auto found = std::ranges::find(item.bidders, roleId, &AuctionPlayer::roleId);
    return found == item.bidders.end() ? nullptr : &*found;
}

s64 secondsLeftOf(const AuctionItem& item) { return item.startTime + item.duration - engine::clock::wallSeconds(); }

KXTeamAuctionData* KXTeamAuctionData::getInstance() {
    static KXTeamAuctionData instance;
    return &instance;
}

void KXTeamAuctionData::getAuctionData() const { KXSenderHandler::getAuctionUI(); }

const AuctionItem* KXTeamAuctionData::getItemById(u64 uid) const {
    const auto found = std::ranges::find(items_, uid, &AuctionItem::uid);
    return found == items_.end() ? nullptr : &*found;
}

// The cast is sound because items_ isn't const and this method can only be called on a non-const
// object.
AuctionItem* KXTeamAuctionData::find(u64 uid) { return const_cast<AuctionItem*>(getItemById(uid)); }

const AuctionPlayer* KXTeamAuctionData::getLastAuctionInfo(u64 uid, u32 roleId) const {
    const AuctionItem* const item = getItemById(uid);
    return item ? bidderOf(*item, roleId) : nullptr;
}

Bid KXTeamAuctionData::getMaxAuctionInfo(u64 uid) const {
    const AuctionItem* const item = getItemById(uid);
    return item ? highestBid(*item) : Bid{};
}

const AuctionPlayer* KXTeamAuctionData::getOwnAuctionInfo(u64 uid) const {
    return getLastAuctionInfo(uid, ownRoleId());
}

// A step below 1 in the text becomes 1, so a stepper always moves the price.
u32 KXTeamAuctionData::getPriceChangeOnce(u8 kind) {
    return static_cast<u32>(std::max(stringToInt((kind == kMoneyBid ? kMoneyStep : kDiamondStep).str()), 1));
}

// With 40, 15 and -5 seconds left the result is 15. With -5 alone it is 0, and with -60 alone it
// is -1.
int KXTeamAuctionData::getLeftTime() {
    s64 soonest = 0;
    // Starts as true, so an empty list also gives -1.
    bool allLongOver = true;
    for (const AuctionItem& item : items_) {
        const s64 left = secondsLeftOf(item);
        if (left > -kAfterglowSeconds) allLongOver = false;
        if (left > 0 && (soonest == 0 || left < soonest)) soonest = left;
    }
    if (!allLongOver) return static_cast<int>(std::min<s64>(soonest, std::numeric_limits<int>::max()));
    // The open panel still shows these items and looks them up by uid when one is selected.
    if (!KXTeamAuction::getInstance()) clearInfo();
    return -1;
}

// A known item is overwritten as a whole, its bidders included; an unknown one is appended.
void KXTeamAuctionData::addAuctionData(const AuctionItem& item) {
    AuctionItem* const known = find(item.uid);
    updateAuctionData(known ? *known : items_.emplace_back(), item);
}

void KXTeamAuctionData::updateAuctionData(AuctionItem& stored, const AuctionItem& received) {
    stored = received;
    tellAuctionPanel(stored);
}

// A message about an unknown item is dropped. A role without a standing on the item gets a new
// entry.
void KXTeamAuctionData::updateItemPlayer(u64 uid, u32 roleId, const Bid& bid, u32 winnerId) {
    AuctionItem* const item = find(uid);
    if (!item) return;
    // A 0 names no winner and leaves the one already stored.
    if (winnerId != 0) item->winnerId = winnerId;
    AuctionPlayer* const known = item->getPlayerById(roleId);
    AuctionPlayer& bidder = known ? *known : item->bidders.emplace_back();
    bidder.roleId = roleId;
    bidder.kind = bid.kind;
    bidder.price = bid.price;
    bidder.state = bid.price != 0 ? kHasBid : kHasPassed;
    tellAuctionPanel(*item);
}

// Besides naming the winner this marks the item as decided, which updateItemPlayer doesn't do.
void KXTeamAuctionData::setWinner(u64 uid, u32 winnerId) {
    AuctionItem* const item = find(uid);
    if (!item) return;
    item->winnerId = winnerId;
    item->decided = 1;
    tellAuctionPanel(*item);
}
