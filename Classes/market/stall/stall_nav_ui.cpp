/*
 * Lets the player choose one of up to three places from the store and sends the hero there. The
 * panel closes as soon as the errand is given; the request on arrival belongs to the errand.
 */
#include "Classes/market/stall/stall_nav_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/errands.h"
#include "Classes/world/game_world.h"

namespace {

const PanelLayout kStallPlacesLayout{"pelk_baitan/ui_kuorong.gui.xml", {"bt1", "bt2", "bt3", "close"}};
const PanelOpener kStallPlacesOpener{"Stall_NAVUI", [](const OpenerArgs&) { return Stall_NAVUI::node(); }};

}  // namespace

bool Stall_NAVUI::init() {
    if (!openWindow(kStallPlacesLayout)) return false;
    onTap({{"bt#", &Stall_NAVUI::walkTo}});
    // A button is enabled only when the store has a place for its number.
    for (int number = 1; number <= 3; ++number)
        ui.at("bt", number).enable(number <= std::ssize(store().stallNavPositions));
    return true;
}

void Stall_NAVUI::walkTo(int number) {
    // Guards the index below: numbers start at 1, and the list may have changed since init.
    if (number < 1 || number > std::ssize(store().stallNavPositions)) return;
    const Stall_NAV_Pos& place = store().stallNavPositions[static_cast<std::size_t>(number - 1)];
    // The arrival step captures nothing, because this panel is gone by then.
    errands::send(*running::world(), {.map = static_cast<u16>(place.mapId),
                                      .tileX = place.tileX,
                                      .tileY = place.tileY,
                                      .arrive = [](GameWorld&) { KXSenderHandler::reqShowSkillUI(); }});
    leave();
}
