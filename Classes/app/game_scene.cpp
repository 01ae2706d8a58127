/*
 * Runs a game map from entry to exit. onEnter builds the world, the UI layer and the touches in
 * createNode; the ticks, the server pings and the player's automatic doings start only when the
 * transition has finished, and onExit stops or drops what belongs to this map. Packets pass
 * through processPacket, which counts new units in arrivals_; once hasEnoughPackets is true, the
 * rest waits for goOnReading in the next frame. Other methods open panels, place countdowns and
 * warnings, and hand guide and touch requests on to touches_.
 */
#include "Classes/app/game_scene.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/game/achievement_notices.h"
#include "Classes/app/game/reconnection.h"
#include "Classes/app/game/scene_dialogs.h"
#include "Classes/app/game/scene_touches.h"
#include "Classes/app/game_menu.h"
#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/chat/chat_data.h"
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/chat/voice/voice_chat_sdk_mgr.h"
#include "Classes/combat/attact_warning.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/combat/gather_ai.h"
#include "Classes/download/download_control_node.h"
#include "Classes/hud/main_menu_ui.h"
#include "Classes/hud/notices/game_mess_countdown.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/prologue/single_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/actors/npc.h"
#include "Classes/world/big_world_shop_time.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_texts.h"
#include "engine/base/log.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/late_pictures.h"

namespace {

const SceneOfState kGame(GAMESTATE_GAME, &GameScene::scene);

constexpr float kTickSeconds = 0.3f;
constexpr int kSecondsBetweenPings = 4;
constexpr float kHintAfterSeconds = 60;
constexpr u16 kShareIsOpen = 0x4A0E;

// So many units come into view in a frame. One whose figure must be read first is the last of its frame.
constexpr int kArrivalsAFrame = 8;

constexpr TextId kMerchantComesAt{6, 3005};

SceneTouches::Level levelOf(bool second) { return second ? SceneTouches::kSecond : SceneTouches::kFirst; }

void visitMerchant(GameWorld& world) {
    const BigWorldShopTime& shop = world.part<BigWorldShopTime>();
    if (shop.state == BigWorldShopTime::kGone) return warn(kMerchantHasLeft);
    if (shop.state == BigWorldShopTime::kComing) return warn(kMerchantComesAt(shop.arrivalText));
    openPanel("BigWorldBlackMarket");
}

std::size_t countOfFigureFiles() { return YQResourceManager::getInstance(true)->countOfFiles(); }

/// What was spoken to others than those of this map is still sent, from the next one.
void endVoiceRecording() {
    RecordVoiceUI::cancelRecording();
    VoiceChatSdkMgr::getInstance()->deleteRecordsFor(kRegionChannel);
}

}  // namespace

// ---- Life ----

GameScene* GameScene::scene() { return instance_ = engine::autoreleased(new GameScene); }

// The parts get the scene itself, because instance_ still names the previous scene, or none, until
// this constructor has returned.
GameScene::GameScene()
    : touches_(std::make_unique<SceneTouches>(*this)),
      reconnection_(std::make_unique<Reconnection>(*this)),
      exitDialog_(std::make_unique<ExitDialog>(*this)),
      achievements_(std::make_unique<AchievementNotices>(*this)) {}

GameScene::~GameScene() {
    engine::logInfo("release GameScene");
    // The next scene may have been made before this one dies, and its pointer must stay.
    if (instance_ == this) instance_ = nullptr;
    endVoiceRecording();
}

void GameScene::onEnter() {
    createNode();
    setLatePictures(true);
    Scene::onEnter();
    if (DownloadControlNode::hasDownload()) doBackDownload();
}

