#pragma once

#include "Classes/ui/kit/widget.h"

class AuctionItemInfoReponse;

/// What a row of either list of goods begins with: the item in "tb", where a tap calls and scripts hear of the action,
/// and its name in "z1".
void showAuctionGoods(Widget row, const AuctionItemInfoReponse& entry, std::function<void()> onItemTap,
                      const char* action);
