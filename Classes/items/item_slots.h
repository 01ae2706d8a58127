#pragma once

#include <functional>
#include <vector>

#include "Classes/items/item_show.h"
#include "Classes/ui/kit/widget.h"

class PropItemDisplay;

/// The slot that fills a canvas, made when it is first needed. Null without a canvas, here and below.
ItemShow* slotIn(Widget canvas);
/// Shows a record there; null empties the slot. Without an action the slot takes no touches.
ItemShow* showItem(Widget canvas, const PropItemDisplay* item, std::function<void()> onTap = {});

/// An item that the player may get or buy.
struct Reward {
    /// How the server is asked for the detail; the numbers are those of ItemDetail::itemListNode.
    enum Detail : s16 { kNoDetail = 0, kById = -1, kByTemplate = -103 };

    u64 id = 0;
    int iconId = 0;
    int count = 1;
    int quality = 0;
    Detail detail = kById;
    const char* action = "item";  // what scripts hear of a tap
};

/// Shows it in the canvas, where a tap opens its detail.
ItemShow* showReward(Widget canvas, const Reward& reward);
/// The same in the canvases NAME1, NAME2 ... as far as there are any. Those left over are hidden.
void showRewards(Widget around, const std::string& name, const std::vector<Reward>& rewards, int firstNumber = 1);
/// The same, but those left over stay as the layout has them.
void showRewardsAmongSlots(Widget around, const std::string& name, const std::vector<Reward>& rewards);
void showItemDetail(u64 id, Reward::Detail detail = Reward::kById);

/// An item's name in the colour of its quality: for rich text, and on a label.
[[nodiscard]] Text itemName(const std::string& name, int quality);
void showItemName(Widget label, const std::string& name, int quality);
