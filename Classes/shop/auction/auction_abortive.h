#pragma once

#include "Classes/net/records/auction/abortive_auction.h"
#include "Classes/ui/kit/panel.h"

/// Tells of loot that nobody bought, for ten seconds.
class AuctionAbortive : public Panel {
  public:
    static AuctionAbortive* create() { return initPanel(new AuctionAbortive); }

    void updateUI(const AbortiveAuction& unsold);

  private:
    AuctionAbortive() = default;
    bool init() override;
};
