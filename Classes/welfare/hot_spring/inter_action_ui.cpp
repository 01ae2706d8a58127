/*
 * Fills one layout for two uses, gifts or interactions, chosen by gift_ at construction. The flag
 * picks the title, the number of times and the caption of both buttons.
 */
#include "Classes/welfare/hot_spring/inter_action_ui.h"

namespace {

const PanelLayout kInteractionLayout{"pelk_wenquan/ui_wenquanhudong.gui.xml",
                                     {"title1", "title2", "gm", "gm1", "close"}};

constexpr TextId kGiftsTitle{30, 1}, kInteractionTitle{30, 2}, kTimesToday{30, 3}, kItemsLeft{30, 5};
constexpr TextId kGiveCaption{30, 6}, kUseCaption{30, 7};

}  // namespace

bool InterActionUI::init() {
    if (!open(kInteractionLayout)) return false;
    ui["title1"].setText(gift_ ? kGiftsTitle : kInteractionTitle);
    ui["title2"].setText(kTimesToday(gift_ ? 99 : 88));
    for (const char* const button : {"gm", "gm1"}) ui[button].setText(gift_ ? kGiveCaption : kUseCaption);
    if (gift_) {
        ui["sl6"].setText(999999);
        ui["sl61"].setText(88888);
    } else {
        // Interactions show a single count of items left, so two nodes of the layout are hidden
        // here.
        ui["item_left"].setText(kItemsLeft(99));
        ui.hideAll({"dc2", "dc21"});
    }
    return true;
}
