#pragma once

#include "Classes/ui/panel/menu_controller.h"

/// The offer to recharge.
class KXFirstRechargeLayer : public MenuController {
  public:
    /// In the pool. Null while the game has no such offer.
    static KXFirstRechargeLayer* node() { return nullptr; }
    [[nodiscard]] static KXFirstRechargeLayer* getInstance() { return nullptr; }  // null while it isn't open
    /// The line that says why it has opened by itself.
    virtual void setLableVisible(bool visible) = 0;
};
