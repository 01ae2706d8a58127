#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// Takes a room's password, which nothing sends.
class PassWordUI : public SteadyPanel {
  public:
    static PassWordUI* node() { return initPanel(new PassWordUI); }
    bool init() override;
    [[nodiscard]] int getPassword() const { return password_; }  // 0 before a valid one was entered

  private:
    void getInputNum(int number);

    int password_ = 0;
};
