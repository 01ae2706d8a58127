#pragma once

#include <deque>

#include "Classes/net/records/auction/abortive_auction.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/ui/panel/weak_link.h"

class MenuController;

/// Shows one AuctionAbortive after another. As a part of the world it forgets them with the map.
class UnsoldNotices {
  public:
    void add(AbortiveAuction unsold);

  private:
    void showNext();

    std::deque<AbortiveAuction> abortivesVector_;  // those that wait, oldest first
    WeakLink<MenuController> shown_;
    Timer watch_;
};
