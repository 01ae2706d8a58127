#pragma once

#include "Classes/shop/auction/bid_limits.h"
#include "Classes/store/user_update_listener.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/slider.h"

/// Chooses a bid for one item of the loot auction, and sends it. Its limits follow the player's balance.
class AuctionCost : public Panel, private UserUpdateListener {
  public:
    /// Null for an item that isn't up for auction.
    static AuctionCost* create(u64 uid, u8 kind) { return initPanel(new AuctionCost(uid, kind)); }
    ~AuctionCost() override;

  private:
    AuctionCost(u64 uid, u8 kind) : uid_(uid), kind_(kind) {}
    bool init() override;
    void updateMoney(int) override { setCostLimit(); }
    void updateDiamond(int) override { setCostLimit(); }
    void setCostLimit();
    void changeAuctionPrice(s64 price);
    void confirm();

    const u64 uid_;
    const u8 kind_;
    BidLimits limits_;
    Slider slider_;  // from the lowest to the highest bid
    u32 price_ = 0;
};
