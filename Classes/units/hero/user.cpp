// The hero's tick, what he may do, and what the server hears of his walking.
#include "Classes/units/hero/user.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/combat/get_item_lock.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/text.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"

namespace {

constexpr float kPositionInterval = 0.5f;  // seconds between two reports of a walk
constexpr float kLandingSeconds = 0.5f;    // that he needs to get up after a flight
constexpr float kMapChangeSeconds = 10;    // that an exit holds him without an answer

// An exit reaches two tiles to the left and right and one up and down, borders included, measured
// from the tile's origin: column 10 covers 8 to 12 tile widths.
bool isAtExit(const KXPoint& place, const NEXT_MAP& next) {
    return std::any_of(next.exits.begin(), next.exits.end(), [&place](const KXPoint& tile) {
        return std::abs(place.x - tile.x * kTileSize) <= 2 * kTileSize &&
               std::abs(place.y - tile.y * kTileSize) <= kTileSize;
    });
}

/// Null where no exit is.
const NEXT_MAP* findExit(const KXPoint& place) {
    // The first neighbour that fits is taken. The result points into the store's list, so it holds
    // only as long as that stays unchanged.
    const std::vector<NEXT_MAP>& neighbours = store().nextMaps;
    const auto next = std::find_if(neighbours.begin(), neighbours.end(),
                                   [&place](const NEXT_MAP& map) { return isAtExit(place, map); });
    return next == neighbours.end() ? nullptr : &*next;
}

}  // namespace

User::User() {
    isLocalHero = true;
    getPlayerSprite()->setIsUser(true);
}

User::~User() = default;

User* User::initUser() {
    User* const hero = engine::autoreleased(new User);
    hero->init();
    return hero;
}

void User::update(float dt) {
    // Keeps him alive to the end of the tick, even if a call below lets go of the last other
    // reference.
    const engine::Ref<User> self(this);
    // One thing steers him per tick: a followed unit first, then a route, and the wheel only when
    // he has neither.
    if (follow_) {
        follow_->replanTimer = std::max(follow_->replanTimer - dt, 0.0f);
        if (YQEventManager::getEventManager()->heroLanded) doFollowTarget();
    } else if (autoRun_) {
        commandListProcess(*autoRun_);
    } else if (obeysWheel()) {
        hudWheel::repeatHeading();
    }
    userSkillCD(dt);
    countGathering(dt);
    Player::update(dt);
    sinceMoveSend_ += dt;
    if (mapChange_ == MapChange::Awaited && (mapChangeWait_ -= dt) <= 0) mapChangeRefused();
    // The time runs only once he is out of the air, and the test for more than 0 makes landed()
    // come once per flight.
    if (landing_ > 0 && !inFlight && (landing_ -= dt) <= 0 && running::world()) errands::landed(*running::world());
    updateArrows(dt);
}

void User::updateSelf(float) {
    processSendPos();
    processSendSkill();
}

void User::actProcess() {
    if (!actList.empty()) Player::actProcess();
}

void User::onExit() {
    // Those who listen may have gone before him.
    targetListener_ = nullptr;
    fastListener_ = nullptr;
    removeBufferListner();
    follow_ = nullptr;
    gatherTarget_ = yielding_ = nullptr;
    Player::onExit();
}

void User::forgetUnit(const Unit* unit) {
    if (follow_ && follow_->getTarget() == unit) cancelFollow();
    if (yielding_.get() == unit) yielding_ = nullptr;
    if (gatherTarget_.get() == unit) breakGathering();
}

// Multiplied in 64 bits, since 50,000,000 times 100 doesn't fit into 32. Without a maximum the
// result is 0.
u8 User::getPowerProportion() const { return static_cast<u8>(maxPower_ ? u64{power_} * 100 / maxPower_ : 0); }

void User::spriteActionEventCall(int event) {
    constexpr int kShakeOfSecondBlow = 8;
    Player::spriteActionEventCall(event);
    GameWorld* const game = running::world();
    if (!game) return;
    if (event == kSecondHit) game->getCameraFocus()->setEarthQuick(true, kShakeOfSecondBlow);
    if (event == kFootstep) game->setRunEffect(static_cast<int>(getPositionX()), static_cast<int>(getPositionY()));
}

// ---- What he may do ----

void User::setARL(u32 stateFlags) {
    // Read before the flags are replaced: he is stopped when the server ceases to hear of his
    // moves and also when it hears of them again.
    const bool wasUnheard = isRestricted(kUnheard);
    stateFlags_ = stateFlags;
    const bool stops = isRestricted(kNoMoves) || isRestricted(kStunned);
    if (!stops && !wasUnheard && !isRestricted(kUnheard)) return;
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
    halt();
    cancelFollow();
    // Being unheard alone leaves him his route.
    if (stops) cancelAutoRun();
    if (isRestricted(kStunned)) cancelSkill();
}

bool User::obeysWheel() const {
    const bool isGathering = gather.left > 0 || (gatherTarget_ && yieldWait_ > 0);
    const bool isBusy = isSkilling() || isFireAction() || isGathering || GetItemLock::isHeld();
    return canMove() && canControl() && !isRestricted(kUnheard) && !isBusy;
}

