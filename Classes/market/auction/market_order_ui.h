#pragma once

#include <optional>

#include "Classes/market/auction/auction_records.h"
#include "Classes/market/market_kit.h"
#include "Classes/store/stall_records.h"

enum MarketOrderReply : u16 {
    kOrdersReply = 0x4042,
    kOrderPublishedReply = 0x4044,
    kOrderCancelledReply = 0x4046,
    kOrderCollectedReply = 0x4048,
    kOrderHistoryReply = 0x404A,
};

/// The form of a new purchase order. It lies over the auction house, which tells of refusals.
class MarketOrderUI : public MarketDialog {
  public:
    static MarketOrderUI* create() { return initPanel(new MarketOrderUI); }

  private:
    MarketOrderUI() = default;
    bool init() override;
    void checkName();
    /// Warns when the name isn't one that can be ordered.
    [[nodiscard]] bool hasItem() const;
    void askForCount();
    void askForTotal();
    void step(int change);
    void checkAllInput();
    void confirm();

    std::optional<NameInput> name_;
    std::optional<sOrderItemCheck> item_;  // while the name is good
    int count_ = 0;
    int total_ = 0;  // 0: not named yet
};

/// The last question before an order is published or cancelled.
class MarketOrderTip : public MarketDialog {
  public:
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
