#pragma once

#include <optional>
#include <string>

#include "Classes/items/bag/bag_watch.h"
#include "Classes/market/market_dialog.h"
#include "Classes/store/stall_records.h"

/// A stall with the store's goods: the player's own, to stock, or another's, to buy from. StallKeeper opens it.
class StallUI : public MarketDialog, public OneOfAKind<StallUI> {
  public:
    /// In the pool, of the store's stallPanelMode, which it keeps.
    static StallUI* node();

    [[nodiscard]] StallMode getMode() const { return mode_; }
    // These show the first `count` of the store's goods.
    void updataSellSC(const std::string& name, int taxRate, u16 count, u32 experience);
    void updataBuySC(const std::string& name, u16 count);
    /// Of the own stall.
    void showTimeLeft(int seconds) const;

  private:
    explicit StallUI(StallMode mode) : mode_(mode) {}
    bool init() override;
    void initOwnStall();
    void askToConfirm(Text question, std::function<void()> yes);
    void showGoods(Widget cell, const Sell_Table_List& goods) const;
    /// Asks for the stall again when the first of its waiting goods comes near its end, or for a buyer reaches it.
    void watchWaits(const std::vector<Sell_Table_List>& shelves);
    // Ask for the own stall again, and for another's. A closing panel doesn't.
    void RefreshSellSC() const;
    void RefreshBuySc() const;

    // The own stall.
    void showShelf(const Sell_Table_List& shelf, int index);
    void updatabag() const;
    void takeDown();
    void onShelves(NetDataPackage* reply);
    void onUnlockPrice(NetDataPackage* reply);
    void onUnlocked(NetDataPackage* reply);
    void onStocked(NetDataPackage* reply);
    void onPromotionPrice(NetDataPackage* reply);
    void onRenamed(NetDataPackage* reply);

    // Another's.
    void askToBuy(const Sell_Table_List& goods);
    void onBought(NetDataPackage* reply);
    void buyItemAction(const Sell_Table_List& goods);

    const StallMode mode_;
    std::string stallName_;
    u32 ownerId_ = 0;
    int goodsShown_ = 0;
    int unlockShelfIndex_ = 0;  // of the request under way
    u64 lastToPromote_ = 0;     // the goods whose "Cry out" was tapped last
    std::optional<BagWatch> bag_;
    Timer waitEnds_;
    Timer everyMinute_;
};
