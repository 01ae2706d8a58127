#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// Asks whether the player really wants to leave this dungeon, tower or battlefield.
class LeaveUnderCityUI : public SteadyPanel {
  public:
    static LeaveUnderCityUI* node() { return initPanel(new LeaveUnderCityUI); }

    /// The label that tells what he gives up on a map.
    [[nodiscard]] static const char* warningFor(u32 mapSubKind, u32 mapInstance);

    bool init() override;

  private:
    void agree();
};
