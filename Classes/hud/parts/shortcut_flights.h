#pragma once

#include "Classes/hud/parts/hud_nodes.h"

/// Each of the three shortcuts of towns opens at its level, when its icon has flown to it. Until a town is reached the
/// flight waits; the role keeps on the device which ones he has seen.
class ShortcutFlights : public HudPart {
  public:
    using HudPart::HudPart;

    /// Shortcuts count from 1.
    [[nodiscard]] static int openLevel(int shortcut);
    static void loadActionFly();  // into the player store

    void playPending();
    void updateActionUnlockState();

  private:
    void ActionFly(int shortcut);
    void land(int shortcut);
    static void saveActionFly();
};
