// How an animated unit works off its queue, and walks.
#include <cmath>
#include <optional>

#include "Classes/map/kx_a_star.h"
#include "Classes/map/tiles.h"
#include "Classes/units/actors/unit_sprite.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/surroundings.h"
#include "engine/run/action.h"
#include "kxtek/graphics/util_tool.h"

namespace {

// It has to be compared before facingOf is applied, because 100 & 3 is 0 and would pass for a real
// facing.
constexpr s16 kKeepsFacing = 100;            // an action's direction
constexpr std::size_t kLongestBacklog = 10;  // of actions that a unit still walks
constexpr int kFastestCatchUp = 10000;
constexpr float kDashTime = 0.3f;

// The mask keeps the two lowest bits, so the result is in 0 to 3 for any input: 5 gives 1, and -1
// gives 3.
int facingOf(const ActPack& act) { return act.direction & 3; }

bool walksAlongRow(int facing) { return facing == 1 || facing == 3; }
bool walksAlongColumn(int facing) { return facing == 0 || facing == 2; }

/// `pixel` when it lies in the tile; else so far inside the tile, by whether that comes before or after it.
float intoTile(float pixel, int tile, int insideEarlier, int insideLater) {
    const int own = tileOfPixel(pixel);
    if (tile == own) return pixel;
    return static_cast<float>(tile * kTileSize + (tile < own ? insideEarlier : insideLater));
}

}  // namespace

// ---- The queue ----

void UnitSprite::actProcess() {
    // The default pose is asked for in each idle tick; toWait itself leaves blows and flights
    // alone.
    if (actList.empty()) return toWait();
    // An arrival decides where the unit looks after this tick; so does an attack while more is left to do.
    std::optional<int> facing;
    std::optional<int> facingIfBusy;
    for (Next next = Next::AtOnce; next == Next::AtOnce && !actList.empty();) {
        // Copied, because takeUp may pop the action, overwrite it or clear the queue, while its
        // kind and direction are still needed below. The size is noted beforehand for the same
        // reason.
        const ActPack act = actList.front();
        const bool isLast = actList.size() == 1;
        next = takeUp(act);
        // The first facing found holds for the tick, but the loop goes on taking up actions. Death
        // rules out any further choice.
        if (dead_ || facing) continue;
        // With an attack and then a walk queued, the attack's facing is only noted. The walk stays
        // in the queue and turns the unit its own way, after which the noted facing is put back
        // below, so the blow points where it was aimed.
        if (act.kind == ActPack::kAttack && !isLast) {
            if (!facingIfBusy) facingIfBusy = facingOf(act);
        } else if ((act.kind == ActPack::kAttack || act.kind == ActPack::kArrive) && act.direction != kKeepsFacing) {
            facing = facingOf(act);
        }
    }
    // If the loop emptied the queue, the noted facing is dropped. Otherwise it even replaces one
    // that a later arrival has set.
    if (facingIfBusy && !actList.empty()) facing = facingIfBusy;
    if (facing) figure_->changeDir(*facing);
}

UnitSprite::Next UnitSprite::takeUp(const ActPack& act) {
    // Cleared for each action, so a target never outlives the walk that set it; steerTo sets it
    // again in every tick that needs one.
    targetPoint = kNoTarget;
    // This comes before the check for death, so a dead unit also has its skill cancelled; only the
    // pose is kept from it. The actions behind it wait for the next tick.
    if (act.kind == ActPack::kBreakOff) {
        actList.pop_front();
        if (!dead_) figure_->toWait();
        cancelSkill();
        return Next::NotYet;
    }
    // Nothing queued survives death: the unit is stopped and the whole queue is dropped, not just
    // the front action.
    if (dead_) {
        setMoveData(getDirection(), /*moving=*/false, 0);
        removeActList();
        return Next::NotYet;
    }
    // Walks are handled before the pop, because they decide for themselves when they leave the
    // queue.
    if (act.kind == ActPack::kWalk || act.kind == ActPack::kWalkStraight) return walk(act);

    actList.pop_front();
    switch (act.kind) {
        case ActPack::kStop:
        case ActPack::kArrive:
            stopAt(act);
            break;
        case ActPack::kDash:
            dash(act);
            break;
        case ActPack::kAttack:
            attack(act);
            break;
        case ActPack::kFly:
            fly(act);
            break;
        case ActPack::kPlace:
            if (world()) world()->setPosition(this, act.point);
            figure_->changeDir(facingOf(act));
            break;
        default:
            break;
    }
    return Next::AtOnce;
}

