/*
 * Gives scripts short calls that act on the hero, the map, the sound and the panels. The functions
 * keep no state between them: what they change lives in the world, the hero, the store or the
 * singletons they reach. Most take the world from the caller and use its hero and map without a
 * null check, so both must exist by then. The cloud animation is the exception, as it looks the
 * world up only when it has ended.
 */
#include "Classes/script/script_services.h"

#include <algorithm>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/game_map.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/script/lua_scene.h"
#include "Classes/store/pack.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/formulas.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"

namespace scriptServices {
namespace {

/// It comes from beyond the left edge with -1, the right one with 1.
void blowInCloud(GameMenu& layer, float side, engine::FiniteTimeAction* then) {
    // If the picture can't be had, an empty node takes its place, so that the movement and the
    // step after it still run.
    engine::Sprite* const picture = UIResourcesManage::spriteWithFile("pelkui/res/picture/denglu/mjCloud.png");
    engine::Node* const cloud = picture ? picture : engine::Node::create();
    const auto [width, height] = KXUIEditDecode::getRealUsedScreenSize();
    cloud->setScaleX(3.5f);
    cloud->setScaleY(-3.5f);
    // On a screen 800 wide with a picture 200 wide, side -1 gives x = -100 and side 1 gives 900.
    // The heights are a quarter and three quarters of the screen.
    cloud->setPosition({(width + side * (width + cloud->getContentSize().width)) / 2, height * (2 + side) / 4});
    layer.put(cloud, kNoticeLayer);
    // Both clouds end at half the height, at x = 200 and x = 600 on that screen.
    engine::FiniteTimeAction* const drift = engine::moveTo(0.8f, {width * (2 + side) / 4, height / 2});
    cloud->runAction(then ? engine::sequence({drift, then}) : drift);
}

}  // namespace

// ---- The hero ----

void flyTo(GameWorld& world, const KXPoint& target) { worldTools::dropHero(*world.getUser(), target); }

void lua_playerFlyTo(GameWorld& world, int flyPointId, int tileX, int tileY) {
    User& hero = *world.getUser();
    const KXPoint target = tileCorner(static_cast<s16>(tileX), static_cast<s16>(tileY));
    hero.flyPointId = static_cast<u16>(flyPointId);
    // The angle is taken from where he still stands, so it has to be worked out before the jump.
    const int degree = static_cast<int>(worldTools::degreeTowards(hero.getPosition(), target));
    hero.getRoleShow()->changeDir(UnitSprite::getDirFromDegree(degree));
    worldTools::letHeroJump(hero, target);
}

// Hold and release name the same reason, kScript, so the two calls belong together.
void lua_setUnControl(GameWorld& world, bool on) {
    engine::logInfo("lua_setUnControl %d", on);
    on ? world.getUser()->hold(User::kScript) : world.getUser()->release(User::kScript);
}

// The caller gives no direction: it follows from the hero's present position and the target, and
// the move gets it both as a direction and in degrees.
void userUnitMove(GameWorld& world, u8 type, const KXPoint& target, s16 speed) {
    User* const hero = world.getUser();
    const auto facing =
        static_cast<s16>(Unit::getMoveDirection(hero->getPositionX(), hero->getPositionY(), target.x, target.y));
    world.addMove(hero, type, target, facing, speed, static_cast<s16>(GameWorld::dirctionToDegree(facing)));
}

void userMoveTo(GameWorld& world, const KXPoint& target) { worldTools::walkHeroTo(world, target); }

void setUserPos(GameWorld& world, const KXPoint& place) {
    world.getGameMap()->setSpiritPosition(world.getUser(), place);
}

void removeUserAim(GameWorld& world) { world.getUser()->removeAim(); }

// Running and following are ended separately, and the tracker's mission is cleared with them.
void cancelAutoRun(GameWorld& world) {
    world.getUser()->cancelAutoRun();
    world.getUser()->cancelFollow();
    TrackerState::s_iAutoMissionID = 0;
}

void setAutoFight(bool on) {
    if (on)
        store().resumeHook();
    else
        store().pauseHook();
}

// With no bag, or with nothing in that slot, no request is sent. The item's unitId goes along with
// the slot number.
void single_changeEquip(int bagSlot) {
    const Pack* const bag = store().getPacksack();
    if (const PropItemDisplay* const item = bag ? bag->getItem(bagSlot) : nullptr)
        KXSenderHandler::equipSelf(static_cast<s16>(bagSlot), item->unitId);
}

// ---- The map ----

void showAllUnit(GameWorld& world, bool show) {
    for (const auto& unit : world.getAllSprite()) unit->setVisible(show);
}

void lua_setShowMode(GameWorld& world, int mode) {
    engine::logInfo("lua_setShowMode %d", mode);
    world.showMode = mode;
    // Each kind has its own threshold: 0 hides them all, 1 shows the Npc units, 2 adds the hero
    // and 3 adds the other units.
    for (const auto& unit : world.getAllSprite()) unit->setVisible(mode > (dynamic_cast<Npc*>(unit.get()) ? 0 : 2));
    // This stays after the loop, so that the hero's own threshold holds even if the loop has
    // touched him.
    world.getUser()->setVisible(mode > 1);
}

// Mind the order of the arguments: the last row comes before the last column, and the first row at
// the very end.
void changeBlock(GameWorld& world, int open, int firstColumn, int lastRow, int lastColumn, int firstRow) {
    GameMap& map = *world.getGameMap();
    // The ends are cut to the map and the starts raised to 0: on 50 columns, -3 to 60 becomes 0 to
    // 49. The sizes become int before the subtraction, so a size of 0 gives -1 and the loop
    // doesn't run. A range whose end lies before its start changes nothing either.
    lastColumn = std::min(lastColumn, static_cast<int>(map.getMapTileWidthNum()) - 1);
    lastRow = std::min(lastRow, static_cast<int>(map.getMapTileHeightNum()) - 1);
    for (int x = std::max(firstColumn, 0); x <= lastColumn; ++x)
        for (int y = std::max(firstRow, 0); y <= lastRow; ++y) map.setBlocked(x, y, open == 0);
}

engine::Node* getMapNodeByName(GameWorld& world, const std::string& name) {
    return world.getGameMap()->getMap()->getNodeByName(name);
}

// ---- Sound ----

void lua_playBgMusic(const std::string& name, bool) { GameSoundSystem::getInstance()->playOtherMusic(name); }

void lua_playEffect(const std::string& name, bool) { GameSoundSystem::getInstance()->playVoice(name); }

// ---- Panels, scenes and scripts ----

void showUI(bool show) {
    // Without a HUD the call does nothing, and the wish isn't remembered for a later one.
    if (MainUI* const hud = MainUI::getInstance()) hud->setVisible(show);
}

void closeNetWaitingForLua() { KXTopMessage::getInstance()->closeNetWaiting(); }

void createSceneForLua(const std::string& script) { showPanel(LuaScene::node(script)); }

void closeMJCloud() {
    const GameScene* const scene = GameScene::getInstance();
    // Without a menu to put the clouds on, the loading scene doesn't follow either.
    if (!scene || !scene->getGameMenu()) return;
    blowInCloud(*scene->getGameMenu(), -1, nullptr);
    // Only the second cloud carries the next step. Both drift for the same 0.8 seconds, so one
    // callback is enough.
    blowInCloud(*scene->getGameMenu(), 1, engine::callFunction([] {
        // The world is asked for again here, because the one from the start of the animation may
        // be gone by now.
        if (GameWorld* const world = running::world()) changeLoadingScene(*world);
    }));
}

void changeLoadingScene(GameWorld& world) {
    world.changeMap();
    MainController::getInstance()->changeScene(GAMESTATE_LOADING);
}

void excuteFile(const std::string& path) { KXUtilExt::getInstance()->excuteLuaFile(path); }

void ctoluatest() { callFormula(kUpgradeFormulas, "test2", -1, -1); }

}  // namespace scriptServices
