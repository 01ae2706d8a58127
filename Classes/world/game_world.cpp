// The life of a world, and its frame.
#include "Classes/world/game_world.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/game_map.h"
#include "Classes/map/touch_map_layer.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/login_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/memory_watch.h"
#include "Classes/world/tower_flags.h"
#include "Classes/world/unit_roster.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/world_touches.h"
#include "Classes/world/yq_event_manager.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/base/random.h"

namespace {

constexpr int kBattleStanceSeconds = 3;
constexpr int kTouchUnitLayer = 5;
constexpr float kOpeningScale = 0.45f;
constexpr s16 kChannelWithAccountInfo = 57;
constexpr u16 kWorldBuiltRequest = 0x3417;

/// The prologue plays with figures of its own, however often it begins anew.
void takeBackFromPrologue() {
    UserData& data = store();
    // Single mode only sets the flag. The first world after it finds the flag and copies the
    // hero's own figures back, once.
    if (data.isInSingleMode()) return void(g_iFromSingleMap = 1);
    // If the attributes have not arrived, the flag stays set and a later world tries again.
    if (g_iFromSingleMap != 1 || !data.personalAttribute) return;
    const PersonalAttributeResponse& own = *data.personalAttribute;
    data.level = own.level;
    data.exp = own.exp;
    data.maxExp = own.maxExp;
    data.maxHp = own.maxHp;
    data.maxMp = own.maxMp;
    // Must come after the maxima are restored: health of 5000 from the prologue is cut to 800 if
    // that is the hero's own maximum, while a lower value is kept.
    data.hp = std::min(data.hp, data.maxHp);
    data.mp = std::min(data.mp, data.maxMp);
    data.speed = own.speed;
    g_iFromSingleMap = 0;
}

void greetServer() {
    KXSenderHandler::notifyCurrentRes(UserData::getCurLocalRes());
    Request built(kWorldBuiltRequest);
    KXSenderHandler::sendMessage(&built);
    KXSenderHandler::isTaskFinished();
}

void chooseDungeonVoice() {
    store().dungeonVoicePending = worldTools::isDungeonMap();
    if (store().dungeonVoicePending) store().dungeonVoiceChoice = static_cast<u32>(getRandomInt(0, 2));
}

void enterBattlefield() {
    const u32 kind = store().mapSubKind;
    if (kind != map_sub_kind::kBigWorld && kind != map_sub_kind::kArena) return;
    // The stored mark changes from 0 to 1 here, so the help opens by itself only on the first
    // visit.
    if (kind == map_sub_kind::kBigWorld && store().getMoBaInfo("bigworld") == "0") {
        openPanel("BigWorldAndMoBaHelpUI", {0});
        store().setMoBaInfo("bigworld", "1");
    }
    const char* const teams = kind == map_sub_kind::kBigWorld ? "BIGTEAM" : "MOBATEAM";
    // The hero leaves his team on entering unless the configuration entry for this kind of map
    // says something other than false.
    if (KXUtilExt::getInstance()->getStringByConfig("willback", teams, "use", "false") == "false")
        KXSenderHandler::quitTeam();
}

}  // namespace

GameWorld* GameWorld::node() {
    // The autorelease pool owns the new world at first, so the caller must add it to a parent or
    // retain it to keep it.
    GameWorld* const world = engine::autoreleased(new GameWorld);
    world->init();
    return world;
}

GameWorld::GameWorld() : roster_(std::make_unique<UnitRoster>()) { KXUIEditDecode::ms_pTouchListener = this; }

// Units are forgotten first, while the parts and the roster still exist. The parts then go one by
// one, newest first, so that a part may still use the older ones it was built upon.
GameWorld::~GameWorld() {
    forgetAllUnits();
    setHandle(0);
    YQEventManager::getEventManager()->leaveWorld(this);
    // A newer world may already have registered itself in its constructor, and its entry must not
    // be cleared.
    if (KXUIEditDecode::ms_pTouchListener == this) KXUIEditDecode::ms_pTouchListener = nullptr;
    while (!ownedParts_.empty()) {
        // The local pointer keeps the part alive until the end of this pass. By then it is out of
        // both lists, so its destructor can't reach a half-destroyed self through parts_.
        const std::shared_ptr<void> newest = std::move(ownedParts_.back());
        ownedParts_.pop_back();
        std::replace(parts_.begin(), parts_.end(), newest.get(), static_cast<void*>(nullptr));
    }
}

std::size_t GameWorld::nextPartNumber() {
    // The counter is shared by all worlds, so a number means the same slot in each of them.
    static std::size_t count = 0;
    return count++;
}

void* GameWorld::keepPart(std::size_t number, std::shared_ptr<void> made) {
    // Numbers may arrive out of order: storing number 5 in a list of three grows it to six, with
    // empty slots between. ownedParts_ keeps the order of creation, which the destructor relies
    // on.
    if (number >= parts_.size()) parts_.resize(number + 1);
    return parts_[number] = ownedParts_.emplace_back(std::move(made)).get();
}

