#pragma once

#include <vector>

#include "Classes/shop/recharge/recharge_items.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

namespace engine {
class Label;
}  // namespace engine

/// The window where diamonds are bought: the day's limited offers, then the tiers. GameScene::showRechargeLayer opens
/// it.
class KXFirstRechargeLayer : public Panel, public PaymentListener, public OneOfAKind<KXFirstRechargeLayer> {
  public:
    static KXFirstRechargeLayer* node() { return initPanel(new KXFirstRechargeLayer); }
    /// The line that says why it has opened by itself.
    void setLableVisible(bool visible) { ui["tipstc"].show(visible); }

    void onExit() override;

  private:
    /// What changes by itself in a tier's cell. The nodes belong to the cell.
    struct Cell {
        Widget root;
        engine::Node* rewardPage = nullptr;
        engine::Node* strikeLine = nullptr;
        engine::Label* discount = nullptr;  // null where it doesn't flip
        bool onSecondPage = false;
        bool onSlogan = false;
    };

    KXFirstRechargeLayer() = default;
    bool init() override;
    void onLimitedOffers(NetDataPackage* reply);
    void onTiers(NetDataPackage* reply);
    void dropCells();
    void setRechargeInfo();
    void fillCell(Cell& cell, const RechargeItems& tier);
    void setItemsShow(Cell& cell, const RechargeItems& tier);
    static void showRewardPage(const Cell& cell, const RechargeItems& tier);
    static void setRecmmondOrNot(Cell& cell, const RechargeItems& tier);
    void limitedUpdate();
    void doItemReversalUpdate();
    void doTextReversalUpdate();
    // The other side of the rewards, and of the discount.
    static void changeItem(Cell& cell, const RechargeItems& tier);
    static void changeText(Cell& cell, const RechargeItems& tier);
    void wantBuy(const Product& product);

    std::vector<RechargeItems> tiers_;
    std::vector<Cell> cells_;  // one for each tier, or none
    Timer countdown_, rewardFlip_, priceFlip_;
};
