/*
 * Keeps the count and the total price of a stack that is being put up for sale, and shows them in
 * the layout. Both setters clamp their value, then refresh the fields and the low-price hint,
 * which depends on the two together. putOnSale sends what they have kept.
 */
#include "Classes/items/detail/stall_listing.h"

#include <algorithm>

#include "Classes/items/detail/detail_rules.h"
#include "Classes/items/item_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/ui/kit/game.h"

namespace itemDetail {
namespace {

constexpr u32 kLeastPrice = 2;

}  // namespace

// A count of 0 is taken as a stack of 1: std::clamp in setCount needs an upper bound that isn't
// below its lower one.
StallListing::StallListing(Widget layout, const YQPropItemDetailInfoReponse& goods)
    : ui_(layout), itemId_(goods.uid), stack_(std::max<int>(goods.count, 1)), referencePrice_(goods.referencePrice) {
    setCount(stack_);
    setPrice(0);
}

void StallListing::setCount(int count) {
    count_ = static_cast<u16>(std::clamp(count, 1, stack_));
    ui_["shuliang_1"].setText(count_);
    ui_["zuo"].enable(count_ > 1);
    ui_["you"].enable(count_ < stack_);
    showLowPriceHint();
}

void StallListing::setPrice(int price) {
    price_ = static_cast<u32>(std::max(price, 0));
    ui_["zj"].setText(price_ ? std::to_string(price_) : "");
    ui_["tishi"].show(price_ == 0);
    showLowPriceHint();
}

void StallListing::showLowPriceHint() const { ui_["piandi"].show(isLowPrice(price_, referencePrice_, count_)); }

bool StallListing::putOnSale() {
    if (price_ >= kLeastPrice) {
        KXSenderHandler::AskOnSale(itemId_, price_, count_);
        return true;
    }
    warn(price_ ? kPriceTooSmall : kNameAPrice);
    // A price of 1 is raised to 2 and shown, but not sent: that takes another call. Without a
    // price the field stays empty.
    if (price_) setPrice(kLeastPrice);
    return false;
}

}  // namespace itemDetail
