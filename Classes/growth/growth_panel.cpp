/*
 * Opens a full-screen function panel, keeps it hidden until its first data is shown by reveal, and
 * handles its way back. A panel calls openFunction first, as the other steps work on its layout.
 */
#include "Classes/growth/growth_panel.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"

Widget GrowthPanel::openFunction(const PanelLayout& layout, int functionId) {
    if (!openFullScreen(layout)) return {};
    GameWorld::funcRedClicked(functionId);
    onTap({{"backBtn", &GrowthPanel::leave}});
    return ui;
}

void GrowthPanel::awaitFirstData(u16 reply, const std::function<void()>& send) {
    ui.hide();
    request(reply, send, [this] { setClosed(); });
}

void GrowthPanel::reveal() {
    ui.show();
    growFromMiddle();
}

void GrowthPanel::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (!hasAppeared()) return;
    onAnyTap();
    Panel::onTouchInUE(name, widget);
}

void GrowthPanel::leave() {
    // The flag is true afterwards in either case. Only if it was false are all menus closed and
    // the mission resumed.
    if (std::exchange(store().mainFuncPanelLongTouch, true)) return setClosedEvent();
    if (MenuManage* const panels = running::panels()) panels->closeAllMenu();
    if (GameWorld* const world = running::world()) world->autoRunMission();
}
