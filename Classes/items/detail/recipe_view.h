#pragma once

#include <functional>
#include <string>

#include "Classes/items/detail/detail_hooks.h"
#include "Classes/items/detail/line_stack.h"

struct OrderFormItem;

namespace itemDetail {

/// What a recipe makes and takes; the record has its composition. A tap on a slot is told by a name, and a material's
/// with its index.
void createMaterialContent(LineStack& lines, const YQPropItemDetailInfoReponse& recipe,
                           const std::function<void(const char* name, int index)>& onSlot);

// What the market adds below it.
void addAuctionInfo(LineStack& lines, const AuctionOffer& offer);
void addOrderInfo(LineStack& lines, const OrderFormItem& order);
void addSupplyInfo(LineStack& lines, u32 quote);

}  // namespace itemDetail
