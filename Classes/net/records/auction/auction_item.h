#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One team member's standing on one item of the loot auction.
struct AuctionPlayer {
    void read(NetDataPackage* package);

    u32 roleId = 0;
    PlayerName name;
    u8 kind = 0;    // currency of the bid: 0 money, 1 diamonds
    u32 price = 0;  // 0: no bid
    u8 state = 0;   // 0 passed, 1 undecided, 2 has bid
};

/// One item of the loot auction among the members of a team.
class AuctionItem {
  public:
    void read(NetDataPackage* package);
    /// The first bidder with that id, or null; valid until the bidders change.
    [[nodiscard]] AuctionPlayer* getPlayerById(u32 roleId);

    u64 uid = 0;
    u32 extra = 0;
    u32 itemId = 0;
    ServerText name;
    u8 quality = 0;
    ServerText attrText;
    u32 attrValue = 0;
    u32 duration = 0;   // seconds in all
    u32 timeLeft = 0;   // seconds, when the server sent it
    s64 startTime = 0;  // second of the device's own clock, so its difference to the server's doesn't matter
    u32 moneyMin = 0;
    u32 moneyMax = 0;
    u32 diamondMin = 0;
    std::vector<AuctionPlayer> bidders;
    u32 winnerId = 0;  // 0: none yet
    u8 decided = 0;

    // Only kept: nothing in the game calls this.
    /// Appends a copy of every bidder.
    void copyAuctionPlayer(std::vector<AuctionPlayer>& players) const;
};
