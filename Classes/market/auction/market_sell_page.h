#pragma once

#include "Classes/market/auction/auction_records.h"
#include "Classes/ui/kit/pager.h"
#include "Classes/ui/kit/panel.h"

/// The sell tab of the auction house: the player's goods on sale, and his slots for them.
class MarketSellPage : public OneOfAKind<MarketSellPage> {
  public:
    /// The arguments outlive it.
    MarketSellPage(Widget ui, Requests& requests, MarketSettings& settings);

    /// Its tab was chosen: it asks for its page again.
    void showSellCanvas();
    // The page before and the next one, where there is one, without sliding.
    void onSellUp();
    void onSellDown();
    void showSettings() const;

  private:
    /// Asks for the slots and the page.
    void refresh();
    void fetch(int page);
    void onPage(NetDataPackage* reply);
    void refreshOnSellList(const AuctionPage& page);
    void showOwnGoods(Widget row, const engine::Ref<AuctionItemInfoReponse>& entry);
    void askToWithdraw(u64 id, const std::string& name);
    /// The player wants to sell: the picker opens if the server's hour and his slots allow it.
    void checkTime();
    void checkTimeOnsale(int hour);
    /// Offers further slots, or says that there are none. False when a slot is free.
    bool handleFullSlots();
    void showKCBBTang() const;
    void onPutOnSale(NetDataPackage* reply);
    void onSlotsBought(NetDataPackage* reply);

    const Widget ui_;
    Requests& requests_;
    MarketSettings& settings_;
    Pager onSalePageView_;
    OneQuestion question_;
};
