#pragma once

#include <set>

#include "Classes/market/auction/auction_records.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/widget.h"

/// The order tab of the auction house: the player's purchase orders, or those that are over.
class MarketOrderPage {
  public:
    static constexpr int kRedPoint = 601;

    /// The arguments outlive it.
    MarketOrderPage(Widget ui, Requests& requests);
    /// Its tab was chosen: it asks for the list that it had last.
    void showOrderCanvas();

  private:
    void fetch(bool history);
    void showMode(bool history);
    void onOrders(NetDataPackage* reply);
    void onHistory(NetDataPackage* reply);
    /// Empty places follow the orders, up to the limit.
    void refreshOrderList(const std::vector<OrderInfo>& orders, std::size_t orderLimit);
    void showOrder(Widget row, const OrderInfo& order);
    void cancelExpired(u64 orderId);

    const Widget ui_;
    Requests& requests_;
    bool orderHistoryMode_ = false;  // of the list that is shown
    std::set<u64> cancelled_;        // for their time: each only once
};
