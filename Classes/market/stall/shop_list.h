#pragma once

#include "Classes/market/market_dialog.h"

/// The stalls whose boards lay over each other under the finger.
class Shop_List : public MarketDialog {
  public:
    static Shop_List* node() { return initPanel(new Shop_List); }

  private:
    bool init() override;
    void creatShopList() const;
};