void UnitSprite::stopAt(const ActPack& act) {
    setMoveData(facingOf(act), /*moving=*/false, static_cast<float>(act.degree));
}

/// A walk stays in the queue until the unit is past it.
UnitSprite::Next UnitSprite::walk(const ActPack& act) {
    const std::size_t queued = actList.size();
    const auto degree = static_cast<float>(act.degree);
    moveData.setSpeed(act.speed);
    // With nothing behind it, the walk has no known end. The unit gets no target point and just
    // heads along the line, by a degree that brings it back onto it if it stands beside it.
    if (queued == 1) {
        setMoveData(facingOf(act), /*moving=*/true, fixMoveDegree(act.point, degree, getPosition()));
        return Next::NotYet;
    }
    // Too far behind to walk it all: the unit is put where this walk began and the next action
    // follows at once. With 13 walks queued, three are skipped this way in one tick, and the
    // remaining ten are walked.
    if (queued > kLongestBacklog) {
        actList.pop_front();
        if (world()) world()->setPosition(this, act.point);
        setMoveData(facingOf(act), /*moving=*/true, degree);
        return Next::AtOnce;
    }
    // With three or more queued it walks half as fast again, 150 for 100. The limit keeps the
    // product at 15000 or less, which fits the s16 it is cast to.
    if (queued > 2 && act.speed <= kFastestCatchUp) moveData.setSpeed(static_cast<s16>(act.speed * 3 / 2));

    // The second entry exists here, since a queue of one has returned above.
    const s8 nextKind = actList[1].kind;
    const KXPoint nextPoint = actList[1].point;
    if (nextKind == ActPack::kStop || nextKind == ActPack::kArrive || nextKind == ActPack::kAttack)
        return walkToStop(act, nextPoint);
    // The walk is done once its point is reached, or earlier if the way to the next walk's start
    // is free, which cuts the corner. Before any other kind of action it is dropped straight away.
    if (nextKind != ActPack::kWalk || getPosition() == act.point ||
        surroundings::isLineFree(getPosition(), nextPoint)) {
        actList.pop_front();
        return Next::AtOnce;
    }
    steerTo(act.point);
    return Next::NotYet;
}

UnitSprite::Next UnitSprite::walkToStop(const ActPack& act, const KXPoint& stop) {
    // Comparing for equality works because the world stops a unit exactly on its target point. The
    // stop or attack behind is then taken up in the same tick.
    if (getPosition() == stop) {
        actList.pop_front();
        return Next::AtOnce;
    }
    // Once the stop can be reached in a straight line, the front walk is rewritten to lead there.
    // Until then the unit goes to the walk's own point first, and this is tried again each tick.
    if (getPosition() == act.point || surroundings::isLineFree(getPosition(), stop)) {
        const int degree = static_cast<int>(fixDegree(getPosition(), stop));
        actList.front() = {.kind = ActPack::kWalkStraight,
                           .point = stop,
                           .direction = static_cast<s16>(getDirFromDegree(degree)),
                           .speed = act.speed,
                           .degree = degree};
    }
    steerTo(actList.front().point);
    return Next::NotYet;
}

void UnitSprite::steerTo(const KXPoint& point) {
    targetPoint = point;
    const float degree = fixDegree(getPosition(), point);
    setMoveData(getDirFromDegree(static_cast<int>(degree)), /*moving=*/true, degree);
}

