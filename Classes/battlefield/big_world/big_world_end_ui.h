#pragma once

#include <array>

#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"

/// Stamps what the battle has brought, number after number. After the last, any tap leaves the battlefield.
class BigWorldEndUI : public SteadyPanel {
  public:
    static const PanelLayout kLayout;

    static BigWorldEndUI* node(int rank, int kills, int merit) {
        return initPanel(new BigWorldEndUI(rank, kills, merit));
    }

    bool init() override;
    void onExit() override;
    void onTouchInUE(const std::string&, UIBaseComponent*) override;
    void on_ccTouchEnded(engine::Touch*) override;  // beside its widgets

  private:
    BigWorldEndUI(int rank, int kills, int merit) : numbers_{rank, kills, merit} {}
    void stamp(std::size_t which);
    void leave();

    const std::array<int, 3> numbers_;
    bool allStamped_ = false;
    Timer next_;
};
