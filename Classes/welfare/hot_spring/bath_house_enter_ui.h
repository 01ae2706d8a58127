#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// At the gate of the hot spring: join it, or make a room. The hero can walk on meanwhile.
class BathHouseEnterUI : public SteadyPanel {
  public:
    static BathHouseEnterUI* node() { return initPanel(new BathHouseEnterUI); }
    bool init() override;
};

/// The form for a room of one's own. Nothing in it acts.
class BathHouseCreateUI : public SteadyPanel {
  public:
    static BathHouseCreateUI* node() { return initPanel(new BathHouseCreateUI); }
    bool init() override;
};