void UnitSprite::attack(const ActPack& act) {
    figure_->changeDir(act.direction);
    Unit* const target = act.aimId && world() ? world()->getSpFromId(act.aimId) : nullptr;
    // Set before doSkill, which is handed the aim. When the id is 0 or finds no sprite, the former
    // aim stays and is used.
    if (target && target->isSprite()) setAim(target);
    if (act.skillId == ActPack::kPlainAttack) {
        toAttack();
    } else {
        doSkill(act.display, act.skillId, getAim());
    }
    // The attack itself has been popped already, so an empty queue means that it was the last
    // action. With more to come, the movement isn't stopped here.
    if (actList.empty()) setMoveData(getDirection(), /*moving=*/false, 0);
}

void UnitSprite::dash(const ActPack& act) {
    figure_->changeDir(facingOf(act));
    // Without a world there is no slide, and inFlight must stay false, as it is the end of the
    // slide that resets it.
    if (!world()) return;
    slideTo(act.point, kDashTime);
    if (dynamic_cast<PlayerSprite*>(figure_.get())) figure_->setAction(PlayerSprite::kDash);
    inFlight = true;
}

void UnitSprite::fly(const ActPack& act) {
    // By default canFly is false, so for such units the action is used up without any effect.
    if (!canFly()) return;
    setMoveData(act.direction, /*moving=*/false, 0);
    inFlight = true;
    playerFlyAction(getPosition(), act.point);
}

void UnitSprite::slideTo(const KXPoint& point, float seconds) {
    // The larger y of start and end is taken, so the order holds for the whole slide, whichever
    // way it leads.
    setZOrder(static_cast<int>(std::max(getPositionY(), point.y)));  // over what stands on the way
    runAction(engine::sequence(
        {engine::moveTo(seconds, point), engine::callFunction([this] { callbackMoveSkillAction(); })}));
}

void UnitSprite::callbackMoveSkillAction() {
    // Reset before setMoveData, whose toWait does nothing while the unit is in flight.
    inFlight = false;
    if (world()) world()->setPosition(this, KXPoint(getPosition()));
    forceWait();
    setMoveData(getDirection(), /*moving=*/false, 0);
}

void UnitSprite::setDeathBack(float seconds, int distance, Unit* killer) {
    if (!killer) return;
    const KXPoint from = getPosition();
    // The push leads from the killer through the unit. With the killer straight to the left and a
    // distance of 60, it is 60 pixels to the right.
    const KXPoint push = stepAtDegree(fixDegree(killer->getPosition(), from), static_cast<float>(distance));
    const KXPoint to = from + KXPoint{std::trunc(push.x), std::trunc(push.y)};
    const KXAStar* const finder = KXAStar::getInstance();
    // The path finder, when there is one, has the last word on where the slide ends.
    slideTo(finder ? finder->getLastPoint(from.x, from.y, to.x, to.y) : to, seconds);
}

// ---- Directions ----

void UnitSprite::setMoveData(int facing, bool moving, float degree) {
    // The dead can't start walking, but a stop still goes through; takeUp relies on that. A unit
    // that can't move does turn, and keeps its former movement.
    if (moving && dead_) return;
    figure_->changeDir(facing);
    if (moving && !canMove()) return;
    moveData.moving = moving;
    if (moving) {
        // Starting to walk ends a cast that is still running, before the walking pose is asked
        // for.
        if (cast_.phase != Cast::kOver) cancelSkill();
        toMove();
    } else {
        toWait();
    }
    moveData.setDegree(moving ? degree : moveData.degree);
}

int UnitSprite::getDirFromDegree(int degree) {
    // The second remainder brings negative degrees into 0 to 359: -30 becomes 330, which is facing
    // 3.
    const int turned = (degree % 360 + 360) % 360;
    // The sectors differ in size: 255 over 0 to 14 is facing 3, 15 to 104 is 0, 105 to 165 is 1,
    // and 166 to 254 is 2.
    if (turned < 15 || turned >= 255) return 3;
    if (turned < 105) return 0;
    return turned <= 165 ? 1 : 2;
}

float UnitSprite::fixDegree(const KXPoint& from, const KXPoint& to) {
    // The y difference is reversed because map pixels grow downwards while degrees count
    // counter-clockwise.
    return UtilTool::radian2Degree(UtilTool::caculateDegree(to.x - from.x, from.y - to.y));
}

