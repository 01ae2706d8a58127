#pragma once

#include "Classes/ui/popup/pop_info.h"

// What the world's dialogs ask about, until the player has answered: parts of the world.

/// The purchase that "p_ok" confirms; none once the player has declined.
struct PendingPurchase {
    _PopInfo info;  // stays where it is: a dialog with a check box writes into it
    bool open = false;
};

/// The line that "changeLine" goes to.
struct WantedLine {
    u32 line = 0;
};