void User::hold(Reason reason) {
    // Reasons are bits, so one can be added without losing another. A route is kept, and he isn't
    // halted while he has one.
    holds_ |= reason;
    cancelFollow();
    if (!autoRun_) halt();
}

bool User::canControl() const { return !isRestricted(kStunned) && !inFlight && !getUnControl(); }

bool User::canMove() const { return !isRestricted(kNoMoves); }

GameResult User::checkCanSkill() const { return {!isRestricted(kSilenced) && !isRestricted(kStunned), {}}; }

GameResult User::checkCanItem() const {
    constexpr TextId kNoItemsNow{6, 198};
    if (isRestricted(kNoItems)) return {false, kNoItemsNow.str()};
    return {true, {}};
}

// Keeps his facing, and also his route and whom he follows; stopUserAction() ends those too.
void User::halt() {
    targetPoint = kNoTarget;
    setMoveData(getDirection(), /*moving=*/false, 0);
}

void User::stopUserAction() {
    halt();
    cancelFollow();
    cancelAutoRun();
}

void User::pause() {
    if (moveData.moving) halt();
    // Sends now what is still to be told, rather than at the next regular call.
    updateSelf(0);
}

State* User::getStateFromID(u32 kindId) const {
    for (const engine::Ref<State>& state : states())
        if (state->kindId == kindId) return state.get();
    return nullptr;
}

void User::stateEnded(const State& state) {
    if (store().isInSingleMode()) prologueStateEnded(state.kindId, nullptr);
}

void User::endMeditation() {
    removeChildByTag(unit_tag::kMeditationGlow);
    store().haveSitRequested = false;
    // Only who sits is put into waiting, so that another action isn't broken off.
    if (isSitting()) changeToWatting();
}

void User::toDeath(Unit* killer) {
    // Before the base class begins the death, because the change to waiting must not come after
    // it.
    endMeditation();
    cancelFollow();
    breakGathering();
    Player::toDeath(killer);
}

void User::playerDropAction(const KXPoint& from, const KXPoint& to) {
    hold(kFalls);
    Player::playerDropAction(from, to);
}

void User::callbackPlayerFlyAction() {
    // update() counts this down and then lets the errands go on.
    landing_ = kLandingSeconds;
    Player::callbackPlayerFlyAction();
}

void User::callbackPlayerDropAction() {
    release(kFalls);  // first: a script that hears of it may drop him again
    Player::callbackPlayerDropAction();
}

void User::reborn() {
    // A fall that his death cut short must not hold him in his new life.
    release(kFalls);
    Player::reborn();
}

// ---- His aim ----

void User::setAim(Unit* unit) {
    // The same unit again would be marked and announced twice. With null the listener hears
    // nothing from here; removeAim() tells it.
    if (unit == getAim()) return;
    Unit::setAim(unit);
    if (!unit) return;
    unit->setSelectedEffect(true);
    if (targetListener_) targetListener_->addTarget(unit);
}

void User::removeAim() {
    cancelFollow();
    // The mark comes off while the aim is still known.
    if (getAim()) getAim()->setSelectedEffect(false);
    Unit::removeAim();
    if (targetListener_) targetListener_->removeTarget();
}

void User::changeDirToAim() {
    if (!getAim()) return;
    const bool right = static_cast<int>(getAim()->getPositionX()) > static_cast<int>(getPositionX());
    const bool above = static_cast<int>(getAim()->getPositionY()) < static_cast<int>(getPositionY());
    // Smaller y is higher up. Facings run 0 right and up, 1 left and up, 2 left and down, 3 right
    // and down. Whole pixels are compared, and equal ones count as left and down, so an aim on his
    // own pixel gives 2.
    changeDir(above ? (right ? 0 : 1) : (right ? 3 : 2));
}

void User::updateSelectEff() {
    // Without the comparison he would call himself endlessly when he is his own aim.
    if (auto* const player = dynamic_cast<Player*>(getAim()); player && player != this) player->updateSelectEff();
    if (GameSetData::getInstance()->isPlayerInfo() && running::hero() == this) running::world()->resetPlayerInfoShow();
}

// ---- Telling the server where he is ----

void User::move(float) {
    if (moveData.speed > 0 && !isFireAction()) toMove();
    // Walks in a story are neither reported nor do they set off an exit.
    if (!moveData.moving || inPlot) return;
    preSendPos(getPosition(), getDirection(), kMoves, moveData.speed);
    if (checkMapChange(/*force=*/false)) return;
    // Takes back the stop that checkMapChange() gave for the same reason, now that no exit holds
    // him.
    if (AutoFight* const fight = surroundings::autoFight()) fight->start(AutoFight::kMapChange);
}

void User::toWait() {
    Player::toWait();
    if (!inPlot) preSendPos(getPosition(), getDirection(), kStands, moveData.speed);
}

void User::changeDir(int facing) {
    if (facing == getDirection()) return;
    Player::changeDir(facing);
    preSendPos(getPosition(), getDirection(), moveData.moving ? kMoves : kStands, moveData.speed);
}

