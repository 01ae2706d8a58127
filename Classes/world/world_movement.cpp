// The step by which the world moves its units in each frame, and the moves that the server queues.
#include <algorithm>
#include <cmath>

#include "Classes/combat/skill_element.h"
#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/fly_skill.h"
#include "Classes/world/game_world.h"
#include "Classes/world/unit_roster.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_tools.h"

namespace {

// Seconds: a long frame throws nobody across the map.
constexpr float kLongestStep = 0.7f;
constexpr float kLongestStraightStep = 0.2f;
// Pixels between the hero and the corner of the fly point's tile; exactly 64 is already out of
// reach.
constexpr float kFlyPointReach = 64;
constexpr float kFlightAnswerSeconds = 8;

/// The units of this frame's step: the list itself changes meanwhile. Keeps its memory.
struct SteppingUnits {
    GameWorld::Units units;
};

// Gives the place after this frame, without setting it. Close to the target the unit lands exactly
// on it, or it would overshoot and turn back. With speed 100 and dt 0.1 the length is 10: an
// offset of (6, -8) lands, one of (6, 12) takes an ordinary step.
KXPoint stepTowardsTarget(const GameMap& map, UnitSprite& unit, float dt) {
    const KXPoint from = unit.getPosition();
    if (unit.hasTargetPoint()) {
        const KXPoint left = unit.targetPoint - from;
        const float length = unit.moveData.speed * dt;
        // On the target itself there is no direction to turn to, so the old one stays.
        if (left != KXPoint()) unit.moveData.setDegree(worldTools::degreeTowards(from, unit.targetPoint));
        if (std::abs(left.x) < length && std::abs(left.y) < length) return map.moveTo(from, unit.targetPoint);
    }
    return map.moveTo(from, GameWorld::unitMove(unit.moveData, from, dt));
}

/// Who runs head-on into a wall's corner steps aside: right or down first.
KXPoint slideAlongWall(const GameMap& map, const KXPoint& at, int direction, float length) {
    // Indexed by direction: 0 is up, 1 left, 2 down, 3 right.
    constexpr struct { int x, y; } kAhead[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
    if (direction < 0 || direction > 3) return at;
    const auto ahead = kAhead[direction];
    const int x = tileOfPixel(at.x);
    const int y = tileOfPixel(at.y);
    // With the tile ahead free there is no wall to go round, and he stays.
    if (!map.isBlock(x + ahead.x, y + ahead.y)) return at;
    for (const int side : {1, -1}) {
        const int sideX = ahead.x == 0 ? side : 0;
        const int sideY = ahead.y == 0 ? side : 0;
        // Both the tile beside him and the one diagonally ahead must be free, or the side step
        // wouldn't lead round the corner. Facing up on tile (5, 5) with (5, 4) blocked, he tries
        // (6, 5) with (6, 4), then (4, 5) with (4, 4).
        if (map.isBlock(x + sideX, y + sideY) || map.isBlock(x + sideX + ahead.x, y + sideY + ahead.y)) continue;
        // At most one tile, because nothing beyond the neighbouring tile was checked.
        return at + KXPoint{static_cast<float>(sideX), static_cast<float>(sideY)} * std::min<float>(length, kTileSize);
    }
    return at;
}

void stepPlayer(GameMap& map, Player& player, float dt) {
    KXPoint next = stepTowardsTarget(map, player, dt);
    // He has speed but the map gave back his own position, so something blocks him.
    if (player.moveData.speed != 0 && next == player.getPosition())
        next = slideAlongWall(map, next, player.getDirection(), player.moveData.speed * dt);
    map.setSpiritPosition(&player, next);
}

/// Who entered the map beside the fly point hasn't been away from it, but his way may lead over it.
bool leadsThroughTheAir(const User& hero) {
    FollowTarget* const run = hero.getAutoRun();
    return run && !run->steps.empty() && run->steps.front().flies;
}

// Runs after each step of the hero. Being away from every fly point arms the next one, so a hero
// who arrives on a point isn't carried off at once. Once on a point, he flies if it is armed and
// his errand hasn't flown yet, or if the next step of his route is a flight.
void enterFlyPoint(GameWorld& world, User& hero) {
    if (!world.checkFlyPoint()) {
        hero.flyPointLock = false;
        hero.flyPointArmed = true;
        return;
    }
    Errand& errand = store().errand;
    const bool isCarried = hero.flyPointArmed && !errand.hasFlown;  // or he would fly to and fro
    if (hero.inFlight || !(isCarried || leadsThroughTheAir(hero))) return;
    hero.flyPointArmed = hero.flyPointLock = false;
    // True only while there is an errand. Without one it stays false, and a hero who leaves the
    // point and returns is carried again.
    errand.hasFlown = static_cast<bool>(errand);
    // Below kOfflineEvent the server is asked, and askToFly sets inFlight. Otherwise the script
    // flies him and the flag is set here.
    if (world.getEventFlag() < GameWorld::kOfflineEvent) return world.askToFly(hero.enteredFlyPointId);
    hero.inFlight = true;
    world.excuteFunction("single_flyTo", hero.enteredFlyPointId);
    hero.setFlyNotify(false);
}

// The hero's own step. worldMoveMark remembers that he moved, so the first frame in which he
// stands looks for a new target once and later standing frames do nothing.
void stepHero(GameWorld& world, User& hero, float dt) {
    if (!hero.moveData.moving) {
        if (!hero.worldMoveMark) return;
        world.changeMoveTarget();
        hero.worldMoveMark = false;
        return;
    }
    if (!hero.canMove()) {
        // Stopping here leaves the mark set, so the next frame handles him as one who has just
        // stopped.
        hero.moveData.moving = false;
        return;
    }
    hero.worldMoveMark = true;
    hero.stopCollecting();
    stepPlayer(*world.getGameMap(), hero, dt);
    hero.move(dt);
    world.excuteFunction("moveTo", hero.getPositionX(), hero.getPositionY());
    // The gates and the fly point judge the hero's position, so they are asked after the step has
    // set it.
    world.part<WorldGates>().checkExits();
    hudTracker::CheckIsLeaveMissionPos(hero.getPosition());
    world.part<WorldGates>().checkDungeonGates();
    enterFlyPoint(world, hero);
}

// A monster in its fire action, or whose figure isn't in a move action, holds its place for this
// frame. Its moving flag stays set, so it can go on later.
void stepMonster(GameMap& map, Monster& monster, float dt) {
    if (!monster.moveData.moving || monster.isFireAction() || !monster.getRoleShow()->isMoveAction()) return;
    map.setSpiritPosition(&monster, stepTowardsTarget(map, monster, dt));
}

void stepProjectile(GameMap& map, FlySkill& projectile, float dt) {
    const KXPoint next = GameWorld::unitMove(projectile.moveData, projectile.getPosition(), dt);
    // Asked with the next position before it is set: when checkMove says true, the effect starts
    // and the projectile isn't moved there.
    if (projectile.checkMove(next)) return projectile.doEffect();
    map.setSpiritPosition(&projectile, next);
}

// A unit with a plot ID counts as well, whatever its type. Both stepOther and addMove rely on
// this.
bool movesLikeMonster(const Unit& unit) {
    const u8 type = EntityId::getType(unit.getUnitId());
    return type == EntityId::kMonster || type == EntityId::kBoss || unit.getPlotID() != 0;
}

// The type comes from the unit's id, which doesn't prove its class. The casts therefore decide,
// and a unit of another class is left where it is.
void stepOther(GameMap& map, Unit& unit, float dt) {
    switch (EntityId::getType(unit.getUnitId())) {
        case EntityId::kGroundEffect:
            if (auto* const effect = dynamic_cast<SkillElement*>(&unit); effect && effect->moveData.moving)
                map.setSpiritPosition(effect, GameWorld::unitMove(effect->moveData, effect->getPosition(), dt));
            return;
        case EntityId::kProjectile:
            if (auto* const projectile = dynamic_cast<FlySkill*>(&unit)) stepProjectile(map, *projectile, dt);
            return;
        case EntityId::kPlayer:
        case EntityId::kOtherPlayer:
        case EntityId::kRobot:
            if (auto* const player = dynamic_cast<Player*>(&unit); player && player->moveData.moving)
                stepPlayer(map, *player, dt);
            return;
        default:
            if (auto* const monster = movesLikeMonster(unit) ? dynamic_cast<Monster*>(&unit) : nullptr)
                stepMonster(map, *monster, dt);
    }
}

}  // namespace

// Moves the units one after another, from the end of the sprite list to its start. It works on a
// copy, because a step may add or remove units.
void GameWorld::playerMove(float dt) {
    dt = std::min(dt, kLongestStep);
    // The vector is moved out and put back at the end, so its memory serves the next frame too.
    Units units = std::move(part<SteppingUnits>().units);
    units.assign(getAllSprite().rbegin(), getAllSprite().rend());
    for (const auto& unit : units) {
        // An earlier step in this frame may have taken the unit off the map.
        if (!roster_->has(unit.get())) continue;
        if (unit == user_)
            stepHero(*this, *user_, dt);
        else
            stepOther(*map_, *unit, dt);
    }
    // Drops the unit references but keeps the capacity.
    units.clear();
    part<SteppingUnits>().units = std::move(units);
}

// A straight step that asks no map about walls. The time is capped, so a frame of 0.5 seconds
// moves a unit by 0.2 seconds' worth; a unit that isn't moving gets its own position back.
KXPoint GameWorld::unitMove(const MoveData& move, KXPoint from, float dt) {
    return move.moving ? from + KXPoint{move.stepX, move.stepY} * std::min(dt, kLongestStraightStep) : from;
}

// The first point in reach wins, and its id is left in enteredFlyPointId for enterFlyPoint. With
// none in reach the old id stays, so it means something only after true.
bool GameWorld::checkFlyPoint() {
    for (const FlyPoint& point : store().flyPoints) {
        if (worldTools::distance(user_->getPosition(), tileCorner(point.x, point.y)) >= kFlyPointReach) continue;
        user_->enteredFlyPointId = point.id;
        return true;
    }
    return false;
}

// While inFlight is set, enterFlyPoint sends no second request. If no answer stops the timer
// within eight seconds, giveUpFlight clears the flag and he can ask again.
void GameWorld::askToFly(u16 flyPointId) {
    user_->inFlight = true;
    // An older timer would otherwise end this request too early.
    unschedule(&GameWorld::giveUpFlight);
    scheduleOnce(&GameWorld::giveUpFlight, kFlightAnswerSeconds);
    KXSenderHandler::noticeEnterFlyPoint(flyPointId);
}

// Stops only the timer; inFlight stays as it is.
void GameWorld::flightIsAnswered() { unschedule(&GameWorld::giveUpFlight); }

void GameWorld::giveUpFlight(float) { user_->inFlight = false; }

void GameWorld::ifMoveSetCollectFalse() {
    if (user_) user_->stopCollecting();
}

// Queues a move in the unit's actList. A null unit fails the cast and is ignored, so callers can
// pass on a lookup that found nobody.
void GameWorld::addMove(Unit* unit, u8 type, const KXPoint& target, s16 direction, s16 speed, s16 degree) {
    auto* const walker = dynamic_cast<UnitSprite*>(unit);
    if (!walker) return;
    const u8 unitType = EntityId::getType(unit->getUnitId());
    const bool person = unitType == EntityId::kPlayer || unitType == EntityId::kRobot;
    if (!person && !movesLikeMonster(*unit)) return;
    // The speed applies at once, even if older moves still wait in the queue.
    walker->moveData.setSpeed(speed);
    walker->actList.push_back(
        {.kind = static_cast<s8>(type),
         .point = target,
         .direction = direction,
         .speed = speed,
         .degree = person && degree == ActPack::kDegreeOfFacing ? dirctionToDegree(direction) : degree});
}

void GameWorld::addPlayerMove(u8 type, const KXPoint& target, s16 direction, u32 roleId, s16 speed, s16 degree) {
    addMove(getPlayerFromRoleId(roleId), type, target, direction, speed, degree);
}

void GameWorld::spActAddMove(u8 type, const KXPoint& target, s16 direction, u64 unitId, s16 speed) {
    addMove(getSpFromId(unitId), type, target, direction, speed, static_cast<s16>(dirctionToDegree(direction)));
}

void GameWorld::addRobotMove(u8 type, const KXPoint& target, s16 direction, u64 unitId, s16 speed) {
    spActAddMove(type, target, direction, unitId, speed);
}

// Directions 0, 1 and 2 give 90, 180 and 270; direction 3 and values out of range give 0.
int GameWorld::dirctionToDegree(s16 direction) { return direction >= 0 && direction <= 2 ? (direction + 1) * 90 : 0; }

// Both points are cut to whole pixels first, so (10.9, 4.2) counts as (10, 4).
int GameWorld::getDirToAim(const KXPoint& from, const KXPoint& to) {
    const auto whole = [](const KXPoint& point) { return KXPoint{std::trunc(point.x), std::trunc(point.y)}; };
    return UnitSprite::getDirFromDegree(static_cast<int>(worldTools::degreeTowards(whole(from), whole(to))));
}

// Picks a quadrant instead of an angle, with equal height counted as above. From (5, 5), (3, 8)
// gives 2, and the same point gives 0.
int GameWorld::getDirToAim2(const KXPoint& from, const KXPoint& to) {
    if (to.y <= from.y) return to.x >= from.x ? 0 : 1;
    return to.x < from.x ? 2 : 3;
}
