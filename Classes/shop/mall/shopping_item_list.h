#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/net/records/shop/yq_shopping_detail_response.h"
#include "Classes/shop/mall/mall_tabs.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/widget.h"

/// The mall, as its goods list knows it. Goods are copies of the entry whose button was tapped.
class ShoppingMessListner {
  public:
    virtual void callLimitBuyShow(const std::string& notice) = 0;
    virtual void onBuyTapped(MallTab tab, const SHOPDETAIL& goods) = 0;  // or the exchange
    virtual void tryPutOn(const SHOPDETAIL& goods) = 0;
    virtual void showGift(const SHOPDETAIL& goods) = 0;

  protected:
    ~ShoppingMessListner() = default;
};

/// Asks the server for a mall's goods, and fills the grids of its tabs with them: each when it is first seen.
class ShoppingItemList {
  public:
    static constexpr int kAllGoods = -1;

    struct DressOptions {
        struct Option {
            u8 id = 0;
            ServerText name;
        };
        std::vector<Option> options;
        u8 value = 0;
    };

    /// Surface and mall outlive the list.
    ShoppingItemList(Widget surface, ShoppingMessListner& mall);

    void showTab(MallTab tab);
    [[nodiscard]] u16 getAreaId(MallTab tab) const { return shelves_[tab].areaId; }  // 0 before its goods have come
    /// Counts a purchase that the server has accepted, in the entry and in its cell.
    void countPurchase(MallTab tab, u16 goodsId, u16 count);

    /// Opens or closes the choice of how long the dress tab's goods last.
    void showLevLimit(bool show);
    void resetFilter(int timeLimit);

  private:
    struct Shelf {
        u16 areaId = 0;
        std::vector<SHOPDETAIL> goods;
        bool drawn = true;
    };

    void onKinds(NetDataPackage* reply);
    void onGoods(NetDataPackage* reply);
    void onDressOptions(NetDataPackage* reply);
    [[nodiscard]] std::optional<MallTab> tabOfArea(u16 areaId) const;
    void createAllFilter(const Shelf& shelf);
    void showNormal(MallTab tab, int filter);
    void fillCell(Widget cell, MallTab tab, const SHOPDETAIL& goods);
    void onCellButton(MallTab tab, u16 goodsId, const std::string& button);
    [[nodiscard]] SHOPDETAIL* find(MallTab tab, u16 goodsId);

    const Widget ui_;
    ShoppingMessListner& mall_;
    std::vector<u16> hotAreas_;  // of the goods kinds
    std::array<Shelf, kMallTabCount> shelves_;
    MallTab shownTab_ = kDressTab;
    std::set<int> timeFilter_;
    std::vector<DressOptions> dressOptions_;  // only kept
    Requests requests_;
};