// Only notes what is new; processSendPos() sends it.
void User::preSendPos(const KXPoint& position, int facing, MoveState state, s16 speed) {
    // A position of zero stands for none yet, so the first call compares with where he is.
    if (lastSentPosition_ == KXPoint{}) lastSentPosition_ = getPosition();
    // A place that comes too early isn't noted as sent, so a later call still finds the
    // difference. Only a sent walk restarts the interval.
    if (position != lastSentPosition_ && sinceMoveSend_ > kPositionInterval) {
        unsent_.positionChanged = true;
        lastSentPosition_ = position;
    }
    if (facing != sentDirection) {
        unsent_.directionChanged = true;
        sentDirection = static_cast<u16>(facing);
    }
    if (state != moveState_) {
        // Compared with the state last sent: if he starts and stops again between two sends, the
        // two cancel out.
        unsent_.stateChanged = state != lastSentState_;
        moveState_ = state;
    }
    sentSpeed = speed;
}

void User::processSendPos() {
    // The notes stay as they are meanwhile and go out once he is heard again.
    if (isRestricted(kUnheard)) return;
    const Unsent unsent = std::exchange(unsent_, {});
    if (unsent.directionChanged) sendMove(kTurns);
    const bool turnsOnTheMove = unsent.directionChanged && moveState_ == kMoves;  // a turn alone stops him for others
    if (!unsent.positionChanged && !unsent.stateChanged && !turnsOnTheMove) return;
    sendMove(moveState_);
    lastSentState_ = moveState_;
    if (moveState_ == kMoves) sinceMoveSend_ = 0;
}

void User::sendMove(MoveState state) const {
    // By way of int, because converting a negative float straight to an unsigned type is
    // undefined. So -1 becomes 65535.
    const auto whole = [](float value) { return static_cast<u16>(static_cast<int>(value)); };
    KXSenderHandler::userMove(static_cast<u16>(mapId), whole(getPositionX()), whole(getPositionY()),
                              static_cast<u8>(sentDirection), state, static_cast<u16>(sentSpeed),
                              static_cast<s16>(moveData.degree));
}

// ---- Exits ----

void User::enterMap(const KXPoint& place) {
    setPosition(place);
    const NEXT_MAP* const next = findExit(place);
    // Who arrives at an exit counts as being in it already; otherwise his first step would send
    // him back. If getSlicedDownloadScene() says no, he doesn't count as inside, and that step
    // asks.
    inExitZone_ = next && store().getSlicedDownloadScene(store().getResourceLv(next->mapId));
}

bool User::checkMapChange(bool force) {
    const NEXT_MAP* const next = findExit(getPosition());
    // Normally only the step into the zone asks, and who stays in it isn't asked for again.
    // `force` is for a run that ends at an exit.
    const bool wasThere = std::exchange(inExitZone_, next != nullptr);
    const bool asks = inExitZone_ && mayAskForMap() && (force || !wasThere);
    if (!inExitZone_) forgetMapChange();
    // While an answer is awaited he is stopped in each call, without a second request.
    if (!asks && mapChange_ != MapChange::Awaited) return false;

    if (asks) askForMap(next->mapId);
    hudWheel::setMoveStop(/*cancelAutoRun=*/false);
    forceWait();
    halt();
    // Only the steps go; the route itself remains for later. It may be null by now, as askForMap()
    // can end in a refusal that cancels it.
    if (autoRun_) autoRun_->removeAllRoots();
    if (follow_) follow_->removeAllRoots();
    AutoFight* const fight = surroundings::autoFight();
    // Asked again here, since a refusal has just let the fight go on.
    if (fight && mapChange_ == MapChange::Awaited) fight->stop(AutoFight::kMapChange);
    return true;
}

void User::mapChangeRefused() {
    // Also reached when the wait runs out. He may ask again after leaving the zone and coming
    // back, or when forced.
    mapChange_ = MapChange::Refused;
    cancelAutoRun();
    if (AutoFight* const fight = surroundings::autoFight()) fight->start(AutoFight::kMapChange);
}

/// Who follows his leader is sent there each second, and asked once whether to load what he lacks.
bool User::mayAskForMap() const {
    if (mapChange_ == MapChange::LacksFiles) return !store().getIsFollowLeader();
    return mapChange_ != MapChange::Awaited;
}

void User::askForMap(u16 map) {
    GameWorld* const game = running::world();
    if (game && game->isNeedSliceDownLoadRes(store().getResourceLv(map))) {
        mapChangeRefused();
        // After the call, which sets Refused: this state has to replace it, so that mayAskForMap()
        // can tell the two apart.
        mapChange_ = MapChange::LacksFiles;
        return;
    }
    mapChange_ = MapChange::Awaited;
    mapChangeWait_ = kMapChangeSeconds;
    // The server hears that he stands before it gets the request.
    sendMove(kStands);
    worldTools::waitForWay([this] {
        // The tile and facing are read when this runs, not when the request is set up.
        KXSenderHandler::changeMap(tileOfPixel(getPositionX()), tileOfPixel(getPositionY()),
                                   static_cast<s8>(getDirection()));
    });
}
