#pragma once

#include "Classes/shop/recharge/payment.h"
#include "Classes/ui/kit/steady_panel.h"

class RetailerCard;

/// The gift card's campaign: a reward for each day, and the button that pays for it or claims today's. It closes by its
/// own buttons alone.
class KXRetailerCardUI : public SteadyPanel, public OneOfAKind<KXRetailerCardUI> {
  public:
    /// The open one as it is, or a new one. The card lives for the call.
    static KXRetailerCardUI* node(const RetailerCard& card);

  private:
    explicit KXRetailerCardUI(const Product& product) : product_(product) {}
    bool init() override;
    void setInfo(const RetailerCard& card);
    void onClaimed(NetDataPackage* reply);

    const Product product_;  // later records don't name it
};
