#pragma once

#include <functional>

#include "Classes/ui/kit/widget.h"

class AuctionItem;

/// One item's row in the auction panel. All that it shows follows from the store's record.
class AuctionGoodsItem {
  public:
    /// The widget is a copy of the row's pattern, and outlives this.
    AuctionGoodsItem(Widget row, const AuctionItem& item, std::function<void()> onSlotTapped);

    [[nodiscard]] u64 getItemId() const { return uid_; }
    void updateGoodsUI(const AuctionItem& item);
    /// For each frame: it touches its widgets only when the second changes.
    void updateProgressTimer();
    void setSelected(bool selected) const { row_["xuanzhong"].show(selected); }

  private:
    void showBids(const AuctionItem& item) const;
    void showWinner(const AuctionItem& item, bool won) const;
    void showTime(s64 left, u32 duration);
    void setAuctionInvisible() const;  // its buttons

    Widget row_, runningBadge_, endedBadge_;
    u64 uid_;
    engine::Size barSize_;
    s64 shownSeconds_ = -1;  // 0: it has ended
};
