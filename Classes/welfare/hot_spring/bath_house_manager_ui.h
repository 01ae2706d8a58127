#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// Leads to the password of a room, and to its invitations.
class BathHouseManagerUI : public SteadyPanel {
  public:
    static BathHouseManagerUI* node() { return initPanel(new BathHouseManagerUI); }
    bool init() override;
};

/// The form for invitations. Nothing in it acts.
class BathHouseInviteUI : public SteadyPanel {
  public:
    static BathHouseInviteUI* node() { return initPanel(new BathHouseInviteUI); }
    bool init() override;
};
