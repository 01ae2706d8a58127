#pragma once

#include <optional>

#include "Classes/items/item_hooks.h"
#include "Classes/market/auction/market_buy_page.h"
#include "Classes/market/auction/market_order_page.h"
#include "Classes/market/auction/market_sell_page.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/kit/panel.h"
#include "VarskMobileCom/Ui/base_ui/action.h"

/// The auction house: a tab to buy, one to sell, and one for purchase orders.
class NpcMarket : public Panel, public OneOfAKind<NpcMarket>, public NpcMarketChoice, public ActionListener {
  public:
    static NpcMarket* node() { return initPanel(new NpcMarket); }

    inline static PerMap<bool> s_bIsClick = false;  // the server's next word that the house is open opens the panel
    /// Below so many percent of its reference a price counts as low, as the server last said.
    inline static PerRole<int> m_onsale = 50;

    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using Panel::onTouchInUE;
    /// For page buttons that are given this listener: "turnUp" and "turnDown" turn the results of the search,
    /// "turnUpOnSell" and "turnDownOnSell" the own goods.
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    enum Tab { kBuyTab = 1, kSellTab, kOrderTab };

    NpcMarket() = default;
    bool init() override;
    void showTab(int tab);
    void onSettings(NetDataPackage* reply);
    void onGoodsGone();

    MarketSettings settings_;
    // There from init() on.
    std::optional<MarketBuyPage> buyPage_;
    std::optional<MarketSellPage> sellPage_;
    std::optional<MarketOrderPage> orderPage_;
};
