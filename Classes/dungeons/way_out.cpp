/*
 * Asks the server to let the player leave and remembers which panel asked, so that a refusal can
 * close that panel and give the HUD a door.
 */
#include "Classes/dungeons/way_out.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/world/world_tools.h"
#include "engine/base/clock.h"

namespace {

constexpr s64 kLongestAnswer = 10'000;  // milliseconds

struct Leaving {
    WeakLink<MenuController> panel;
    s64 since = 0;  // milliseconds
};
PerMap<Leaving> leaving;

}  // namespace

void leaveDungeonNow(MenuController& panel, bool showWaiting) {
    Leaving& last = leaving;
    const s64 now = engine::clock::steadyMilliseconds();
    // The same panel asks again only after 10 seconds; another panel may ask at once.
    if (last.panel == &panel && now - last.since < kLongestAnswer) return;  // he taps again
    last = {panel.link(), now};
    if (showWaiting)
        worldTools::waitForWay(KXSenderHandler::leaveUnderCity);
    else
        KXSenderHandler::leaveUnderCity();
}

void stayInDungeon() {
    // Taking the record out also lets the next tap ask without a wait.
    if (MenuController* const panel = leaving.take().panel.get()) panel->setClosed(true);
    if (store().isInFB()) addDungeonDoor();
}
