#pragma once

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/panel.h"

/// The guild's shop: what members buy for merit, and what its leaders stock from the funds.
class KXLegionShop : public Panel, public OneOfAKind<KXLegionShop> {
  public:
    enum Code : u16 { kBuyList = 0x38A3, kStockList = 0x38A5, kBought = 0x38A7, kStocked = 0x38A9 };

    static KXLegionShop* node() { return getInstance() ? getInstance() : initPanel(new KXLegionShop); }
    bool init() override;

    /// Reads a list into the player store, and shows it.
    void showList(eShopType type, NetDataPackage* package);
    void updateItems(eShopType type);
    void updateShopItem(u32 goodsId, u16 count) const;
    [[nodiscard]] static sLegionShopItem getShopItem(u32 goodsId);  // an empty record when there is none
    [[nodiscard]] static u8 getShopLevel();

  private:
    void markTab() const;
    void fillCard(Widget card, const sLegionShopItem& goods);
    void chooseCount(u32 goodsId);
    void refresh();
    void onTraded(eShopType type, NetDataPackage* package) const;

    eShopType shown_ = eShopBuy;
};
