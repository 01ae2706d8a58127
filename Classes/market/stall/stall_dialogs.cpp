/*
 * Holds four small panels around a stall: a choice of places to walk to, a question about the
 * decoration, a list of stalls and a form for a new name. Each opens its layout first and gives up
 * when that fails, then binds its buttons. They keep little state of their own: places come from
 * the store and stalls from the world, and requests are sent without waiting for a reply.
 */
#include "Classes/market/stall/stall_dialogs.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"

namespace {

const PanelLayout kStallPlacesLayout{"pelk_baitan/ui_kuorong.gui.xml", {"bt1", "bt2", "bt3", "close"}};
const PanelLayout kDecorationLayout{"pelk_baitan/ui_gexing.gui.xml", {"bt1", "bt2"}};
const PanelLayout kStallListLayout{"pelk_baitan/ui_baitan_list.gui.xml", {"gd", "Shop_List", "close"}};
const PanelLayout kStallRenameLayout{"pelk_baitan/ui_gaiming.gui.xml", {"tw_name", "yes", "close"}};

const PanelOpener kStallPlacesOpener{"Stall_NAVUI", [](const OpenerArgs&) { return Stall_NAVUI::node(); }};
const PanelOpener kStallListOpener{"Shop_List", [](const OpenerArgs&) { return Shop_List::node(); }};

}  // namespace

bool Stall_NAVUI::init() {
    if (!openWindow(kStallPlacesLayout)) return false;
    onTap({{"bt#", &Stall_NAVUI::walkTo}});
    // Buttons without a place behind them are disabled: with two places known, bt3 is off.
    for (int number = 1; number <= 3; ++number)
        ui.at("bt", number).enable(number <= std::ssize(store().stallNavPositions));
    return true;
}

void Stall_NAVUI::walkTo(int number) {
    constexpr u32 kOpenStallOnArrival = 3;
    // Checked again at the tap, since the list in the store may have changed after the buttons
    // were set.
    if (number < 1 || number > std::ssize(store().stallNavPositions)) return;
    const Stall_NAV_Pos& place = store().stallNavPositions[static_cast<std::size_t>(number - 1)];
    running::world()->setAutoRun(static_cast<u16>(place.mapId), place.tileX, place.tileY, 0, "", 0);
    // What follows on arrival is kept in the store, because this panel closes now, before the walk
    // is over.
    store().autoRunDoneAction = kOpenStallOnArrival;
    leave();
}

bool Ask_Change_Decorate::init() {
    if (!openWindow(kDecorationLayout)) return false;
    const auto decorate = [this] {
        KXSenderHandler::reqChangeDecoration();
        leave();
    };
    onTap({{"bt1", decorate}, {"bt2", [this] { leave(); }}});
    return true;
}

bool Shop_List::init() {
    if (!openWindow(kStallListLayout)) return false;
    const auto fill = [](Widget row, const OpenShopData& stall) {
        row["2"].setText(stall.name);
        // Copies the id, so the tap needs nothing from the record that filled the row.
        row["bt"].onTap([owner = stall.roleId] { stallBoard::askForStall(owner); });
    };
    fillRows(ui["gd"], ui["Shop_List"], running::world()->part<StallsInReach>().stalls, fill,
             {.gap = {0, 9}, .origin = {ui["Shop_List"].position().x, 5}});
    return true;
}

bool Shop_ChangeName::init() {
    constexpr u16 kMostStallNameCharacters = 8;
    if (!openWindow(kStallRenameLayout)) return false;
    // The limit and the listener need the real input, so this waits until the window is open.
    name_.emplace(ui["tw_name"].setText(presentName_), kMostStallNameCharacters);
    onTap({{"yes", [this] {
                KXSenderHandler::AskChangeName(name_->text());
                leave();
            }}});
    return true;
}
