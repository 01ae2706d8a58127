#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel without content. The war-god tower's blessings are shown by LingLongFriendBuff.
/// Only kept: nothing in the game uses it.
class WizardFriendBuff : public Panel {
  public:
    static WizardFriendBuff* node() { return initPanel(new WizardFriendBuff); }
};
