/*
 * Plays the steps of a scripted scene that act on the map: leading the hero to an area, walking a
 * unit to a tile, showing a skill, moving the camera. The steps read their orders from data_ and
 * report their end through setCartoonFinish. Where a step has an init, that gives the order at
 * once and either hands over to SingleCartoon::init, when there is something to wait for, or
 * finishes on the spot. After that the per-frame methods poll the units, count down seconds or
 * push the camera. The camera step differs in that its end leaves it holding the camera.
 */
#include "Classes/script/prologue/map_screens.h"

#include <algorithm>

#include "Classes/combat/skill_element.h"
#include "Classes/map/game_map.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/script/prologue/presenting_screens.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "kxtek/base/strings.h"

namespace {

constexpr int kMostReplans = 3;
constexpr float kFlashSeconds = 0.15f;
constexpr float kQuakeSeconds = 0.1f;
constexpr float kQuakePixels = 10;
// Stands for "no place to look at". It is also the start value of lastCamera_, so that the first
// glide isn't taken for a stuck one.
constexpr engine::Point kNoCameraTarget{-1, -1};

// Whole tile numbers kept in floats, so they can be compared exactly with the tiles of the script.
engine::Point tileUnder(const Unit& unit) {
    return {static_cast<float>(tileOfPixel(unit.getPositionX())), static_cast<float>(tileOfPixel(unit.getPositionY()))};
}

}  // namespace

// ---- MoveToScreen ----

void MoveToScreen::update(float) {
    // The upper edges don't belong to the area: with minX 10 and maxX 13 the tiles 10, 11 and 12
    // count, 13 doesn't.
    const auto holdsHero = [tile = tileUnder(hero())](const engine::Rect& area) {
        return tile.x >= area.minX() && tile.x < area.maxX() && tile.y >= area.minY() && tile.y < area.maxY();
    };
    if (std::ranges::none_of(data_->targetAreas.areas, holdsHero)) return;
    // Whatever could carry the hero on is cancelled before the step ends, so that he doesn't walk
    // or strike into the next one.
    hero().removeAim();
    hero().cancelAutoRun();
    hero().cancelFollow();
    hero().cancelSkill();
    hudWheel::setMoveStop(/*cancelAutoRun=*/true);
    setCartoonFinish();
}

// ---- AutoMoveScreen ----

bool AutoMoveScreen::init() {
    takeAllTouches();
    initList();
    // With end set, the script goes on while the unit is still walking; otherwise update waits for
    // the arrival.
    if (!data_->autoMove.end) return SingleCartoon::init();
    setCartoonFinish();
    return true;
}

// Called by init and again by update for another try. A monster with acts still in its list gets
// no new order, and a missing one is left for update to notice.
void AutoMoveScreen::initList() {
    const SingleAutoMoveData& move = data_->autoMove;
    if (move.mover == 0) {
        hero().cancelAutoRun();
        hero().cancelFollow();
        // The script counts in tiles, but the route starts from a pixel position, so the target
        // becomes the centre of its tile.
        const KXPoint target = tileCentre(static_cast<int>(move.target.x), static_cast<int>(move.target.y));
        hero().setAutoRun(world().caculateAutoRun(hero().getPosition(), target), /*show=*/false);
    } else if (SingleMonster* const mover = monster(move.mover); mover && mover->isActListEmpty()) {
        mover->doPursuit(move.target);
    }
}

void AutoMoveScreen::update(float) {
    const SingleAutoMoveData& move = data_->autoMove;
    SingleMonster* const beast = monster(move.mover);
    // Past the check for null, a null beast means that the hero is the mover.
    UnitSprite* const mover = move.mover == 0 ? static_cast<UnitSprite*>(&hero()) : beast;
    if (!mover) return setCartoonFinish();
    if (beast ? !beast->isActListEmpty() : hero().isAutoRunning()) return;
    // The counter moves only when the unit has stopped on a wrong tile. It lets 0, 1 and 2 pass,
    // so the fourth wrong stop is accepted and the step finishes there.
    if (tileUnder(*mover) != move.target && replanned_++ < kMostReplans) return initList();

    if (!beast) hero().removeAim();
    mover->changeDir(move.dir);
    // Hides a monster that has walked off the scene; the flag has no effect on the hero.
    if (beast && move.del) beast->setUnShow();
    setCartoonFinish();
}

// ---- SkillShowScreen ----

bool SkillShowScreen::init() {
    left_ = data_->skillShow.time;
    // False from begin means there is nothing to wait for, so the time in left_ doesn't matter
    // then.
    if (begin()) return SingleCartoon::init();
    setCartoonFinish();
    return true;
}

bool SkillShowScreen::begin() {
    switch (data_->skillShow.type) {
        case SingleSkillData::kAttack:
            // The world plays the attack by itself, so the step can end at once.
            attackHero();
            return false;
        case SingleSkillData::kFlash:
            flashTime_ = kFlashSeconds;
            quakeTime_ = kQuakeSeconds;
            // Starts hidden and is first seen after 0.15 seconds. That overlay_ isn't null is also
            // what tells update to flash and quake.
            addChild(overlay_ = colouredSheet(screen(), {255, 255, 255}, 150));
            overlay_->setVisible(false);
            return true;
        case SingleSkillData::kAnimations:
            for (const engine::Point& place : data_->skillShow.points) createSkillShow(place);
            return true;
        case SingleSkillData::kEffect:
            return showEffect();
        default:
            return false;
    }
}

