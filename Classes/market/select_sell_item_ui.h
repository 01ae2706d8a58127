#pragma once

#include "Classes/items/bag/bag_watch.h"
#include "Classes/market/market_dialog.h"

/// What the bag has to sell, for the auction house or the own stall. A tap opens the item's detail.
class SelectSellItemUI : public MarketDialog, public OneOfAKind<SelectSellItemUI> {
  public:
    /// The mode is the ItemDetail::MarketKind of those details.
    static SelectSellItemUI* node(int detailMode) { return initPanel(new SelectSellItemUI(detailMode)); }

  private:
    explicit SelectSellItemUI(int detailMode) : detailMode_(detailMode) {}
    bool init() override;
    void showBag() const;
    void leaveWithAllAbove();

    const int detailMode_;
    const BagWatch bag_{[this] { showBag(); }};
};
