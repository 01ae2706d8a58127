#pragma once

#include <optional>

#include "Classes/market/market_dialog.h"
#include "Classes/market/name_input.h"
#include "Classes/store/stall_records.h"

/// The form of a new purchase order. It lies over the auction house.
class MarketOrderUI : public MarketDialog {
  public:
    static MarketOrderUI* create() { return initPanel(new MarketOrderUI); }

  private:
    MarketOrderUI() = default;
    bool init() override;
    void checkName();
    /// Warns when the name isn't one that can be ordered.
    [[nodiscard]] bool hasItem() const;
    void askForCount();
    void askForTotal();
    void step(int change);
    void checkAllInput();
    void confirm();

    std::optional<NameInput> name_;
    std::optional<sOrderItemCheck> item_;  // while the name is good
    int count_ = 0;
    int total_ = 0;  // 0: not named yet
};