bool GameWorld::init() {
    PublicConst::getInstance()->setBattleTime(kBattleStanceSeconds);
    store().beginMap();
    YQEventManager::getEventManager()->enterWorld(this);
    ThirdSdkMgr::setSdkaction(this);

    // The order matters: the map comes first because the camera is built on it, and the prologue's
    // figures are replaced in the store before the user is added.
    loadMap();
    takeBackFromPrologue();
    addUser();
    TouchMapLayer* const ground = TouchMapLayer::initMapTouchUnit();
    ground->setTouchListner(this);
    addSp(ground, /*listed=*/false, kTouchUnitLayer);

    // Scheduled only after the map, the camera and the user are set up, since update uses them
    // without a check.
    scheduleUpdate();
    schedule(&GameWorld::sortAllsprite, 0.5f);
    schedule(&GameWorld::doBuyHPTick, 20);
    schedule(&GameWorld::updateLeftTime, 1);
    setKeypadEnabled(true);

    errands::resume(*this);
    greetServer();
    if (worldTools::isDungeonMap()) YQEventManager::getEventManager()->initScene(this);
    part<WorldGates>().initTeleport();
    // Reads user_ and may set the map's scale, so it has to follow loadMap and addUser.
    resumeJourney();
    if (PublicConst::getInstance()->getCocode() == kChannelWithAccountInfo) ThirdSdkMgr::getorsettencentinfo(1);
    worldHooks::clearWizardConfig();
    chooseDungeonVoice();
    return true;
}

void GameWorld::loadMap() {
    map_ = GameMap::node();
    addChild(map_);
    map_->loading(store().mapResId, store().mapId, store().mapVariant);
    camera_ = std::make_unique<CameraFocusData>(map_);
}

void GameWorld::resumeJourney() {
    user_->flyPointLock = checkFlyPoint();
    if (user_->flyPointLock) user_->flyPointArmed = false;
    // Single mode finishes the map change here. Other maps outside dungeons start at a scale of
    // 0.45, and a dungeon gets neither treatment.
    if (store().isInSingleMode())
        MainController::getInstance()->finishChange();
    else if (!worldTools::isDungeonMap())
        initMapScale(kOpeningScale);
    upDataFollowLeader(store().getIsFollowLeader());
}

void GameWorld::onEnter() {
    Layer::onEnter();
    // Without a user the rest is skipped, as each step below concerns him or assumes that the
    // world is complete.
    if (!user_) return;
    user_->setShowName(true);
    KXSenderHandler::getPlayerEqu();
    updateParticleEffectTargetNode();
    worldHooks::initMoba(*this);
    enterBattlefield();
}

void GameWorld::onExit() {
    part<WaitingPanels>().clear();
    worldHooks::endSlowPause(*this);
    YQEventManager::getEventManager()->leaveWorld(this);
    // The destructor and changeMap do this as well, so forgetting units has to work when none are
    // left. The same goes for leaving the event manager, which the destructor repeats.
    forgetAllUnits();
    Layer::onExit();
    part<Appearances>().removeAllInfo();
}

void GameWorld::update(float dt) {
    // Refreshed before anything moves, so that the whole frame works with one scale.
    scaleValue = map_->getMapScale();
    move(dt);
    // Follows the movement, so the camera aims at where its unit stands now and not at the place
    // of the last frame.
    doCameraFollow(dt);
    worldHooks::doSlowPause(*this, dt);
    user_->updateSelf(dt);
    GameSoundSystem* const sound = GameSoundSystem::getInstance();
    // Set after the hero's own update, so sounds are placed relative to his newest position.
    sound->setListenerPosition(user_->getPositionX(), user_->getPositionY());
    sound->updatePosition();
    part<WaitingPanels>().update(dt);
    errands::update(*this);
    part<MemoryWatch>().update(dt);
    worldHooks::updatePlotLogic(*this, dt);
    YQEventManager::getEventManager()->doLogic(dt);
    // When countHold returns false the frame ends here, and the steps below are left out. Anything
    // that has to run in every frame belongs above this line.
    if (!part<WorldTouches>().countHold(dt, user_->getAim())) return;
    worldHooks::updateDeadAnimtion(*this, dt);
    part<WaitingPanels>().checkActivityNotice();
    part<WorldGates>().revealLeaveGate();
    if (eventFlag != 0) hudTracker::showTipAnimation(false);
}

void GameWorld::doBuyHPTick(float) { worldHooks::doBuyHPTick(*this); }

bool GameWorld::processMess(NetDataPackage* package) {
    // In single mode packages are not dispatched, and the caller is told that this one was not
    // handled.
    return !store().getIsSingleMode() && WorldMessages::dispatch(*this, *package);
}

void GameWorld::changeMap() {
    // The first change has no hero to save and asks for the initial data instead. Later changes
    // save him, which must happen before forgetAllUnits below.
    if (hasGameData)
        store().saveUserData(user_);
    else
        worldHooks::getGameInitData();
    hasGameData = true;
    errands::leaveMap(*this);
    forgetAllUnits();
}

void GameWorld::backToLogin() {
    // The connection is closed before the reset, so the game is not torn down while it is still
    // open.
    MainController::closeConnect();
    MainController::getInstance()->resetGame();
}

void GameWorld::keyBackClicked() {
    // Automatic action is switched off even if there is no scene to take the key.
    GameScene::setAutoECState(0);
    if (GameScene* const scene = GameScene::getInstance()) scene->doBackKey();
}
