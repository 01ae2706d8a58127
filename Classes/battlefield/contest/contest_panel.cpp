/*
 * Fills the numbered award canvases of a contest panel, for the running contest and for its result
 * alike.
 */
#include "Classes/battlefield/contest/contest_panel.h"

#include "Classes/battlefield/contest/compare_info.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"

void ContestPanel::showAwardItems(const std::string& name, const std::vector<CompareAwardItem>& awards) {
    constexpr int kAwardSlots = 4;
    for (int i = 0; i < kAwardSlots; ++i) {
        // Cleared before the check for an award: if two awards follow an earlier four, canvases 3
        // and 4 must not keep the old ones.
        const Widget canvas = ui.at(name, i + 1).clearAll();
        if (!canvas || i >= std::ssize(awards)) continue;
        const CompareAwardItem& award = awards[i];
        // The tap holds its own copy of the uid and so does not depend on the caller's list.
        showReward(canvas, {award.itemUid, award.iconId, static_cast<int>(award.count), /*quality=*/1})
            ->setOnTap([this, uid = award.itemUid] { Widget(this).add(ItemDetail::compareAwardNode(-1, uid)); },
                       canvas.name());
    }
}
