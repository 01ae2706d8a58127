#pragma once

#include "Classes/device/sdk_bridges.h"
#include "Classes/ui/kit/widget.h"

// What the panels share that sell for real money.

inline constexpr TextId kRealPrice{11, 32};

struct Product {
    u16 id = 0;
    u8 cardType = 0;  // above 150: the month card
    u32 price = 0;
    u32 amount = 0;  // of diamonds
    bool limited = false;
};

/// Hands it to the platform's payment. The game scene tells the player how that has ended.
void buyProduct(const Product& product);

/// The base of a panel that hears of finished payments, from when it is made.
class PaymentListener : public Sdk2GameBridge_Recharge {
  public:
    /// Has the game scene show the result.
    void rechargeFinishKXSdk(int result) override;

  protected:
    PaymentListener();
    ~PaymentListener() = default;
};

/// How long the day's offers last: until local midnight, from "24:00:00" down to "00:00:01".
[[nodiscard]] Text timeLeftToday();
/// The light around a button that pays or claims, in place of a former one.
void lightUpButton(Widget button, float widthScale);
