/*
 * Opens the gate of the hot spring, with buttons to join, to open the form for a room, and to
 * leave. Joining sends the request from the callback given to waitForWay, not from the tap itself.
 * Other code can close the gate through the closeBathHouseEntry hook, without knowing this class.
 */
#include "Classes/welfare/hot_spring/bath_house_enter_ui.h"

#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"

namespace {

const PanelLayout kSpringGateLayout{"pelk_wenquan/ui_wenquan.gui.xml", {"join", "create", "leave"}};
const PanelLayout kNewRoomLayout{"pelk_wenquan/ui_wenquancreate.gui.xml", {"close"}};
const PanelOpener kSpringGateOpener{"BathHouseEnterUI", [](const OpenerArgs&) { return BathHouseEnterUI::node(); }};

void joinHotSpring() {
    worldTools::waitForWay([] { KXSenderHandler::enterUnderCity(Teleport::kHotSpring, 0, 0); });
}

const HookFilling kLeaveSpringGate{worldHooks::closeBathHouseEntry, [] {
                                       // The cast gives null both when there are no panels and
                                       // when the controller is some other panel, so the hook then
                                       // does nothing.
                                       if (auto* const entry = dynamic_cast<BathHouseEnterUI*>(
                                               running::panels() ? running::panels()->getController() : nullptr))
                                           entry->setClosed();
                                   }};

}  // namespace

bool BathHouseEnterUI::init() {
    onTap({
        {"join", &joinHotSpring},
        {"create", [this] { showAbove(BathHouseCreateUI::node()); }},
        {"leave", &BathHouseEnterUI::closeAtOnce},
    });
    return static_cast<bool>(openPart(kSpringGateLayout));
}

bool BathHouseCreateUI::init() { return static_cast<bool>(open(kNewRoomLayout)); }
