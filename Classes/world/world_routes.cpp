// The hero runs by himself: to a point that was tapped, to a tile of any map, after his leader.
#include "Classes/map/kx_a_star.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/route_requests.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "kxtek/net/net_data_package.h"

namespace {

// How far, in pixels, an aim may be when the hero stops.
constexpr int kNearAim = 3 * kTileSize;
constexpr int kChosenEnemy = 20 * kTileSize;
constexpr int kChosenFriend = 12 * kTileSize;

bool isLineFree(const KXAStar& finder, const KXPoint& from, const KXPoint& to) {
    return finder.checkLine(from.x, from.y, to.x, to.y);
}

/// The corners of the way: each tile that is seen from the corner before it is left out.
void appendThinnedPath(ActQueue& steps, KXAStar& finder, const KXPoint& from, const KXPoint& to) {
    constexpr float kHalfTile = kTileSize / 2;
    const KXAStar::Route* const path = finder.Pathfinding(tileOfPixel(from.x), tileOfPixel(from.y),
                                                          tileOfPixel(to.x - kHalfTile), tileOfPixel(to.y - kHalfTile));
    if (!path || path->empty()) return;
    KXPoint corner = from;
    KXPoint lastSeen = from;
    KXPoint before = tileCentre(tileOfPixel(from.x), tileOfPixel(from.y));
    bool flies = false;
    for (const KXAStar::Tile& tile : *path) {
        const KXPoint centre = tileCentre(tile.x, tile.y);
        flies |= worldTools::distance(std::exchange(before, centre), centre) > kTileSize;
        if (isLineFree(finder, corner, centre)) {
            lastSeen = centre;
            flies = false;
            continue;
        }
        FollowTarget::createRoots(steps, lastSeen);
        corner = lastSeen;
    }
    FollowTarget::createRoots(steps, tileCentre(path->back().x, path->back().y));
    steps.back().flies = flies;
}

s16 facingTowards(const KXPoint& from, const KXPoint& to) {
    return static_cast<s16>(Unit::getMoveDirection(from.x, from.y, to.x, to.y));
}

TextId whyNoRoute(u8 result) {
    switch (result) {
        case 2:
            return {6, 102};
        case 3:
            return {6, 330};
        case 4:
            return {6, 331};
        default:
            return {6, 103};
    }
}

/// Whichever of his requests it answers, this is where he wants to be.
bool endsErrand(const KXPoint& place) {
    const Errand& errand = store().errand;
    return errand.map == store().mapId && place == tileCentre(errand.tileX, errand.tileY);
}

/// The next stretch of a way: the hero finds his own way to its last point.
void onRoute(GameWorld& world, NetDataPackage& package) {
    RouteRequests& requests = world.part<RouteRequests>();
    if (!requests.takeAnswer()) return;
    world.IsAutoMove(true);
    if (world.getEventFlag() == 1 || world.getEventFlag() == GameWorld::kOfflineEvent) {
        if (store().errand && !requests.isAwaited()) errands::end(world);  // no other way comes
        return;
    }
    User& hero = *world.getUser();
    hero.cancelFollow();
    if (package.getResult() != 0) {
        warn(whyNoRoute(package.getResult()));
        if (!requests.isAwaited()) errands::end(world);
        return;
    }
    const u16 count = package.popU16();
    KXPoint first;
    KXPoint last;
    for (u16 i = 0; i < count && !package.failed(); ++i) {
        const u16 x = package.popU16();
        last = tileCentre(x, package.popU16());
        if (i == 0) first = last;
    }
    if (package.failed()) return errands::end(world);
    if (endsErrand(last)) requests.callOff();
    if (first == last && requests.isAwaited()) return;  // it was an earlier place that he has come to
    if (first == last) return errands::arrived(world);
    if (hero.inFlight) return;  // he runs on when he has landed
    std::unique_ptr<FollowTarget> route = world.caculateAutoRun(hero.getPosition(), last);
    if (!route) return errands::end(world);  // he can't be led
    // A follower is sent anew each second: on a slow link another way is always to come.
    route->isSuperseded = requests.isAwaited() && !store().getIsFollowLeader();
    hero.setAutoRun(std::move(route), /*show=*/true);
}

const WorldMessages kRouteMessages{{0x9301, onRoute}};

}  // namespace

std::unique_ptr<FollowTarget> GameWorld::caculateAutoRun(const KXPoint& from, const KXPoint& to) {
    KXAStar* const finder = KXAStar::getInstance();
    if (!finder || !user_->canControl()) return nullptr;
    auto route = std::make_unique<FollowTarget>();
    ActQueue& steps = route->steps;
    if (isLineFree(*finder, from, to))
        steps.push_back({.kind = ActPack::kArrive, .point = to});
    else
        appendThinnedPath(steps, *finder, from, to);

    if (steps.empty())  // no tile is nearer to the target than his own
        steps.push_back({.kind = ActPack::kWalk,
                         .point = {std::trunc(from.x), std::trunc(from.y)},
                         .direction = facingTowards(from, to)});
    else
        steps.front().direction = facingTowards(user_->getPosition(), steps.front().point);
    return route;
}

void GameWorld::setAutoRun(u16 mapId, u16 tileX, u16 tileY, u32 line, const std::string& name, u32 stallOwner) {
    Errand errand{.map = mapId, .tileX = tileX, .tileY = tileY, .line = line, .place = name};
    if (stallOwner != 0) errand.arrive = [stallOwner](GameWorld&) { stallBoard::askForStall(stallOwner); };
    if (errand) return errands::send(*this, std::move(errand));
    if (errand.arrive) errand.arrive(*this);
}

void GameWorld::changeMoveTarget() {
    if (user_->isFollowTarget()) return;
    if (const Unit* const aim = user_->getAim()) {
        const int limit = !user_->followSet ? kNearAim : aim->isEnemy() ? kChosenEnemy : kChosenFriend;
        const auto* const fighter = dynamic_cast<const UnitSprite*>(aim);
        if (static_cast<int>(worldTools::distance(user_->getPosition(), aim->getPosition())) > limit)
            user_->removeAim();
        else if (user_->followSet || (aim->isEnemy() && fighter && !fighter->getDead()))
            return;
    }
    if (changeTargetToNearEnemy(kNearAim, kMonstersAndMore)) user_->followSet = false;
}

void GameWorld::upDataFollowLeader(bool on) {
    const bool follows = store().getIsFollowLeader();
    if (on && !follows) errands::end(*this);
    store().setIsFollowLeader(on);
    if (!on && follows) errands::end(*this);
    // With the button that ends it: a follower takes no taps on the map.
    if (on) user_->showAutoRunEffect(true);
    if (on) return schedule(&GameWorld::t_FollowLeader, 1);
    unschedule(&GameWorld::t_FollowLeader);
    worldHooks::allowEnterCountDown();
}

void GameWorld::t_FollowLeader(float) {
    if (!store().getIsFollowLeader()) return unschedule(&GameWorld::t_FollowLeader);
    if (store().heroBusyState() == kHeroIsFree) KXSenderHandler::followLeader();  // else he would be warned each second
}

KXPoint GameWorld::getNextPoint() {
    excuteFunction("getNextPoint", -1);
    return nextPoint_;
}
