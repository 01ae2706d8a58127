/*
 * Fills the canvases of a layout with item slots, from a bag record or from a reward. Both ways
 * get their slot from slotIn(), which looks for one among the canvas's children before it makes
 * one, so showing again doesn't pile up slots. A reused slot still has its former tap action, so
 * every fill sets that anew.
 */
#include "Classes/items/item_slots.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/util/ui_functions.h"
#include "kxtek/ui/scroll_node.h"

namespace {

void fillWithReward(ItemShow& slot, const Reward& reward) {
    slot.updateItem(static_cast<s16>(reward.iconId), reward.count, static_cast<s8>(reward.quality), 0, 0);
    slot.setUnitId(reward.id);
    slot.setEnableTouchEffect(true);
    // Drops the action of a reward shown here before; one with kNoDetail would otherwise go on
    // opening the old detail.
    slot.setOnTap(nullptr);
    if (reward.detail != Reward::kNoDetail)
        slot.setOnTap([reward] { showItemDetail(reward.id, reward.detail); }, reward.action);
}

}  // namespace

ItemShow* slotIn(Widget canvas) {
    if (!canvas) return nullptr;
    if (ItemShow* const there = childOfClass<ItemShow>(canvas.node())) return there;
    ItemShow* const slot = ItemShow::node(canvas.size());
    slot->setEnableTouchEffect(true);
    slot->setOnTap(nullptr);
    canvas.node()->addChild(slot);
    return slot;
}

ItemShow* showItem(Widget canvas, const PropItemDisplay* item, std::function<void()> onTap) {
    ItemShow* const slot = slotIn(canvas);
    if (!slot) return nullptr;
    slot->updateItem(item);
    // An emptied slot takes no touches, even if the caller passed an action.
    slot->setOnTap(item ? std::move(onTap) : nullptr);
    return slot;
}

ItemShow* showReward(Widget canvas, const Reward& reward) {
    ItemShow* const slot = slotIn(canvas);
    if (slot) fillWithReward(*slot, reward);
    return slot;
}

void showRewards(Widget around, const std::string& name, const std::vector<Reward>& rewards, int firstNumber) {
    // The first missing number ends the loop, so rewards beyond the last canvas aren't shown. With
    // firstNumber 0, canvases 0 to 2 and two rewards, 0 and 1 are filled and 2 is hidden.
    for (std::size_t i = 0; const Widget canvas = around.at(name, firstNumber + static_cast<int>(i)); ++i)
        if (canvas.show(i < rewards.size()).isShown()) showReward(canvas, rewards[i]);
}

void showRewardsAmongSlots(Widget around, const std::string& name, const std::vector<Reward>& rewards) {
    for (std::size_t i = 0; const Widget canvas = around.at(name, 1 + static_cast<int>(i)); ++i) {
        canvas.clear();
        if (i < rewards.size()) showReward(canvas, rewards[i]);
    }
}

void showItemDetail(u64 id, Reward::Detail detail) { showPanel(ItemDetail::itemListNode(detail, id, 0)); }

Text itemName(const std::string& name, int quality) { return coloured(Text(name), getQualityColor(quality)); }

void showItemName(Widget label, const std::string& name, int quality) {
    label.setText(name).setColor(getQualityColor(quality));
}
