#pragma once

#include "Classes/ui/kit/panel.h"

/// Lets the player choose the currency of his bid, and makes way for the AuctionCost. Only kept: nothing in the game
/// opens it.
class AuctionSelect : public Panel {
  public:
    static AuctionSelect* create(u64 uid) { return initPanel(new AuctionSelect(uid)); }

  private:
    explicit AuctionSelect(u64 uid) : uid_(uid) {}
    bool init() override;

    const u64 uid_;
};
