/*
 * Lets another player act on his own between reports of where he is. update counts idle seconds
 * while he has no queued action, and actProcess either turns a stored place into a walk or, when
 * idle long enough, picks a monster to hit or to walk to. A walk is laid out in actList as
 * straight legs round walls, which Player::actProcess then works off.
 */
#include "Classes/script/prologue/single_player.h"

#include "Classes/map/kx_a_star.h"
#include "Classes/map/tiles.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/surroundings.h"
#include "Classes/world/game_world.h"

namespace {

// After so many idle seconds he looks for a monster within so many pixels.
constexpr float kIdleUntilAttack = 4;
constexpr u32 kFigureAttackRange = 64;
constexpr float kIdleUntilWalk = 10;
constexpr u32 kFigureWalkRange = 320;
constexpr int kKeptAimTiles = 64;

}  // namespace

SinglePlayer* SinglePlayer::initSinglePlayer() {
    SinglePlayer* const player = engine::autoreleased(new SinglePlayer);
    player->init();
    player->changeDir(2);
    return player;
}

void SinglePlayer::autoMoveTo(const KXPoint& place, s16 speed) {
    // Only the stored request is replaced or cleared; legs already in actList go on.
    autoMovePoint_ = speed != 0 ? place : KXPoint{};
    if (speed != 0) moveData.setSpeed(speed);
}

void SinglePlayer::update(float dt) {
    if (actList.empty() && store().singlePlayerActing) idleTime_ += dt;
    Player::update(dt);
}

void SinglePlayer::actProcess() {
    if (autoMovePoint_ != KXPoint{}) {
        idleTime_ = 0;
        // The point is emptied as it is taken, so one request starts one walk.
        doAutoMove(std::exchange(autoMovePoint_, {}));
        releaseAim();
    } else if (actList.empty() && store().singlePlayerActing && running::world()) {
        passTime(*running::world());
    }
    Player::actProcess();
}

void SinglePlayer::passTime(GameWorld& game) {
    // The longer limit must be tested first, as 11 seconds exceed both. With no monster in the
    // short range idleTime_ runs on past 4, the attack is tried at each call, and after 10 he
    // looks further away and starts from 0.
    if (idleTime_ > kIdleUntilWalk) {
        idleTime_ = 0;
        if (const Unit* const foe = game.getRandomTargetToNearEnemy(this, kFigureWalkRange, GameWorld::kMonsters))
            autoMoveTo(foe->getPosition(), moveData.speed);
    } else if (idleTime_ > kIdleUntilAttack) {
        attackWhatIsNear(game);
    }
}

void SinglePlayer::attackWhatIsNear(GameWorld& game) {
    auto* const aim = dynamic_cast<SingleMonster*>(getAim());
    const bool keepsAim = aim && !aim->isInFight() && aim->isInAttackArea(this, kKeptAimTiles);
    Unit* const foe = keepsAim ? aim : game.getRandomTargetToNearEnemy(this, kFigureAttackRange, GameWorld::kMonsters);
    if (!foe) return;
    idleTime_ = 0;
    const auto direction = static_cast<s16>(GameWorld::getDirToAim(getPosition(), foe->getPosition()));
    game.spActAddAttack(ActPack::kAttack, getPosition() * (1.0f / kTileSize), direction, getUnitId(),
                        ActPack::kPlainAttack, {}, getUnitId());
    auto* const monster = dynamic_cast<SingleMonster*>(foe);
    if (!monster) return;
    // This must come before setAim, because it acts on the monster that is still the aim.
    releaseAim();
    setAim(monster);
    monster->setCounterAttackID(getUnitId());
}

void SinglePlayer::releaseAim() const {
    if (auto* const monster = dynamic_cast<SingleMonster*>(getAim())) monster->clearCounterAttackID();
}

void SinglePlayer::doAutoMove(const KXPoint& place) {
    removeActList();
    getRoleShow()->toWait();
    const KXPoint from = getPosition();
    // This entry marks the start of the first leg; the loop below measures from actList.back().
    actList.push_back(
        {.point = from, .direction = static_cast<s16>(getMoveDirection(from.x, from.y, place.x, place.y))});

    const KXAStar::Route* tiles = nullptr;
    if (!surroundings::isLineFree(from, place))
        tiles = KXAStar::getInstance()->Pathfinding(tileOfPixel(from.x), tileOfPixel(from.y), tileOfPixel(place.x),
                                                    tileOfPixel(place.y));
    // A free line leaves tiles null, and a search without result ends here too: both give one
    // straight walk.
    if (!tiles || tiles->empty()) return createRoots(place);

    KXPoint lastFree = from;
    for (const KXAStar::Tile& tile : *tiles) {
        const KXPoint centre = tileCentre(tile.x, tile.y);
        // Tiles in sight of the last corner are skipped. If the first and second can be seen but
        // the third can't, a leg ends at the second and sight is measured from there.
        if (!surroundings::isLineFree(actList.back().point, centre)) createRoots(lastFree);
        lastFree = centre;
    }
    createRoots(lastFree);
}

void SinglePlayer::createRoots(const KXPoint& place) {
    FollowTarget::createRoots(actList, place);
    // Indexing size() - 2 needs at least two entries.
    actList[actList.size() - 2].speed = actList.back().speed = moveData.speed;
}
