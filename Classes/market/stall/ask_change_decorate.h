#pragma once

#include "Classes/market/market_dialog.h"

/// Asks whether the stall is to get another decoration. The stall's panel hears the answer.
class Ask_Change_Decorate : public MarketDialog {
  public:
    static Ask_Change_Decorate* node() { return initPanel(new Ask_Change_Decorate); }

  private:
    bool init() override;
};