void GameScene::createNode() {
    put(KXTopMessage::node(), kTopMessageLayer);
    gameWorld_ = GameWorld::initGameWorld();
    put(gameWorld_.get(), kWorldLayer);
    // The HUD's panels reach the panel manager while they are built.
    gameMenu_ = engine::Ref<GameMenu>::adopt(new GameMenu);
    gameMenu_->init();
    put(gameMenu_.get(), kUiLayer);
    // Only now, as it adds a layer to gameMenu_ without a test for null.
    touches_->enter();
    if (store().isInSingleMode()) prologue_ = SingleController::node();
    put(prologue_, kPrologueLayer);
    gameWorld_->initWorld();
    gameWorld_->addCompare();
    if (YQPopUpShow::getInstance()) getPopUpNode();  // who asked on the last map still does
}

void GameScene::onEnterTransitionDidFinish() {
    Scene::onEnterTransitionDidFinish();
    schedule(&GameScene::goOnReading);
    schedule(&GameScene::tick, kTickSeconds);
    schedule(&GameScene::pingServer, 1);
    scheduleOnce(&GameScene::showRechargedialog, 1);
    // On other maps the world says when the change has finished: after its camera has come close.
    if (store().mapKind == map_kind::kDungeon) MainController::getInstance()->finishChange();
    resumePlayer();
    static_cast<void>(RecordVoiceUI::getInstance(/*create=*/true));
}

/// What the player was about on the last map goes on.
void GameScene::resumePlayer() {
    UserData& player = store();
    if (DefendSelfAI* const defence = player.getProtectionAI()) defence->start();
    if (AutoFight* const fight = player.getAutoFightkAI()) {
        // Takes back the stop that onExit made for the same reason.
        fight->start(AutoFight::kSceneLeft);
        fight->start(AutoFight::kMapChange);
    }
    // The exchange clears the flag, so the request goes out on one map and not again on the next.
    if (std::exchange(player.startAutoFightFlag, false)) KXSenderHandler::startAutoFight();
    tellOfShares();
    if (prologue_) prologue_->start();
    const bool inGuildBattle = player.mapKind == map_kind::kGuildBattle;
    // Read before the next line overwrites it: legionBattleMap still tells of the last map. After
    // a guild battle it is true and inGuildBattle false, so the request is sent; on the map after
    // that it is false, and nothing is sent.
    const bool leftGuildBattle = player.legionBattleMap && !inGuildBattle;
    player.legionBattleMap = inGuildBattle;
    if (leftGuildBattle) KXSenderHandler::reqLegionBattleInfo();
}

void GameScene::onExit() {
    setLatePictures(false);
    VoiceChatSdkMgr::getInstance()->stopPlay();
    gatherAI_.reset();
    ChatData::getInstance()->cleanMapVoice();
    clearAllFunction();
    touches_->exit();
    YQPopUpShow::leaveScene();
    // From here on showNpcMenu and tellWaitingScript find no world and do nothing.
    gameWorld_ = nullptr;
    Scene::onExit();

    UserData* const player = MainController::userData;
    if (!player) return;
    if (DefendSelfAI* const defence = player->getProtectionAI()) defence->stop();
    if (AutoFight* const fight = player->getAutoFightkAI()) fight->stop(AutoFight::kSceneLeft);
    // Last, because the defence and the fight above are reached through the player's data.
    if (std::exchange(MainController::clearFlag, false)) MainController::ClearAllData();
}

void GameScene::visit() {
    YQResourceManager& resources = *YQResourceManager::getInstance();
    resources.beginRender();
    Scene::visit();
    resources.endRender();
}

// ---- The ticks ----

void GameScene::tick(float dt) {
    checkFunction(dt);
    processAllData();
    // Back to 0 with a press that reaches the game. At 0.3 seconds a tick, the 60 that
    // tastTipOverTime asks for take about 200 ticks.
    touches_->idleSeconds += dt;
    checkBackDownload();
    runHelpers(dt);
    reconnection_->tick();
    achievements_->tick();
}