KXPoint UnitSprite::createDesPosition(const KXPoint& from, float degree) {
    const KXPoint way = stepAtDegree(degree, 2000);
    return from + KXPoint{std::trunc(way.x), std::trunc(way.y)};
}

float UnitSprite::fixMoveDegree(const KXPoint& from, float degree, const KXPoint& position) {
    // It aims at the far point of the line, so the unit closes in gradually. Standing 20 pixels
    // below a line of degree 0, level with its start, it gets about 0.6 degrees.
    return fixDegree(position, createDesPosition(from, degree));
}

void UnitSprite::resetDirection() {
    if (!getAim()) return;
    const float dx = std::trunc(getAim()->getPositionX()) - std::trunc(getPositionX());
    const float dy = std::trunc(getAim()->getPositionY()) - std::trunc(getPositionY());
    // The axis with the larger distance decides. When both are equal, neither line applies and the
    // facing stays.
    if (std::abs(dx) > std::abs(dy)) changeDir(dx > 0 ? 3 : 1);
    if (std::abs(dy) > std::abs(dx)) changeDir(dy > 0 ? 2 : 0);
}

// ---- Rows and columns ----

KXPoint UnitSprite::getTargetPositon(u8 tiles) const {
    constexpr KXPoint kAxes[] = {{0, 1}, {-1, 0}, {0, -1}, {1, 0}};
    const KXPoint& axis = kAxes[getDirection() & 3];
    const auto way = static_cast<float>(tiles * kTileSize);
    return {std::trunc(getPositionX() + axis.x * way), std::trunc(getPositionY() + axis.y * way) + 1};
}

bool UnitSprite::isReached(const KXPoint& tile, int facing) const {
    // Only the coordinate along the way is compared: the row for facings 0 and 2, the column for 1
    // and 3. Other facings never arrive.
    if (walksAlongColumn(facing)) return static_cast<int>(tile.y) == tileOfPixel(getPositionY());
    return walksAlongRow(facing) && static_cast<int>(tile.x) == tileOfPixel(getPositionX());
}

bool UnitSprite::canReach(const KXPoint& tile, int facing) const {
    const int columns = static_cast<int>(tile.x) - tileOfPixel(getPositionX());
    const int rows = static_cast<int>(tile.y) - tileOfPixel(getPositionY());
    switch (facing) {
        case 0:
            return rows <= 0 && columns == 0;
        case 1:
            return columns <= 0;
        case 2:
            return rows >= 0;
        case 3:
            return columns >= 0;
        default:
            return false;
    }
}

void UnitSprite::snapToRow(int row) {
    // A unit from a later row lands on the last pixel of the wanted row, one from an earlier row
    // on its first, so it moves no further than needed.
    const float y = intoTile(getPositionY(), row, kTileSize - 1, 0);
    if (y != getPositionY() && world()) world()->setPosition(this, {getPositionX(), y});
}

void UnitSprite::snapToColumn(int column) { setPositionX(intoTile(getPositionX(), column, kTileSize - 1, 0)); }

void UnitSprite::fixMovePosition(const KXPoint& tile, int facing) {
    // Only the coordinate across the way is corrected; progress along it is kept.
    if (walksAlongRow(facing)) snapToRow(static_cast<int>(tile.y));
    if (walksAlongColumn(facing)) snapToColumn(static_cast<int>(tile.x));
}

void UnitSprite::fixPosition(const KXPoint& tile) {
    snapToRow(static_cast<int>(tile.y));
    snapToColumn(static_cast<int>(tile.x));
}

void UnitSprite::restPosition(const KXPoint& tile) {
    // A coordinate already in the tile stays. Otherwise it becomes 20 pixels into the tile when
    // coming from a later one, and 10 from an earlier one.
    const KXPoint place{intoTile(getPositionX(), static_cast<int>(tile.x), 20, 10),
                        intoTile(getPositionY(), static_cast<int>(tile.y), 20, 10)};
    if (place != getPosition() && world()) world()->setPosition(this, place);
}
