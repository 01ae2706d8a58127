#pragma once

#include "Classes/market/auction/auction_records.h"
#include "Classes/ui/kit/pager.h"
#include "Classes/ui/kit/question.h"

/// The sell tab of the auction house: the player's goods on sale, and his slots for them.
class MarketSellPage {
  public:
    /// The arguments outlive it.
    MarketSellPage(Widget ui, Requests& requests, MarketSettings& settings);

    /// Shown, it asks for its page again.
    void setShown(bool shown);
    void showSettings() const;

  private:
    /// Asks for the slots and the page.
    void refresh();
    void fetchPage();
    void onPage(NetDataPackage* reply);
    void showOwnGoods(Widget row, const engine::Ref<AuctionItemInfoReponse>& entry);
    void checkTime();
    /// Offers further slots, or says that there are none. False when a slot is free.
    bool handleFullSlots();
    void showKCBBTang() const;
    void onPutOnSale(NetDataPackage* reply);
    void onSlotsBought(NetDataPackage* reply);

    const Widget ui_;
    Requests& requests_;
    MarketSettings& settings_;
    Pager pages_;
    OneQuestion question_;
};