/// What the last frame has left.
void GameScene::goOnReading(float) {
    // The count starts anew each frame. Fewer than 8 mean that the last frame didn't reach its
    // limit, so nothing is read here.
    if (std::exchange(arrivals_, 0) >= kArrivalsAFrame) processAllSocketData();
}

bool GameScene::hasEnoughPackets() const { return arrivals_ >= kArrivalsAFrame; }

void GameScene::pingServer(float) {
    // With one call a second, this pings at the 4th, the 8th, the 12th and so on.
    if (++pingTicks_ % kSecondsBetweenPings == 0) KXSenderHandler::pingServer();
}

void GameScene::processPacket(NetDataPackage* packet) {
    // Counted before the packet is handled, to see afterwards whether handling it has added a
    // file.
    const std::size_t files = countOfFigureFiles();
    if (packet->getType() == kShareIsOpen) {
        showShareLollipopUI();
    } else if (!reconnection_->processPacket(packet)) {
        // Reconnection has the first say on all packets but the one about the share; the world
        // gets only what it leaves.
        gameWorld_->processMess(packet);
    }
    // Cleared only after the handling, so that whatever handles the first packet can still see
    // that it is the first.
    gameWorld_->firstPacket = false;
    // A unit whose figure was at hand counts 1, one that needed a new file counts 8. After two of
    // the first kind, one of the second makes 10, and the frame is full.
    if (packet->getType() == kSpriteAppears) arrivals_ += countOfFigureFiles() > files ? kArrivalsAFrame : 1;
}

// ---- What goes on by itself ----

void GameScene::runHelpers(float dt) {
    UserData& player = store();
    if (DefendSelfAI* const defence = player.getProtectionAI()) defence->update(dt);
    // Held: what it does may stop the gathering.
    if (const std::shared_ptr<GatherAI> gathering = gatherAI_; gathering && !gathering->doGather(gameWorld_.get()))
        return stopAutoGather();
    // Skipped in the tick in which the gathering ends; the fight goes on with the next one.
    if (AutoFight* const fight = player.getAutoFightkAI()) fight->update(dt);
}

void GameScene::startAutoGather() {
    if (!gatherAI_) gatherAI_ = std::make_shared<GatherAI>();
    if (AutoFight* const fight = store().getAutoFightkAI()) fight->setFast(nullptr);
}

void GameScene::stopAutoGather() {
    // gatherAI_ is emptied before stopGather runs, so a call back into stopAutoGather finds
    // nothing to stop twice.
    if (const std::shared_ptr<GatherAI> gathering = std::exchange(gatherAI_, nullptr))
        gathering->stopGather(gameWorld_.get());
}

void GameScene::doBackDownload() {
    if (download_) return;
    download_ = DownloadControlNode::create();
    put(download_.get(), kDownloadBoxLayer);
}

void GameScene::checkBackDownload() {
    if (!download_) return;
    // Three outcomes: still under way, and the box stays; given up, and it only goes away;
    // finished, and the server is told and the player's equipment shown anew as well.
    const bool finished = download_->endFinishedDownload();
    if (!finished && !download_->isGivenUp()) return;
    download_->removeFromParent();
    download_ = nullptr;
    if (!finished) return;
    KXSenderHandler::reqCompletedDownload();
    gameWorld_->resetPlayerEquipShow();
}

// ---- Panels and notices ----

void GameScene::showNpcMenu(Npc* npc) {
    if (!npc || !gameWorld_) return;
    const u32 use = npc->getUse();
    if (NpcInterController::isFashionShop(use)) {
        openPanel("NPCFashionShopping");
    } else if (NpcInterController::getIsBigWorldBussinessman(use)) {
        visitMerchant(*gameWorld_);
    } else if (NpcInterController::isRankNpc(use)) {
        openPanel("RankManager");
    } else {
        gameMenu_->getMenuManage()->closeInTheWay();
        openPanel("NpcInterController", {npc->getUnitId()});
    }
}

