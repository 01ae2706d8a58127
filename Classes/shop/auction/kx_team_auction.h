#pragma once

#include <vector>

#include "Classes/shop/auction/auction_goods_item.h"
#include "Classes/shop/auction/auction_player_item.h"
#include "Classes/ui/kit/panel.h"

/// Where a team bids for its loot: a row for each item, and how the members stand on the selected one.
class KXTeamAuction : public Panel, public OneOfAKind<KXTeamAuction> {
  public:
    /// The open one, or a new one.
    static KXTeamAuction* create() { return getInstance() ? getInstance() : initPanel(new KXTeamAuction); }

    /// Refreshes the item's row, or makes it.
    void updateGoodsItemUI(const AuctionItem& item);
    /// The same for a member's cell. The bidder is one of the selected item.
    void updatePlayerItemUI(const AuctionPlayer& bidder);
    void selectItem(u64 uid);
    void removePlayersInfo();

    // Null when there is none; good until the next row or cell comes or goes.
    [[nodiscard]] AuctionGoodsItem* getGoodsItemById(u64 uid);
    [[nodiscard]] AuctionPlayerItem* getPlayerItemById(u32 roleId);

    void update(float dt) override;
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] u64 getGoodsItemId() const { return selectedUid_; }
    void removeGoodsInfo();

  private:
    KXTeamAuction() = default;
    bool init() override;
    void addRow(const AuctionItem& item);
    void showMembers(const AuctionItem& item);

    std::vector<AuctionGoodsItem> goodsItems_;
    std::vector<AuctionPlayerItem> playerItems_;
    u64 selectedUid_ = 0;
};
