#pragma once

#include <array>

#include "Classes/ui/kit/panel.h"

/// Three amounts to give to the guild. A child of the guild's window.
///
/// The server tells no limits and the request carries no amounts, so nothing opens it; KXLegionDonate is the donation.
class LegionAddContribute : public PanelPart {
  public:
    static LegionAddContribute* node() { return initPanel(new LegionAddContribute); }
    bool init() override;

  private:
    static constexpr std::size_t kMoneyRow = 2;

    void chooseAmount(std::size_t row);
    void setAmount(std::size_t row, int amount);
    void confirm();
    void contribute();
    void onContributed();
    void close();

    std::array<int, 3> limits_{};
    std::array<int, 3> amounts_{};
};
