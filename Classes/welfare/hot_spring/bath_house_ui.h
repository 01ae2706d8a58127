#pragma once

#include "Classes/welfare/steady_panel.h"

// The state of a room in the hot spring, and its management. Nothing in the game shows the strip, and nothing here
// reaches the server.

/// The strip for the HUD.
class BathHouseUI : public PanelPart {
  public:
    static BathHouseUI* node() { return initPanel(new BathHouseUI); }
    bool init() override;
};

class BathHouseManagerUI : public SteadyPanel {
  public:
    static BathHouseManagerUI* node() { return initPanel(new BathHouseManagerUI); }
    bool init() override;
};

class PassWordUI : public SteadyPanel {
  public:
    static PassWordUI* node() { return initPanel(new PassWordUI); }
    bool init() override;
    [[nodiscard]] int getPassword() const { return password_; }  // 0 before a valid one was entered

  private:
    void getInputNum(int number);

    int password_ = 0;
};

class BathHouseInviteUI : public SteadyPanel {
  public:
    static BathHouseInviteUI* node() { return initPanel(new BathHouseInviteUI); }
    bool init() override;
};
