#pragma once

#include "Classes/items/bag/bag_watch.h"
#include "Classes/market/auction/auction_records.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/panel.h"

/// Further slots at the auction house, for lollipops.
class SaleSlotPurchase : public Panel {
  public:
    static constexpr u16 kReply = 0x403F;
    static SaleSlotPurchase* node(const SaleSlots& slots) { return initPanel(new SaleSlotPurchase(slots)); }

  private:
    explicit SaleSlotPurchase(const SaleSlots& slots) : slots_(slots) {}
    bool init() override;
    void showLollipops() const;
    void setNeedBBTang() const;  // the lollipops that the chosen number costs
    [[nodiscard]] int cost() const;
    void buy();

    const SaleSlots slots_;
    CountChooser count_;
    const BagWatch bag_{[this] { showLollipops(); }};
};