void SkillShowScreen::attackHero() const {
    const SingleMonster* const attacker = monster(data_->skillShow.useid);
    if (!attacker) return;
    // Pixels; the attack wants tiles, hence the division by kTileSize. The direction is worked out
    // from the pixel positions of both units.
    const KXPoint& place = attacker->getPosition();
    world().spActAddAttack(ActPack::kAttack, place * (1.0f / kTileSize),
                           static_cast<s16>(GameWorld::getDirToAim(place, hero().getPosition())), attacker->getUnitId(),
                           ActPack::kPlainAttack, {}, hero().getUnitId());
}

bool SkillShowScreen::showEffect() const {
    const SingleSkillData& show = data_->skillShow;
    const UnitSprite* const source =
        show.useid == SingleSkillData::kHero ? static_cast<UnitSprite*>(&hero()) : monster(show.useid);
    // The id comes as text. Zero or a negative number names no effect, and the step then ends in
    // init, as it does without a source.
    const s32 effect = stringToInt(show.id);
    if (!source || effect <= 0) return false;
    SkillElement* const element = SkillElement::initSkillElement(source->getDirection(), nullptr, nullptr);
    element->setShow(0, static_cast<u16>(effect), 0);
    element->setPosition(source->getPosition());
    // One layer above the units, so the effect is drawn over them.
    world().getGameMap()->addSprite(element, Unit::kUnitLayer + 1);
    return true;
}

void SkillShowScreen::createSkillShow(const engine::Point& place) {
    FrameEffectNode* const animation = FrameEffectNode::spriteWithNULL(nullptr);
    animation->loadAnimation(data_->skillShow.name, data_->skillShow.id, /*pinned=*/true, 100);
    animation->setAction(0, /*restart=*/true);
    // The holder takes the place on the map and the animation hangs below it. Both belong to the
    // map, not to this screen, and so outlast the step.
    KXNode* const holder = KXNode::node();
    holder->addChild(animation);
    world().getGameMap()->addSprite(holder, 0, 0);
    world().getGameMap()->setSpiritPosition(holder, place);
}

void SkillShowScreen::update(float dt) {
    if (overlay_) flashAndQuake(dt);
    if ((left_ -= dt) <= 0) setCartoonFinish();
}

// Two separate countdowns. They restart from the full interval, so a long frame causes one toggle
// and one jolt, not several.
void SkillShowScreen::flashAndQuake(float dt) {
    if ((flashTime_ -= dt) <= 0) {
        flashTime_ = kFlashSeconds;
        overlay_->setVisible(!overlay_->isVisible());
    }
    if ((quakeTime_ -= dt) > 0) return;
    quakeTime_ = kQuakeSeconds;
    // The jolts go by 10, -10, 10 pixels on both axes, so the camera swings about its place and
    // doesn't wander off.
    world().getGameMap()->getMap()->moveCamera(kQuakePixels * quakeSign_, kQuakePixels * quakeSign_);
    quakeSign_ = -quakeSign_;
}

// ---- CameraScreen ----

void CameraScreen::parseCartoonData(SingleCartoonData* step) {
    SingleCartoon::parseCartoonData(step);
    // New data makes the step count as running again. The camera is moved in visit, so update
    // isn't needed.
    over_ = false;
    unscheduleUpdate();
}

bool CameraScreen::init() {
    takeAllTouches();
    // A position left from an earlier glide could equal the present one and end the new glide
    // before it starts.
    lastCamera_ = kNoCameraTarget;
    // Otherwise the world would move the camera as well. onExit turns this on again.
    world().setAutoCamera(false);
    // With end set the step counts as over from the start, yet visit goes on gliding, as it looks
    // at the speed and not at over_.
    over_ = data_->camera.end;
    if (data_->camera.speed != 0) return SingleCartoon::init();
    if (getUnitPoint() != kNoCameraTarget) world().getGameMap()->setCamera(getUnitPoint());
    setCartoonFinish();
    return true;
}

void CameraScreen::onExit() {
    // The world may be gone already when the screen leaves, so it is asked for and checked here.
    if (GameWorld* const game = running::world()) game->setAutoCamera(true);
    SingleCartoon::onExit();
}

// A monster takes precedence over the point. Its position is read anew on every call, so the
// camera keeps up with it as it walks.
engine::Point CameraScreen::getUnitPoint() const {
    const SingleMonster* const watched = monster(data_->camera.id);
    return watched ? watched->getPosition() : data_->camera.point;
}

// Doesn't call the base. Setting the speed to zero switches visit from gliding to holding the
// camera on the target.
void CameraScreen::setCartoonFinish() {
    over_ = true;
    data_->camera.speed = 0;
}

void CameraScreen::visit() {
    SingleCartoon::visit();
    const engine::Point target = getUnitPoint();
    if (target == kNoCameraTarget) return setCartoonFinish();
    if (data_->camera.speed != 0) return glideTo(target);
    world().getGameMap()->setCamera(target);
}

/// Until the camera is there, or gets no further.
void CameraScreen::glideTo(const engine::Point& target) {
    const GameMap& map = *world().getGameMap();
    // The map point under the screen's corner is the camera's position.
    const engine::Point camera = map.screenToMapCoordinate({0, 0});
    const engine::Point way = map.getWillCamera(target) - camera;
    // The last push changed nothing, as at the edge of the map. Without this test the step would
    // wait for a place it can't reach.
    const bool isStuck = camera == lastCamera_;
    if (isStuck || way == engine::Point{}) return setCartoonFinish();
    lastCamera_ = camera;
    const float speed = data_->camera.speed;
    // The speed is in pixels a frame, for each axis by itself. With speed 8 and a way of (20, -3)
    // the pushes are (8, -3), (8, 0) and (4, 0); the next frame finds no way left and finishes. A
    // negative speed would break clamp, which needs its lower bound first.
    map.getMap()->moveCamera(std::clamp(way.x, -speed, speed), std::clamp(way.y, -speed, speed));
}
