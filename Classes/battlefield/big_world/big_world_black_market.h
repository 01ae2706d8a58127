#pragma once

#include <optional>

#include "Classes/net/records/battlefield/big_world_shop_items.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/steady_panel.h"

/// The merchant of the big world sells goods for merit, for as long as his clock says.
class BigWorldBlackMarket : public SteadyPanel, public OneOfAKind<BigWorldBlackMarket> {
  public:
    /// The open one, or a new one in the pool.
    static BigWorldBlackMarket* node();
    /// The cheapest first. Goods of one price don't keep their order.
    static void sortShopItem(std::vector<bigworldshopitems>& goods);

    bool init() override;

    // Only kept: nothing in the game calls this.
    void setCloseBigWorldShop() { close(); }

  private:
    /// What the player has agreed to.
    struct Order {
        u32 id = 0;
        u32 price = 0;  // of one
        u32 count = 0;
        ServerText name;
        bool fromMarket = false;  // the second list, whose goods have no limit
    };

    void showDress() const;
    void showTab(int number) const;
    void onGoods(NetDataPackage* package);
    void fillCell(Widget cell, const bigworldshopitems& goods);
    void fillMarketCell(Widget cell, const bigworldmarketitems& goods);

    void showWaiting(u32 seconds, u32 sellingSeconds);
    void showSelling(u32 seconds);
    void showClosed();
    void showCaption(const TextId& caption, float indent) const;

    void showBuy(u32 goodsId);
    void confirm(const Order& order);
    [[nodiscard]] std::optional<u32> priceOf(const Order& order);
    void buy(const Order& order);
    void onBought(NetDataPackage* package);
    void setMerit(u32 merit);

    std::vector<bigworldshopitems> goods_;
    std::vector<bigworldmarketitems> marketGoods_;
    u32 merit_ = 0;
    bool selling_ = false;
    Widget dialog_;  // for the count; opened when it is first needed
    CountChooser count_;
};
