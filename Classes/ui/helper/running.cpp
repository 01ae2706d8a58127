/*
 * Finds the parts of the running game through the scene singleton, afresh on each call, so no
 * pointer kept here can outlast its scene.
 */
#include "Classes/ui/helper/running.h"

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"

namespace running {
namespace {

// Callers must test the result: it is null without a scene.
const GameMenu* menu() {
    const GameScene* const scene = GameScene::getInstance();
    return scene ? scene->getGameMenu() : nullptr;
}

}  // namespace

MainUI* hud() { return menu() ? menu()->getMainUI() : nullptr; }

MenuManage* panels() { return menu() ? menu()->getMenuManage() : nullptr; }

void tellScripts(const char* event) {
    // Without a world the event is dropped.
    if (GameWorld* const running = world()) running->excuteFunction(event, -1.0f);
}

void showTrackerFinger() { hudTracker::ShowFingerAction(); }

}  // namespace running
