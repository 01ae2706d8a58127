#pragma once

#include "Classes/shop/mall/mall.h"
#include "Classes/store/pack_listener.h"

class Pack;

/// The item mall: goods for diamonds, for money and for lollipops.
class Shopping : public Mall, private PackListener, public OneOfAKind<Shopping> {
  public:
    /// The open one, or a new one.
    static Shopping* createShopping() { return getInstance() ? getInstance() : initPanel(new Shopping); }
    ~Shopping() override;

    /// Also "Push", which shows the game's code to share.
    void itemAction(UIComponent* sender, ActionEvent* event) override;

  private:
    Shopping();
    bool init() override;
    void showTab(MallTab tab) override;
    void onSwipe(bool toRight) override;
    void buyFromDressTab(const SHOPDETAIL& goods) override;
    [[nodiscard]] int countLimit(const SHOPDETAIL& goods) const override;
    void onPurchaseSent(const PendingBuy& purchase) override { autoEquipTemId_ = purchase.wornAtOnce; }
    void onPurchaseDone(const PendingBuy& purchase) override;
    void onPurchaseRefused() override { autoEquipTemId_.reset(); }

    void followPacks();
    void leavePacks();
    void updateItem(char op, PropItemDisplay* item, char packKind) override;
    void showLollipops();

    std::vector<engine::Ref<Pack>> packs_;  // that it listens to
    std::optional<u32> autoEquipTemId_;     // is put on as soon as it arrives
};
