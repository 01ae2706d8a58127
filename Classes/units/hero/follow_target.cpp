/*
 * Plans the hero's way on the tile grid and turns it into steps in map pixels. When a way to a
 * unit is due, the old steps are cleared, the path finder is asked, and tiles that can be passed
 * in a straight line are left out, so that only corners become steps. A timer limits how often
 * this happens, and a count of ticks without progress shows that he is stuck.
 */
#include "Classes/units/hero/follow_target.h"

#include <algorithm>
#include <cmath>

#include "Classes/map/kx_a_star.h"
#include "Classes/map/tiles.h"
#include "Classes/store/skill_fast.h"
#include "Classes/units/actors/unit_sprite.h"
#include "Classes/units/surroundings.h"
#include "kxtek/graphics/util_tool.h"

namespace {

/// Null without a way.
const KXAStar::Route* findTiles(int fromX, int fromY, const KXPoint& to) {
    KXAStar* const finder = KXAStar::getInstance();
    const KXAStar::Route* const tiles =
        finder ? finder->Pathfinding(fromX, fromY, tileOfPixel(to.x), tileOfPixel(to.y)) : nullptr;
    return tiles && !tiles->empty() ? tiles : nullptr;
}

KXPoint wholePixels(const KXPoint& point) { return {std::trunc(point.x), std::trunc(point.y)}; }

}  // namespace

bool FollowTarget::doFollowTarget(const Unit& unit) const {
    return !target_ || UtilTool::caculateDistanceWithPoint(target_->getPosition() - unit.getPosition()) < stopDistance;
}

void FollowTarget::setSkillFast(const SkillFast* skill) {
    skillId = skill ? std::optional(skill->id) : std::nullopt;
    // Ranges are in tiles, the reach in pixels. A range of 0 is raised to one tile, as no distance
    // could be less than 0 in doFollowTarget().
    stopDistance = static_cast<float>((skill ? std::max<int>(skill->targetRange, 1) : 50) * kTileSize);
}

/// Who slides along a wall comes back again: less than a tick's way is none.
bool FollowTarget::getsNowhere(const KXPoint& at, s16 speed) {
    constexpr int kPatience = 10;
    constexpr float kTick = 0.05f;
    // At speed 200 the limit is 10 pixels. The distance is taken from the last place that counted
    // as progress, not from the last tick, so slow steps in one direction add up.
    const bool getsOn = UtilTool::caculateDistanceWithPoint(at - lastPlace_) > static_cast<float>(speed) * kTick;
    if (getsOn || speed <= 0) {
        lastPlace_ = at;
        ticksThere_ = 0;
        return false;
    }
    if (++ticksThere_ < kPatience) return false;
    ticksThere_ = 0;
    return true;
}

bool FollowTarget::isNeedAStar(const KXPoint& from) {
    if (!target_ || !steps.empty() || replanTimer > 0 || target_->getPosition() == from) return false;
    caculateAllRoots(from);
    // Set even when no way was found, so a target out of reach doesn't cost a search in each tick.
    // User::update() runs it down.
    replanTimer = kReplanTime;
    return true;
}

void FollowTarget::caculateAllRoots(const KXPoint& from) {
    removeAllRoots();
    if (target_) createSmoothRoots(steps, from, target_->getPosition());
    if (steps.empty()) return;
    ActPack& first = steps.front();
    // createRoots() sees only the corners, not where he starts, so the direction of the first step
    // is set here.
    first.direction = static_cast<s16>(Unit::getMoveDirection(from.x, from.y, first.point.x, first.point.y));
}

void FollowTarget::caculateNextPosition(const KXPoint& tile) {
    if (!target_) return;
    const auto* const tiles = findTiles(static_cast<int>(tile.x), static_cast<int>(tile.y), target_->getPosition());
    if (tiles && tiles->size() >= 3)
        nextPoint = {static_cast<float>(tiles->front().x), static_cast<float>(tiles->front().y)};
}

void FollowTarget::createSmoothRoots(ActQueue& steps, const KXPoint& from, const KXPoint& to) {
    const KXAStar::Route* const tiles = findTiles(tileOfPixel(from.x), tileOfPixel(from.y), to);
    if (!tiles) return;
    KXPoint anchor = wholePixels(from);
    KXPoint lastVisible = tiles->size() == 1 ? wholePixels(to) : anchor;
    for (const KXAStar::Tile& tile : *tiles) {
        const KXPoint centre = tileCentre(tile.x, tile.y);
        // With tiles A, B, C, D and C hidden from the start, C makes B a corner, and D, being the
        // last, makes C one; D itself is left out. A route of a single tile leads to the exact
        // point instead.
        if (&tile == &tiles->back() || !surroundings::isLineFree(anchor, centre)) {
            if (lastVisible != anchor) createRoots(steps, lastVisible);
            anchor = lastVisible;
        }
        lastVisible = centre;
    }
}

void FollowTarget::createRoots(ActQueue& steps, const KXPoint& point) {
    // The first point goes in twice: as the step to walk to and, below, as the arrival. Each
    // further call turns the former arrival into a walk.
    if (steps.empty()) steps.push_back({.point = point});
    ActPack& last = steps.back();
    last.kind = ActPack::kWalk;
    last.degree = static_cast<int>(caculateDegreeFromPosition(last.point, point));
    const int facing = Unit::getMoveDirection(last.point.x, last.point.y, point.x, point.y);
    steps.push_back({.kind = ActPack::kArrive,
                     .point = point,
                     .direction = static_cast<s16>(facing),
                     .degree = (facing + 1) % 4 * 90});
}

float FollowTarget::caculateDegreeFromPosition(const KXPoint& from, const KXPoint& to) {
    return UnitSprite::fixDegree(from, to);
}
