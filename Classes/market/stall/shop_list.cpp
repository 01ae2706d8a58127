/*
 * Lists the stalls in reach, one row each with the name and a button that asks for that stall. The
 * rows are filled once, when the panel opens.
 */
#include "Classes/market/stall/shop_list.h"

#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"

namespace {

const PanelLayout kStallListLayout{"pelk_baitan/ui_baitan_list.gui.xml", {"gd", "Shop_List", "close"}};
const PanelOpener kStallListOpener{"Shop_List", [](const OpenerArgs&) { return Shop_List::node(); }};

}  // namespace

bool Shop_List::init() {
    if (!openWindow(kStallListLayout)) return false;
    creatShopList();
    return true;
}

void Shop_List::creatShopList() const {
    const auto fill = [](Widget row, const OpenShopData& stall) {
        row["2"].setText(stall.name);
        // The owner's id is copied, so a later tap does not depend on the record still being in
        // the world's list.
        row["bt"].onTap([owner = stall.roleId] { stallBoard::askForStall(owner); });
    };
    // The horizontal start comes from the pattern row itself.
    fillRows(ui["gd"], ui["Shop_List"], running::world()->part<StallsInReach>().stalls, fill,
             {.gap = {0, 9}, .origin = {ui["Shop_List"].position().x, 5}});
}
