#pragma once

#include "Classes/market/market_dialog.h"

/// Sends the hero to one of the three places where a stall may stand.
class Stall_NAVUI : public MarketDialog, public OneOfAKind<Stall_NAVUI> {
  public:
    static Stall_NAVUI* node() { return initPanel(new Stall_NAVUI); }

  private:
    bool init() override;
    void walkTo(int number);
};
