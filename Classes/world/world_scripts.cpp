// The map's scripts: how they hear of the world, and the small things that they ask of it.
#include "Classes/app/game_scene.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/win_open.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "engine/lua/lua_engine.h"
#include "engine/lua/lua_types.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/string_format.h"

namespace {

// The task whose finish isTaskTipFinish asks about.
constexpr int kTipTask = 31;

}  // namespace

// Stores the new handler and releases the one it replaces in a single step, so each stored
// reference is given back once. The world owns the handler from here on.
void GameWorld::setHandle(int handler) { engine::releaseLuaFunction(std::exchange(luaHandler_, handler)); }

// Starts the scripts of a map afresh. The order matters: the old handler goes before the scripts
// run, because dropping it afterwards would remove one that they have just set, and enterMap is
// told only after both files have run.
void GameWorld::initWorld() {
    enterMapTold = false;
    setHandle(0);
    // The shared script comes first and the map's own second, so the second can build on what the
    // first defines. For map 836 the second is lua/map/836.lua.
    for (const std::string& script :
         {std::string("lua/map/init.lua"), kxStringFormat("lua/map/{0%d}.lua", store().mapId)})
        KXUtilExt::getInstance()->excuteLuaFile(script);
    tellEnterMap();
    user_->setPVPFlag(store().pvpFlag);
    if (worldTools::isDungeonMap()) closeQuestions(DialogEvent::EntryVote);  // he is inside
}

// Tells the script "enterMap" at most once for each initWorld. While g_bIsFirst is set, it holds
// back until both task lists and the pack have arrived. A call that comes too early changes no
// flag, so a later call can still tell it. On later maps nothing is waited for.
void GameWorld::tellEnterMap() {
    const TaskListNotifify& tasks = *store().getTaskList(/*create=*/true);
    const bool playerIsKnown = tasks.listRead && tasks.finishedListRead && store().getPacksackResponse();
    if (enterMapTold || (g_bIsFirst && !playerIsKnown)) return;
    // Both flags change before the script is called, so a handler that leads back here is not told
    // a second time.
    enterMapTold = true;
    g_bIsFirst = false;
    excuteFunction("enterMap", 0.0f);
}

// The one way by which events reach the script. A failure leaves scriptFailed set, and a later
// success doesn't clear it here.
void GameWorld::tellHandler(std::initializer_list<engine::LuaArgument> event) {
    if (!engine::LuaEngine::tell(luaHandler_, event)) scriptFailed = true;
}

// The name is not looked up as a Lua function: it travels as the first argument to the one
// handler, which has to tell events apart by it. The other forms differ only in what follows the
// name.
void GameWorld::excuteFunction(const std::string& name, float value) { tellHandler({name, value}); }

void GameWorld::excuteFunction(const std::string& name, const std::string& text) { tellHandler({name, text}); }

void GameWorld::excuteFunction(const std::string& name, float x, float y) { tellHandler({name, x, y}); }

void GameWorld::uiEventCallBack(std::string surfaceFile, std::string widget, std::string event) {
    tellHandler({"touchBtn", surfaceFile, widget, event});
}

// Answers -1 while there is no scene.
int GameWorld::getCurrnetMaskType() const {
    const GameScene* const scene = GameScene::getInstance();
    return scene ? scene->getShownMask() : -1;
}

void GameWorld::setStep(int step) { KXSenderHandler::reqSaveStep(static_cast<u32>(step)); }

void GameWorld::setWaitTouch(bool on) {
    if (GameScene* const scene = GameScene::getInstance()) scene->setWaitTouch(on);
}

// Also false while no task list exists, so false doesn't prove that the task is still open.
bool GameWorld::isTaskFinish(int taskId) { return store().taskList && store().taskList->isTaskFinished(taskId); }

bool GameWorld::isTaskTipFinish() const { return isTaskFinish(kTipTask); }

void GameWorld::stopSingleEvent() {
    for (const auto& unit : getAllSprite())
        if (unit != user_) worldHooks::stopSingleMonster(unit.get());
}

void GameWorld::setMainFuncBtnTouchState(bool on) { hudFuncPanel::setMainFuncBtnTouchState(on); }

bool GameWorld::getDragActionBegin() const { return hudFuncPanel::getDragActionBegin(); }

bool GameWorld::getDragActionCompleted() const { return hudFuncPanel::getDragActionCompleted(); }

void GameWorld::setMainFuncPanelLongTouch(bool on) { store().mainFuncPanelLongTouch = on; }

// Gives the number as text with six decimals, not a single character: 3 becomes "3.000000".
std::string GameWorld::getChar(float value) { return std::to_string(value); }

// Either sign is enough: the figure stands in the battle stance, or the hero himself counts as
// fighting.
bool GameWorld::lua_isBattle() const {
    constexpr int kBattleStance = 2;
    return user_->getPlayerSprite()->getAction() == kBattleStance || user_->isBattle();
}

Unit* GameWorld::lua_getTarget() const { return user_->getAim(); }

void GameWorld::showPlayerBackMask(bool show) { user_->showBackMask(show); }

// Does nothing for a dead hero, so his open panels and the WinOpen mark stay as they are. For a
// living one the mark is cleared even when there is no panel manager.
void GameWorld::closeAllMenuForLua() {
    if (user_->getDead()) return;
    if (MenuManage* const panels = running::panels()) panels->closeAllMenu();
    part<WinOpen>().setWinOpen(false);
}

void GameWorld::CloseToolBarForLua() { hudToolBar::closeGroup(); }

void GameWorld::forceOpenSmallMapForLua() { worldHooks::forceExpandSmallMap(); }

// Builds a dressed figure inside an empty holder and returns the holder, not the figure. The
// position x, y belongs to the figure within the holder, so moving the holder later shifts the
// figure from there.
engine::Node* GameWorld::addGuidePlayerShowSprite(u8 gender, u32 weapon, int weaponType, u32 clothes, float x,
                                                  float y) {
    constexpr float kFrameSeconds = 0.037f;
    constexpr int kAbovePlotPictures = 10;
    PlayerShowSprite* const figure = PlayerShowSprite::initPlayerSprite(gender);
    figure->setPosition(x, y);
    figure->setAnchorPoint({0.5f, 0.5f});
    // Mirrors the figure left to right.
    figure->setScaleX(-1);
    figure->addWeapon(static_cast<u16>(weapon));
    figure->setWeaponType(weaponType);
    // Clothes 0 means none are asked for, and the figure keeps the look it was made with.
    if (clothes != 0) figure->addClothes(clothes, /*pinned=*/false);
    figure->startDoingSchdu(kFrameSeconds);

    engine::Sprite* const holder = engine::Sprite::create();
    holder->addChild(figure);
    const GameScene* const scene = GameScene::getInstance();
    // Without a scene or a plot layer the holder is still returned, but it has no parent and is
    // not shown.
    if (engine::Node* const layer = scene ? scene->getPlotLayer() : nullptr)
        layer->addChild(holder, kAbovePlotPictures);
    return holder;
}

// A lock state that is absent becomes -1, so the script gets a plain number in either case.
int GameWorld::getEquipLockState() const { return worldHooks::getEquipLockState().value_or(-1); }

void GameWorld::PlaySceneEffect(int id) { GameSoundSystem::getInstance()->playSceneEffect(id); }

void GameWorld::PlaySoundUIEffect(int id) { GameSoundSystem::getInstance()->playUIEffect(id); }

void GameWorld::playBGMusic(int id) { GameSoundSystem::getInstance()->playBackgroundMusic(id); }

void GameWorld::playSkillEffect(int id) { GameSoundSystem::getInstance()->playSkillEffect(id); }
