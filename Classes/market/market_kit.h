#pragma once

#include <functional>
#include <vector>

#include "Classes/ui/kit/widget.h"

class PropItemDisplay;

// What the panels of the auction house and of stalls share.

inline constexpr TextId kMoneyWord{1, 3041};

/// What the bag has that is tradable and not locked, by slot.
[[nodiscard]] std::vector<PropItemDisplay*> sellableItems();
/// One of them in a canvas, or with null none. A tap hands over the record, while the item is still in the bag; scripts
/// hear of the action.
void showSellable(Widget canvas, const PropItemDisplay* item, std::function<void(const PropItemDisplay&)> onTap,
                  const char* action);
