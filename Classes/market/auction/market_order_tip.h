/*
 * Declares the confirmation dialog that both the order form and the order list open through
 * createWithType().
 */
#pragma once

#include "Classes/market/auction/auction_records.h"
#include "Classes/market/market_dialog.h"

/// The last question before an order is published or cancelled.
class MarketOrderTip : public MarketDialog {
  public:
    // The values double as widget name suffixes in the layouts, so they can't be renumbered alone.
    enum Type { kPublish = 1, kCancel = 2 };
    static MarketOrderTip* createWithType(Type type, OrderInfo order) {
        return initPanel(new MarketOrderTip(type, std::move(order)));
    }

  private:
    MarketOrderTip(Type type, OrderInfo order) : type_(type), order_(std::move(order)) {}
    bool init() override;
    void confirm();

    const Type type_;
    const OrderInfo order_;
};
