// How the hero walks a route: after a unit, or by himself to a place.
#include <cmath>

#include "Classes/app/game_scene.h"
#include "Classes/map/tiles.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/route_requests.h"
#include "Classes/world/world_texts.h"
#include "kxtek/graphics/util_tool.h"

namespace {

bool isStep(const ActPack& act) {
    return act.kind == ActPack::kWalk || act.kind == ActPack::kArrive || act.kind == ActPack::kWalkStraight;
}

bool isRouteAwaited() { return running::world() && running::world()->part<RouteRequests>().isAwaited(); }

}  // namespace

// ---- Steps ----

/// The route may be gone when this returns.
void User::commandListProcess(FollowTarget& route) {
    if (inFlight) return halt();  // what he runs for waits until he has landed, or isn't flown
    targetPoint = kNoTarget;
    if (route.steps.empty()) return atEndOfSteps();
    // Steps whose point he already stands on are used up within one call: on the first of three
    // points he drops that step and sets out for the second at once. The comparison is exact, so
    // being near a point doesn't end its step.
    while (!route.steps.empty()) {
        const ActPack step = route.steps.front();
        if (isStep(step) && step.point != getPosition()) {
            // A chase just drops its steps, for approachTarget fills them again; a run has to look
            // for a new way. planAnew may destroy the route, so nothing may touch it afterwards.
            if (moveData.moving && route.getsNowhere(getPosition(), moveData.speed)) {
                halt();
                return follow_ ? route.removeAllRoots() : planAnew();
            }
            targetPoint = step.point;
            return setMoveData(step.direction, /*moving=*/true, fixDegree(getPosition(), step.point));
        }
        route.steps.pop_front();
        if (step.kind == ActPack::kAttack) return;
        // He has arrived if the last entry was a step. A list that ends with another kind runs
        // empty, and the next call goes to atEndOfSteps.
        if (isStep(step) && route.steps.empty()) return finishRoute();
    }
}

void User::planAnew() {
    GameWorld* const game = running::world();
    if (inFlight || !game || !autoRun_ || autoRun_->steps.empty()) return;
    const auto isNear = [](const KXPoint& from, const KXPoint& to) {
        return UtilTool::caculateDistanceWithPoint(to - from) < 1.5f * kTileSize;
    };
    const KXPoint end = autoRun_->steps.back().point;
    // The exchange notes this place and hands back that of the previous attempt. If they lie less
    // than one and a half tiles apart, the last new way hasn't helped, and no other is looked for.
    const bool again = isNear(std::exchange(autoRun_->plannedAnewAt, getPosition()), getPosition());
    const std::unique_ptr<FollowTarget> way = again ? nullptr : game->caculateAutoRun(getPosition(), end);
    if (!way || !isNear(way->steps.back().point, end)) return cancelAutoRun();
    // Just the steps are exchanged: the run keeps plannedAnewAt, which the next attempt compares
    // with.
    autoRun_->steps = std::move(way->steps);
}

/// An exit holds him, or the way to another place is still to come; if neither does, nothing else will.
void User::atEndOfSteps() {
    if (mapChange_ != MapChange::Awaited && !isRouteAwaited()) cancelAutoRun();
}

void User::finishRoute() {
    halt();
    GameWorld* const game = running::world();
    // A chase comes here too with its last step; autoRun_ is null then, and the arrival is
    // reported. A superseded run stops without a report.
    if (game && !(autoRun_ && autoRun_->isSuperseded)) errands::arrived(*game);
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
    const bool mayGo = mayWalk();
    GameWorld* const game = running::world();
    // The errand stays if he may go and `show` is set, even with a null route. A refusal or a mere
    // walk drops it before the route changes.
    if (game && !(mayGo && show)) errands::forget(*game);
    if (!mayGo) return;
    cancelFollow();
    if (!route) return endRoute();
    // A former run is replaced without a halt, so he walks on from one route into the next.
    autoRun_ = std::move(route);
    showAutoRunEffect(show);
}

void User::cancelAutoRun() {
    if (GameWorld* const game = running::world()) errands::end(*game);
}

void User::endRoute() {
    // Emptied before halt, which thus finds him no longer running by himself. With no run there is
    // no halt, so a hero led by the wheel walks on.
    if (std::exchange(autoRun_, nullptr)) halt();
}

// ---- Chasing ----

void User::setFollow(std::unique_ptr<FollowTarget> route) {
    cancelAutoRun();
    cancelFollow();
    follow_ = std::move(route);
    if (follow_) followSet = true;
}

void User::cancelFollow() {
    // Without a chase his cast and his gathering are left alone. With one, cancelSkill below ends
    // them too, except a gathering that locks him.
    if (!std::exchange(follow_, nullptr)) return;
    halt();
    cancelSkill();
}

void User::keepAimWhile(u64 unitId, const std::function<void()>& replaceUnit) {
    if (!getAim() || getAim()->getUnitId() != unitId) return replaceUnit();
    std::unique_ptr<FollowTarget> chase = std::move(follow_);  // or it would end with the former unit
    replaceUnit();
    Unit* const unit = running::world()->getSpFromId(unitId);
    if (unit && !unit->getDead()) {
        setAim(unit);
        if (chase) chase->setTarget(unit);
    }
    // Put back last, after setAim, so that whatever ends a chase in between finds none to end.
    follow_ = std::move(chase);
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
    // Does nothing if the line above has dropped the chase. It is dropped there by hand because
    // the cancelSkill in here would break the cast.
    cancelFollow();
}

void User::approachTarget() {
    if (!mayWalk()) {
        if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();  // or it would send him again
        return cancelFollow();
    }
    const KXPoint& from = getPosition();
    const KXPoint& to = follow_->getTarget()->getPosition();
    // On a free line a single straight step replaces the path, made anew with each call because
    // the target may have moved. Otherwise isNeedAStar gets his place in whole numbers: 103.7
    // becomes 103.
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
            // A refused plain attack, say during its cool-down, is tried again with the next call;
            // another skill gives the chase up.
            return isOnSlot(*skill, kPlainAttackSlot);
        case kIsProtected:
            return false;
        case kCast:
            break;
    }
    if (follow_) follow_->replanTimer = 0;
    // A combo keeps its chase while the skill runs. After another cast false comes back, and
    // doFollowTarget drops the chase.
    return isSkilling() && isOnSlot(*skill, kComboSlot);
}
