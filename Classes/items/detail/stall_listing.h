#pragma once

#include "Classes/ui/kit/widget.h"

class YQPropItemDetailInfoReponse;

namespace itemDetail {

/// How many of a stack go on the stall's shelf, and for what price in all.
class StallListing {
  public:
    /// It begins with the whole stack and without a price.
    StallListing(Widget layout, const YQPropItemDetailInfoReponse& goods);

    void setCount(int count);  // brought between 1 and the stack
    void changeCount(int by) { setCount(count_ + by); }
    void setPrice(int price);  // none below 1
    /// False, with a warning, when the price won't do.
    bool putOnSale();

  private:
    void showLowPriceHint() const;

    Widget ui_;
    const u64 itemId_;
    const int stack_;
    const u32 referencePrice_;
    u16 count_ = 1;
    u32 price_ = 0;
};

}  // namespace itemDetail
