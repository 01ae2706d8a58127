// How the hero walks a route: after a unit, or by himself to a place.
#include <cmath>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/login_data.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/asked_about.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/popup_actions.h"
#include "Classes/world/route_requests.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "kxtek/base/string_format.h"
#include "kxtek/graphics/util_tool.h"

namespace {

bool isStep(const ActPack& act) {
    return act.kind == ActPack::kWalk || act.kind == ActPack::kArrive || act.kind == ActPack::kWalkStraight;
}

bool isOtherLine(u32 line) { return line != 0 && line != store().lineId; }

bool isRouteAwaited() { return running::world() && running::world()->part<RouteRequests>().isAwaited(); }

}  // namespace

// ---- Steps ----

/// The route may be gone when this returns.
void User::commandListProcess(FollowTarget& route) {
    targetPoint = kNoTarget;
    if (route.steps.empty()) return atEndOfSteps();
    while (!route.steps.empty()) {
        const ActPack step = route.steps.front();
        if (isStep(step) && step.point != getPosition()) {
            if (moveData.moving && !inFlight && route.getsNowhere(getPosition(), moveData.speed)) {
                halt();
                return follow_ ? route.removeAllRoots() : planAnew();
            }
            targetPoint = step.point;
            return setMoveData(step.direction, /*moving=*/true, fixDegree(getPosition(), step.point));
        }
        route.steps.pop_front();
        if (step.kind == ActPack::kAttack) return;
        if (isStep(step) && route.steps.empty()) return finishRoute();
    }
}

void User::planAnew() {
    GameWorld* const game = running::world();
    if (!game || !autoRun_ || autoRun_->steps.empty()) return;
    const auto isNear = [](const KXPoint& from, const KXPoint& to) {
        return UtilTool::caculateDistanceWithPoint(to - from) < 1.5f * kTileSize;
    };
    const KXPoint end = autoRun_->steps.back().point;
    const bool again = isNear(std::exchange(autoRun_->plannedAnewAt, getPosition()), getPosition());
    const std::unique_ptr<FollowTarget> way = again ? nullptr : game->caculateAutoRun(getPosition(), end);
    if (!way || !isNear(way->steps.back().point, end)) return cancelAutoRun();
    autoRun_->steps = std::move(way->steps);
}

void User::atEndOfSteps() {
    if (mapChange_ == MapChange::Awaited || isRouteAwaited()) return;
    if (autoRun_ && !autoRun_->exitsTried && checkMapChange(/*force=*/true)) {
        if (autoRun_) autoRun_->exitsTried = true;
        return;
    }
    cancelAutoRun();
}

/// Who hears of the arrival may send him on at once: that run is left alone.
void User::finishRoute() {
    halt();
    if (autoRun_ && autoRun_->isSuperseded) return;
    autoRun_ = nullptr;
    autoRunMapId = 0;
    autoMoveEnd();
    if (autoRun_ || autoRunMapId != 0) return;
    showAutoRunEffect(false);
    openWhatHeCameFor();
}

void User::autoMoveEnd() {
    GameWorld* const game = running::world();
    if (game) game->IsAutoMove(false);
    const bool onOtherLine = isOtherLine(autoRunLine);
    if (AutoRunListener* const listener = std::exchange(autoRunListener_, nullptr)) {
        if (listener->autoRunFinishCallback(autoRunListenerData_)) {
            autoRunTag = 0;
        } else if (!autoRunListener_) {
            autoRunListener_ = listener;
        }
    }
    if (AutoFight* const fight = surroundings::autoFight()) fight->setOrigin();
    if (game && !onOtherLine) enterGate();
}

void User::enterGate() {
    GameWorld& game = *running::world();
    Teleport* const gate = game.checkUndercityTeleport();
    if (!gate) return;
    if (!store().getIsFollowLeader()) return worldHooks::openUnderCityChoice(gate);
    const u32 leader = team::getTeamLeaderRoleId();
    if (leader == 0 || game.getPlayerFromRoleId(leader) || !canOpenUnderCityUI(gate) || isEnterCountDownOpen()) return;
    if (!isEnterCountDownNeeded()) return KXSenderHandler::enterDungeon(gate->dungeonId, gate->gateId, 0);
    openPanel("EnterUnderCityCountDown", {0, gate->dungeonId, gate->gateId});
}

void User::openWhatHeCameFor() {
    if (isOtherLine(autoRunLine))
        return worldTools::askToChangeLine(*this, std::exchange(autoRunLine, 0), std::exchange(autoRunTargetName, {}));
    if (const u32 stallOwner = std::exchange(autoRunNpcFunction, 0)) stallBoard::askForStall(stallOwner);
}

void User::itemAction(UIComponent* dialog, ActionEvent* event) {
    if (!event || !event->action || event->action->toString() != "changeLine") return;
    if (const WantedLine* const wanted = askedAbout<WantedLine>(dialog))
        KXSenderHandler::selectPelkLine(static_cast<s32>(wanted->line));
}

// ---- Running by himself ----

