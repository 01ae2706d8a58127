#pragma once

#include <vector>

#include "Classes/net/records/auction/auction_item.h"
#include "Classes/ui/kit/text.h"

enum BidCurrency : u8 { kMoneyBid, kDiamondBid };
enum BidderState : u8 { kHasPassed, kUndecided, kHasBid };

/// Any bid of diamonds beats any bid of money.
struct Bid {
    u8 kind = kMoneyBid;
    u32 price = 0;  // 0: there is none

    auto operator<=>(const Bid&) const = default;
    [[nodiscard]] Text unit() const { return TextId{0, kind == kDiamondBid ? 127 : 125}; }
};

[[nodiscard]] Bid highestBid(const AuctionItem& item);
[[nodiscard]] const AuctionPlayer* bidderOf(const AuctionItem& item, u32 roleId);  // null when it has none such
[[nodiscard]] s64 secondsLeftOf(const AuctionItem& item);                          // negative when it is over

/// The auctions of a team's loot that are going on. It tells the open KXTeamAuction of every change. Pointers into it
/// are good until the next message, so panels keep uids.
class KXTeamAuctionData {
  public:
    [[nodiscard]] static KXTeamAuctionData* getInstance();  // never null

    void getAuctionData() const;  // asks the server
    [[nodiscard]] const std::vector<AuctionItem>& getAuctionMessage() const { return items_; }
    [[nodiscard]] const AuctionItem* getItemById(u64 uid) const;
    /// A role's standing on an item; null without one.
    [[nodiscard]] const AuctionPlayer* getLastAuctionInfo(u64 uid, u32 roleId) const;
    /// The hero's standing on an item; null without one.
    [[nodiscard]] const AuctionPlayer* getOwnAuctionInfo(u64 uid) const;
    /// By how much the steppers change a bid; at least 1.
    [[nodiscard]] static u32 getPriceChangeOnce(u8 kind);
    /// Seconds until the next one ends; 0 for a minute after the last, then -1. Then it forgets them, unless their
    /// panel is open.
    int getLeftTime();

    void addAuctionData(const AuctionItem& item);  // in place of the one with its uid
    void updateItemPlayer(u64 uid, u32 roleId, const Bid& bid, u32 winnerId);
    void setWinner(u64 uid, u32 winnerId);
    void clearInfo() { items_.clear(); }

    // Only kept: nothing in the game calls this.
    /// The best bid for an item; of price 0 when there is none.
    [[nodiscard]] Bid getMaxAuctionInfo(u64 uid) const;

  private:
    static void updateAuctionData(AuctionItem& stored, const AuctionItem& received);
    [[nodiscard]] AuctionItem* find(u64 uid);

    std::vector<AuctionItem> items_;
};
