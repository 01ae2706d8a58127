#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// Asks the server for the way out and waits for it. No event of this dungeon runs any more.
void leaveDungeonNow();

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
