#pragma once

#include "Classes/shop/recharge/payment.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Shows one offer of the day, for a server that answers 0x4C64 with a single one. It starts no payment. Only kept:
/// nothing in the game opens it.
class LimitedTimeBuy : public Panel, public PaymentListener {
  public:
    static LimitedTimeBuy* node() { return initPanel(new LimitedTimeBuy); }

    void onExit() override;

  private:
    LimitedTimeBuy() = default;
    bool init() override;
    void refreshPanel(NetDataPackage* reply);
    void showPrice(u32 price);
    void limitedUpdate() { ui["time"].setText(timeLeftToday()); }

    Timer countdown_;
};
