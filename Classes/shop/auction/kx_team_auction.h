#pragma once

#include <vector>

#include "Classes/shop/auction/auction_goods_item.h"
#include "Classes/ui/kit/panel.h"

/// Where a team bids for its loot: a row for each item, and how the members stand on the selected one.
class KXTeamAuction : public Panel, public OneOfAKind<KXTeamAuction> {
  public:
    /// The open one, or a new one.
    static KXTeamAuction* create() { return getInstance() ? getInstance() : initPanel(new KXTeamAuction); }

    /// Refreshes the item's row, or makes it. Rows stay as long as the panel.
    void updateGoodsItemUI(const AuctionItem& item);
    void selectItem(u64 uid);
    [[nodiscard]] u64 getGoodsItemId() const { return selectedUid_; }

    void update(float dt) override;
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    KXTeamAuction() = default;
    bool init() override;
    void addRow(const AuctionItem& item);
    void showMembers();

    std::vector<AuctionGoodsItem> goodsItems_;
    u64 selectedUid_ = 0;
};
