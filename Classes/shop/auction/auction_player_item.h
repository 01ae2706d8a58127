#pragma once

#include "Classes/ui/kit/widget.h"
#include "kxtek/base/int_types.h"

struct AuctionPlayer;

/// One member's cell in the auction panel: whether he is thinking, has bid or has passed.
class AuctionPlayerItem {
  public:
    /// The widget is a copy of the cell's pattern, and outlives this.
    AuctionPlayerItem(Widget cell, const AuctionPlayer& bidder);

    [[nodiscard]] u32 getRoleId() const { return roleId_; }
    void updateAuctionState(u8 state) const;

  private:
    Widget cell_;
    u32 roleId_;
};
