#pragma once

#include <optional>

#include "Classes/market/auction/auction_records.h"
#include "Classes/market/market_dialog.h"

/// Confirms the purchase of an auction's entry, or names count and price of an item for sale. The panel below it
/// hears the answer.
class MarketDetailUI : public MarketDialog {
  public:
    enum Mode { kAuction, kBuy, kShelf };
    /// It holds entry and item. Without an item that of the entry is meant; null when the mode lacks what it needs.
    static MarketDetailUI* node(AuctionItemInfoReponse* entry, Mode mode, PropItemDisplay* item, bool showNameText,
                                const std::string& nameText);

  private:
    MarketDetailUI(AuctionItemInfoReponse* entry, Mode mode, PropItemDisplay* item, std::optional<std::string> name)
        : auctionInfo_(entry), item_(item), mode_(mode), nameText_(std::move(name)) {}
    bool init() override { return mode_ == kBuy ? initPurchase() : initSale(); }
    bool initPurchase();
    bool initSale();
    [[nodiscard]] int stackCount() const { return std::max<int>(item_->count, 1); }
    void setCount(int count);
    void askForCount();
    void askForPrice();
    void showSale() const;
    void checkPriceCheap() const;
    /// Raises a price that is too low to be asked, with a warning. True when it did.
    [[nodiscard]] bool getSureTotalPrice();
    void sell();

    const engine::Ref<AuctionItemInfoReponse> auctionInfo_;
    const engine::Ref<PropItemDisplay> item_;
    const Mode mode_;
    const std::optional<std::string> nameText_;  // in place of the item's name
    int count_ = 1;
    int price_ = 0;  // of all; 0: not named yet
};
