#pragma once

#include "Classes/ui/kit/panel.h"

/// Asks a player who is short of diamonds whether he wants to recharge, and makes way for the recharge window.
class RechargeConfirm : public Panel {
  public:
    static RechargeConfirm* create() { return initPanel(new RechargeConfirm); }

  private:
    RechargeConfirm() = default;
    bool init() override;
};
