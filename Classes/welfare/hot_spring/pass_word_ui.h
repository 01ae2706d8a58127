#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// Takes a room's password, which nothing sends.
class PassWordUI : public SteadyPanel {
  public:
    static PassWordUI* node() { return initPanel(new PassWordUI); }
    bool init() override;

  private:
    void getInputNum(int number);
};
