#pragma once

#include "Classes/shop/recharge/payment.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

class RechargeReponse;
struct YQ_RECHARGE_ITEM;

/// The recharge as a grid of cards, for a server that answers 0x4C00 with a RechargeReponse. Only kept: nothing in the
/// game opens it.
class KXRechargeLayer : public Panel, public PaymentListener, public OneOfAKind<KXRechargeLayer> {
  public:
    static KXRechargeLayer* create() { return initPanel(new KXRechargeLayer); }
    /// Makes one when none is open.
    static KXRechargeLayer* getInstance();

  private:
    KXRechargeLayer() = default;
    bool init() override;
    void setRechargeInfo(NetDataPackage* reply);
    void fillCard(Widget card, const YQ_RECHARGE_ITEM& item, const RechargeReponse& list);
    void buy(const Product& product);

    Timer tapGuard_;  // runs while a further tap is ignored
};
