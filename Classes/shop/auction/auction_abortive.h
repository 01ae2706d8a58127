#pragma once

#include <deque>

#include "Classes/net/records/auction/abortive_auction.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Tells of loot that nobody bought, for ten seconds.
class AuctionAbortive : public Panel {
  public:
    static AuctionAbortive* create() { return initPanel(new AuctionAbortive); }

    void updateUI(const AbortiveAuction& unsold);

  private:
    AuctionAbortive() = default;
    bool init() override;
};

/// Shows such notices one after another. As a part of the world it forgets them with the map.
class UnsoldNotices {
  public:
    void add(AbortiveAuction unsold);

  private:
    void showNext();

    std::deque<AbortiveAuction> waiting_;
    WeakLink<MenuController> shown_;
    Timer watch_;
};
