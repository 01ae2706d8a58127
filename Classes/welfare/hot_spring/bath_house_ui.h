#pragma once

#include "Classes/ui/kit/panel.h"

/// The state of a room in the hot spring, as a strip for the HUD. Nothing in the game shows it.
class BathHouseUI : public PanelPart {
  public:
    static BathHouseUI* node() { return initPanel(new BathHouseUI); }
    bool init() override;
};
