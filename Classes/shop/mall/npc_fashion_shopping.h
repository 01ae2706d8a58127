#pragma once

#include "Classes/shop/mall/mall.h"

/// The costume shop of an NPC. Its costumes are bought with one tap, and can be filtered by how long they last.
class NPCFashionShopping : public Mall {
  public:
    static NPCFashionShopping* node() { return initPanel(new NPCFashionShopping); }

    using Mall::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    NPCFashionShopping() = default;
    bool init() override;
    void onSwipe(bool toRight) override { showTab(toRight ? kFirstHotTab : kSecondHotTab); }
    void buyFromDressTab(const SHOPDETAIL& goods) override;
};
