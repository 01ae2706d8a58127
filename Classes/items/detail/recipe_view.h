#pragma once

#include <functional>
#include <string>

#include "Classes/items/detail/line_stack.h"

struct DetailErrand;
class YQPropItemDetailInfoReponse;

namespace itemDetail {

/// What a recipe makes and takes; the record has its composition. A tap on a slot is told by a name, and a material's
/// with its index.
void createMaterialContent(LineStack& lines, const YQPropItemDetailInfoReponse& recipe,
                           const std::function<void(const char* name, int index)>& onSlot);

/// What the market adds below it in the contexts of an auction, an order and a supply quote.
void createMarketInfo(LineStack& lines, int context, const DetailErrand& errand);

}  // namespace itemDetail
