#pragma once

#include "Classes/ui/kit/panel.h"

/// Shows what the first recharge brings. Both of its buttons lead to the recharge window.
class KXFirstCharge : public Panel, public OneOfAKind<KXFirstCharge> {
  public:
    static KXFirstCharge* node() { return initPanel(new KXFirstCharge); }

  private:
    KXFirstCharge() = default;
    bool init() override;
    void updateItems();
    void goOn();
};