/// He is told why not.
bool User::mayWalk() const {
    const HeroBusyState busy = store().heroBusyState();
    if (busy != kHeroIsFree)
        warn(busy == kHeroMeditates ? kNoWalkInMeditation : kNoWalkWithStall);
    else if (isRestricted(kStunned))
        warn(kHeroIsStunned);
    else
        return true;
    return false;
}

void User::setAutoRun(std::unique_ptr<FollowTarget> route, bool show) {
    if (!mayWalk()) return;
    cancelFollow();
    if (autoRun_ && !route) halt();
    autoRun_ = std::move(route);
    if (!show) {
        forgetErrand();
        forgetAutoRunTarget();
    }
    if (autoRun_) showAutoRunEffect(show);
}

void User::cancelAutoRun() {
    forgetErrand();
    forgetAutoRunTarget();
    store().autoRunTargetMap = 0;
    if (std::exchange(autoRun_, nullptr)) halt();
    showAutoRunEffect(false);
    autoRunTileX = 0;
    autoRunTileY = 0;
}

void User::forgetAutoRunTarget() {
    autoRunMapId = 0;
    autoRunLine = 0;
    autoRunNpcFunction = 0;
    autoRunTargetName.clear();
    if (GameWorld* const game = running::world()) game->part<RouteRequests>().callOff();
}

void User::setAutoRunTarget(u16 map, u16 tileX, u16 tileY, u32 line, const std::string& name, u32 npcFunction) {
    autoRunMapId = map;
    autoRunTileX = tileX;
    autoRunTileY = tileY;
    autoRunLine = line;
    autoRunTargetName = name;
    autoRunNpcFunction = npcFunction;
    UserData& player = store();
    player.flyActionActive = false;
    if (map == 0) return;
    player.autoRunTargetMap = map;
    if (mapChange_ == MapChange::Refused) forgetMapChange();  // the exit that he still stands at is asked anew
}

void User::forgetErrand() {
    autoRunTag = 0;
    setAutoRunTargetLiser(nullptr, nullptr);
    store().autoRunDoneAction = kNothingOnArrival;
    store().autoRunToDungeon = false;
    isBigWorldAutoRun = false;
    isCengjinAutoRun = false;
    if (showsAutoRunSign()) store().autoRunDungeonId = 0;  // once he is there, the world map looks for it
}

void User::setAutoRunTargetLiser(AutoRunListener* listener, void* data) {
    autoRunListener_ = listener;
    autoRunListenerData_ = data;
}

// ---- Chasing ----

void User::setFollow(std::unique_ptr<FollowTarget> route) {
    cancelAutoRun();
    cancelFollow();
    follow_ = std::move(route);
    if (follow_) followSet = true;
}

void User::cancelFollow() {
    if (!std::exchange(follow_, nullptr)) return;
    halt();
    cancelSkill();
}

void User::doFollowTarget() {
    const Unit* const target = follow_->getTarget();
    if (getDead() || (target && (!target->getParent() || target->getDead()))) return cancelFollow();
    if (isSkilling()) return;
    if (!follow_->doFollowTarget(*this)) return approachTarget();
    halt();
    follow_->removeAllRoots();
    if (!follow_->skillId) return interactWithAim();
    if (castOnArrival()) return;
    // What he has just begun to charge or to channel goes on without the chase.
    if (isSkilling()) follow_ = nullptr;
    cancelFollow();
}

void User::approachTarget() {
    if (!mayWalk()) {
        if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();  // or it would send him again
        return cancelFollow();
    }
    const KXPoint& from = getPosition();
    const KXPoint& to = follow_->getTarget()->getPosition();
    if (surroundings::isLineFree(from, to)) {
        follow_->removeAllRoots();
        follow_->steps.push_back({.kind = ActPack::kWalk,
                                  .point = to,
                                  .direction = static_cast<s16>(getMoveDirection(from.x, from.y, to.x, to.y)),
                                  .degree = static_cast<int>(fixDegree(from, to))});
    } else {
        follow_->isNeedAStar({std::trunc(from.x), std::trunc(from.y)});
    }
    commandListProcess(*follow_);
}

void User::interactWithAim() {
    Unit* const aim = getAim();
    if (!aim || !world()) return;
    const auto* const material = dynamic_cast<const InteractMetiral*>(aim);
    const u8 type = EntityId::getType(aim->getUnitId());
    if (material ? material->canGet() : type == EntityId::kNpc || type == EntityId::kPlayer)
        world()->doInteract(this, aim);
}

/// Whether the chase goes on.
bool User::castOnArrival() {
    const engine::Ref<SkillFast> skill = findSkillFast(*follow_->skillId);
    if (!skill || getWeaponType() == 0 || !getAim() || getAim()->getDead()) return false;
    changeDirToAim();
    switch (doSkillFast(skill.get())) {
        case kMustStand:
            return true;
        case kRefused:
            return isOnSlot(*skill, kPlainAttackSlot);
        case kIsProtected:
            return false;
        case kCast:
            break;
    }
    if (follow_) follow_->replanTimer = 0;
    return isSkilling() && isOnSlot(*skill, kComboSlot);
}
