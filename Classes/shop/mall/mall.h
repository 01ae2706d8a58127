#pragma once

#include <optional>

#include "Classes/shop/mall/shopping_item_list.h"
#include "Classes/shop/mall/swipes.h"
#include "Classes/shop/mall/try_on.h"
#include "Classes/ui/helper/num_input_ui.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/panel.h"

class RoleShow;

/// What the item mall and the fashion mall share: tabs of goods, a figure to try them on, and the ways to buy.
class Mall : public Panel, public ActionListener, public UINumInputListener, protected ShoppingMessListner {
  public:
    /// Makes the figure anew.
    void updateRole();
    /// A keypad's number, for the buy dialog.
    void getInputNum(int num, unsigned char tag) override;
    /// The command "go_recharge".
    void itemAction(UIComponent* sender, ActionEvent* event) override;

    // Only kept: nothing in the game calls this.
    /// Whether tabs, goods and the figure's buttons take touches.
    void setEnableCan(bool enabled);

  protected:
    /// One 0x4E06.
    struct PendingBuy {
        MallTab tab;
        u16 goodsId;
        u16 buyCount;
        std::optional<u32> wornAtOnce{};  // the template of a direct purchase
    };
    static constexpr int kMostAtOnce = 100;

    Mall() = default;
    bool openMall(const PanelLayout& layout, bool atNpc, std::initializer_list<MallTab> swipedTabs);
    virtual void showTab(MallTab tab);
    [[nodiscard]] MallTab currentTab() const { return curTab_; }
    [[nodiscard]] ShoppingItemList& goodsList() { return *goodsList_; }

    /// False, with a word to the player, for goods of the other sex.
    bool fitsHero(const SHOPDETAIL& goods);
    /// False, with a word to the player, when he can't pay so many of these goods.
    bool canPay(MallTab tab, const SHOPDETAIL& goods, int count = 1);
    void showBuy(MallTab tab, const SHOPDETAIL& goods);
    void buyItem(const PendingBuy& purchase);

    // Where the two differ.
    virtual void buyFromDressTab(const SHOPDETAIL& goods) = 0;
    virtual void onSwipe(bool toRight) = 0;
    [[nodiscard]] virtual int countLimit(const SHOPDETAIL&) const { return kMostAtOnce; }
    virtual void onPurchaseSent(const PendingBuy&) {}
    virtual void onPurchaseDone(const PendingBuy&) {}
    virtual void onPurchaseRefused() {}

  private:
    void callLimitBuyShow(const std::string& notice) override;
    void onBuyTapped(MallTab tab, const SHOPDETAIL& goods) override;
    void tryPutOn(const SHOPDETAIL& goods) override;
    void showGift(const SHOPDETAIL& goods) override;

    void showDress();
    void showTryOn();
    void takeAllOff();
    void resetUserEquip();
    void askPriceOfTryOn();
    void confirmQuote(NetDataPackage* reply, std::function<void()> buy);
    void confirmDirectPurchase(MallTab tab, const SHOPDETAIL& goods);
    bool openBuyDialog();
    void tryBuyItem(bool whateverLevel);
    void onBought(NetDataPackage* reply);

    MallTab curTab_ = kDressTab;
    std::optional<ShoppingItemList> goodsList_;
    Swipes swipes_{[this](bool toRight) { onSwipe(toRight); }};

    RoleShow* rolePreview_ = nullptr;  // in "roleshow"
    TryOn tryOn_;
    TryOn quoted_;  // as it was when its price was asked for

    Widget buyDialog_, continueBuyDialog_;  // made when first needed
    CountChooser count_;
    MallTab buyTab_ = kFirstHotTab;
    SHOPDETAIL buyGoods_;  // what the buy dialog shows
    std::optional<PendingBuy> pendingBuy_;
};
