#pragma once

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/panel.h"

/// How many of some goods to buy, or to stock. The shop hears the answer.
class KXLegionShopBuy : public Panel, public OneOfAKind<KXLegionShopBuy> {
  public:
    static KXLegionShopBuy* createLegionShopBuy(const sLegionShopItem& entry, bool restock) {
        return initPanel(new KXLegionShopBuy(entry, restock));
    }
    bool init() override;
    void setClosedEvent() override { setClosed(); }

    /// The sign of merit or that of the guild's funds, whichever pays in this list.
    static void showCurrency(Widget around, eShopType list);

  private:
    KXLegionShopBuy(const sLegionShopItem& entry, bool restock) : entry_(entry), restock_(restock) {}
    void confirm();

    const sLegionShopItem entry_;
    const bool restock_;
    CountChooser count_;
};
