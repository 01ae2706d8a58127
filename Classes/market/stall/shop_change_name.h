#pragma once

#include <optional>

#include "Classes/market/market_dialog.h"
#include "Classes/market/name_input.h"

/// Asks for another name for the own stall. The stall's panel hears the answer.
class Shop_ChangeName : public MarketDialog {
  public:
    static Shop_ChangeName* node(const std::string& presentName) { return initPanel(new Shop_ChangeName(presentName)); }

  private:
    explicit Shop_ChangeName(std::string presentName) : presentName_(std::move(presentName)) {}
    bool init() override;

    const std::string presentName_;
    std::optional<NameInput> nameInput_;
};
