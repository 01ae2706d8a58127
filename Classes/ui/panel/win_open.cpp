/*
 * Sets the world's flag to whether a panel is still shown, or to false without a panels' manager.
 */
#include "Classes/ui/panel/win_open.h"

#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"

void WinOpen::tellOneHasGone() {
    const MenuManage* const panels = running::panels();
    if (GameWorld* const world = running::world()) world->part<WinOpen>().setWinOpen(panels && panels->isAnyShown());
}
