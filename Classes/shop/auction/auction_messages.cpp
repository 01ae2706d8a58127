// What the server says about the auction of a team's loot.
#include "Classes/net/records/auction/abortive_auction.h"
#include "Classes/net/records/auction/auction_message.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/auction/auction_abortive.h"
#include "Classes/shop/auction/kx_team_auction.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_messages.h"

namespace {

KXTeamAuctionData& lootAuctions() { return *KXTeamAuctionData::getInstance(); }

// The old auctions are cleared only after the whole package has been read, so one that fails
// leaves them as they were.
void onLootList(GameWorld&, NetDataPackage& package) {
    AuctionMessage list;
    list.read(&package);
    if (package.failed()) return;
    lootAuctions().clearInfo();
    for (const AuctionItem& item : list.items) lootAuctions().addAuctionData(item);
}

// The arguments of readFields stand in the order of the fields in the package. A price of 0 goes
// through like the others, and updateItemPlayer then marks the role as having passed.
void onBidderChanged(GameWorld&, NetDataPackage& package) {
    u64 uid = 0;
    u32 roleId = 0, winnerId = 0;
    Bid bid;
    readFields(&package, uid, roleId, bid.kind, bid.price, winnerId);
    if (!package.failed()) lootAuctions().updateItemPlayer(uid, roleId, bid, winnerId);
}

// Null means that there is nothing to show: the panel is open already, or no auction has time
// left. A new panel gets its rows from the stored items at once, without waiting for the list that
// its init() asks for.
KXTeamAuction* makeLootPanel() {
    if (KXTeamAuction::getInstance() || lootAuctions().getLeftTime() <= 0) return nullptr;
    KXTeamAuction* const panel = KXTeamAuction::create();
    if (!panel) return nullptr;
    for (const AuctionItem& item : lootAuctions().getAuctionMessage()) panel->updateGoodsItemUI(item);
    return panel;
}

// The item is stored before the panel is asked for, because makeLootPanel looks at the time left
// and takes its rows from the store. A panel that is open has got the item through addAuctionData.
void onLootListed(GameWorld&, NetDataPackage& package) {
    AuctionItem item;
    item.read(&package);
    if (package.failed()) return;
    lootAuctions().addAuctionData(item);
    if (!KXTeamAuction::getInstance()) WaitingPanels::showUnasked(makeLootPanel);
}

void onLootWon(GameWorld&, NetDataPackage& package) {
    u64 uid = 0;
    u32 winnerId = 0;
    readFields(&package, uid, winnerId);
    if (!package.failed()) lootAuctions().setWinner(uid, winnerId);
}

void onLootUnsold(GameWorld&, NetDataPackage& package) {
    AbortiveAuction unsold;
    unsold.read(&package);
    if (package.failed()) return;
    // The record is captured by value, so the callback doesn't depend on this function's local
    // variable.
    WaitingPanels::showInTurn([unsold] {
        AuctionAbortive* const notice = AuctionAbortive::create();
        if (notice) notice->updateUI(unsold);
        return notice;
    });
}

const WorldMessages kLootAuctionMessages{
    {0xD071, onLootList},   {0xD073}, {0xD074, onBidderChanged}, {0xD075, onLootListed}, {0xD076, onLootWon},
    {0xD078, onLootUnsold},
};

}  // namespace