void GameScene::showChatRoom() {
    openPanel(GameSetData::getInstance()->isTouchWheel() ? "ChatRoomUI" : "KXWidgetChatRoomUI");
}

void GameScene::showGameMenu() {
    if (!gameMenu_ || store().isInSingleMode()) return;
    if (MainMenuUI* const menu = MainMenuUI::getInstance()) return menu->closeMenu();
    gameMenu_->getMenuManage()->setMenuController(MainMenuUI::node(), /*closeCurrent=*/false, /*toFront=*/true);
}

GameMessCountdown* GameScene::createGameMessCountdown() {
    constexpr float kBelowMiddle = 95;  // clear of the chat strip and of a boss's shout
    constexpr float kTwoLines = 64;
    const engine::Size window = engine::Director::get().getWinSize();
    // In a window 640 high this is 320 - 95 = 225. If a countdown stands there, the next goes to
    // 289, then 353; a place that has become free is taken again, the lowest first.
    engine::Point place{std::trunc(window.width / 2), std::trunc(window.height / 2) - kBelowMiddle};
    const auto isThere = [&place](const engine::Ref<Node>& child) {
        return dynamic_cast<const GameMessCountdown*>(child.get()) && child->getPosition() == place;
    };
    while (std::ranges::any_of(getChildren(), isThere)) place.y += kTwoLines;
    GameMessCountdown* const countdown = GameMessCountdown::node();
    countdown->setAnchorPoint({0.5f, 1});
    countdown->setPosition(place);
    put(countdown, kWorldLayer);
    return countdown;
}

void GameScene::showCountdown(const std::string& format, float seconds, const std::string& title) {
    // A countdown on the same matter is started again where it is. A new one is added only after
    // the loop, since put() changes the list that is being walked.
    for (const engine::Ref<Node>& child : getChildren()) {
        auto* const countdown = dynamic_cast<GameMessCountdown*>(child.get());
        if (countdown && countdown->isAbout(format, title)) return countdown->showCountdown(format, seconds, title);
    }
    createGameMessCountdown()->showCountdown(format, seconds, title);
}

void GameScene::setAttackWarning(u64 unitId) {
    // Put into the scene only when it is made here, so it is not added twice.
    if (!AttactWarning::getInstance(/*create=*/false))
        put(AttactWarning::getInstance(/*create=*/true), kAttackWarningLayer);
    if (AttactWarning* const warning = AttactWarning::getInstance(/*create=*/false)) warning->setWarning(unitId);
}

// ---- Touches and guides ----

void GameScene::setWaitTouch(bool wait) { touches_->waitTouch = wait; }

void GameScene::showColorMask(bool show) { touches_->showMask(SceneTouches::kFirst, show); }

void GameScene::showColorMask2(bool show) { touches_->showMask(SceneTouches::kSecond, show); }

void GameScene::setSkipButton(engine::Node* button) { touches_->skipButton = button; }

// Asking doesn't make the mask: this is null until showColorMask or showColorMask2 has been called
// for it.
ColorMask* GameScene::getColorMask(bool second) const { return touches_->mask(levelOf(second)); }

// 0 and 1 stand for the first and the second mask, -1 for none. With both shown this names the
// first, whereas getPlotLayer() and the touches go by the second.
int GameScene::getShownMask() const {
    if (touches_->isMaskShown(SceneTouches::kFirst)) return 0;
    return touches_->isMaskShown(SceneTouches::kSecond) ? 1 : -1;
}

engine::Node* GameScene::getPlotLayer(bool second) const { return touches_->plotLayer(levelOf(second)); }

// With no mask shown this is the first layer, which is null before touches_->enter().
engine::Node* GameScene::getPlotLayer() const { return getPlotLayer(touches_->isMaskShown(SceneTouches::kSecond)); }

bool GameScene::tastTipOverTime() const { return touches_->idleSeconds >= kHintAfterSeconds; }
