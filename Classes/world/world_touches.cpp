// What a finger on the map means.
#include "Classes/world/world_touches.h"

#include <limits>

#include "Classes/app/game_scene.h"
#include "Classes/map/touch_map_layer.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/director.h"

namespace {

// Greater than every rank in the table, so such units lose to all that have a place in it.
constexpr int kChosenLast = 5;
/// By mode, by whether players may fight, and by touch priority: enemy player, monster, gatherable, NPC, friend.
constexpr u8 kSelectOrder[2][2][5] = {
    {{3, 2, 0, 1, 4}, {2, 3, 0, 1, 4}},
    {{3, 1, 0, 2, 4}, {1, 2, 0, 3, 4}},
};

constexpr float kHoldSeconds = 1;
// Has to stay below kHoldSeconds: both start together in touchBegin, and the mark must be set by
// the time countHold sees the hold run out.
constexpr float kLongTouchSeconds = 0.7f;
constexpr u16 kHotSpringMap = 836;

bool isMonsterUnit(const Unit& unit) {
    return EntityId::isType(unit.getUnitId(), EntityId::kMonster) ||
           EntityId::isType(unit.getUnitId(), EntityId::kBoss);
}

// Taps and finger searches pass these over or treat them more weakly, since they can't be
// attacked.
bool isTameMonster(const Unit& unit) { return isMonsterUnit(unit) && !unit.isEnemy(); }

/// Of the units after the hero, the one of the least rank; the last among equals. `rank` answers none for those that
/// don't count.
using TouchRank = std::optional<std::pair<int, int>>;
template <class Rank>
Unit* bestTouchable(const GameWorld::Units& units, Rank rank) {
    Unit* best = nullptr;
    TouchRank least;
    // Entry 0 is the hero, who can't be touched himself.
    for (std::size_t i = 1; i < units.size(); ++i) {
        const TouchRank its = units[i]->getCanTouch() ? rank(*units[i]) : std::nullopt;
        // Pairs compare by their first number and then by the second, so 0, 40 beats 1, 5. An
        // equal rank is not skipped, which is why the later unit wins.
        if (!its || (least && *its > *least)) continue;
        least = its;
        best = units[i].get();
    }
    return best;
}

void walkToTouch(GameWorld& world, TouchMapLayer& ground) {
    // While an event runs with the tool bar open, a tap on the ground neither closes the bar nor
    // moves the hero.
    if (world.getEventFlag() != 0 && hudToolBar::isGroupShown()) return;
    hudToolBar::closeGroup();
    const KXPoint target = ground.getTouchPoint();
    ground.setTouchEffect(target);
    User& hero = *world.getUser();
    // The route is handed over even when none was found, unlike in walkHeroTo.
    hero.setAutoRun(world.caculateAutoRun(hero.getPosition(), target), /*show=*/false);
}

// What a second tap on the chosen unit does. Hostility is asked first, so an enemy player is
// attacked and gets no menu. A tame monster matches no branch, and nothing happens.
void useAim(GameWorld& world, Unit& aim, const KXPoint& point) {
    User* const hero = world.getUser();
    const u8 type = EntityId::getType(aim.getUnitId());
    if (aim.isEnemy()) {
        if (SkillFast* const attack = hero->getSkillFast(User::kPlainAttackSlot))
            world.doSkillFast(attack, /*warns=*/true, /*faceAim=*/false);
    } else if (type == EntityId::kPlayer || type == EntityId::kRobot) {
        world.touchBegin(point);
    } else if (!isMonsterUnit(aim)) {
        hero->cancelAutoRun();  // or he would run away from the talk
        world.doInteract(hero, &aim);
    }
}

void chooseAim(User& hero, Unit& unit) {
    // The hero keeps his earlier aim when the unit can't be chosen.
    if (!unit.canChoose()) return;
    hero.setAim(&unit);
    const bool isMaterial = EntityId::isType(unit.getUnitId(), EntityId::kMaterial);
    if (isMaterial && GameScene::getInstance()) GameScene::getInstance()->startAutoGather();
}

}  // namespace

// A lower result wins. With fighting allowed, a finger gives a gatherable 0, an NPC 1, an enemy
// player 2, a monster 3 and a friend 4. In the other modes the same units get 0, 3, 1, 2 and 4.
int getSelectOrderPriority(u8 mode, bool mapAllowsPk, bool heroCanPk, const Unit& unit) {
    int priority = unit.getUnitTouchPriority();
    // Keeps the index into the five columns of the table within bounds.
    if (priority < Player::kEnemyTouchPriority || priority > Player::kFriendTouchPriority) return kChosenLast;
    const bool pk = mapAllowsPk && heroCanPk;
    const auto* const player = dynamic_cast<const Player*>(&unit);
    // A hostile player who can't fight is ranked with the friends, so he doesn't draw the aim away
    // from real opponents. The map and the hero must both allow fighting for this to matter.
    if (pk && priority == Player::kEnemyTouchPriority && player && !player->canPK())
        priority = Player::kFriendTouchPriority;
    return kSelectOrder[mode != GameWorld::kFinger][pk][priority - Player::kEnemyTouchPriority];
}

// A size of 0 by 0 asks for what lies under the point itself; any other size searches a box around
// it. Answers null when nothing fits.
Unit* GameWorld::checkTouchUnit(u8 mode, const KXPoint& point, const engine::Size& size, bool allMonsters) const {
    const bool atPoint = size.width == 0 && size.height == 0;
    return bestTouchable(getAllSprite(), [&](const Unit& unit) -> TouchRank {
        if (!unit.isVisible() || (!allMonsters && isTameMonster(unit))) return {};
        // The target search leaves out friends and whatever can't be chosen; a finger may still
        // find them.
        if (mode == kTargetSearch && (unit.getUnitTouchPriority() == Player::kFriendTouchPriority || !unit.canChoose()))
            return {};
        const KXPoint apart = unit.getPosition() - point;
        // The box is centred on the point, so a width of 100 reaches 50 to each side.
        const bool inReach =
            atPoint ? unit.inRect(point) : std::abs(apart.x) <= size.width / 2 && std::abs(apart.y) <= size.height / 2;
        if (!inReach) return {};
        // The kind of unit decides first. Among equals the topmost wins under a point, hence the
        // minus, and the nearest wins in a box. Distances are cut to whole numbers: 40.2 and 40.9
        // tie, and the later unit is taken.
        return std::pair(
            getSelectOrderPriority(mode, store().mapPkAllowed, user_->canPK(), unit),
            atPoint ? -unit.getZOrder() : static_cast<int>(worldTools::distance(unit.getPosition(), point)));
    });
}

// Ranks by the units' own touch priority, without the table for modes and fighting, so tame
// monsters are found too.
Unit* GameWorld::checkTouchUnitByPoint(const KXPoint& point) const {
    return bestTouchable(getAllSprite(), [&point](const Unit& unit) -> TouchRank {
        if (!unit.inRect(point)) return {};
        return std::pair(unit.getUnitTouchPriority(), -unit.getZOrder());
    });
}

// The first tap on a unit chooses it and the next one uses it, because by then it is the aim.
void GameWorld::spriteTouched(Unit* unit, const KXPoint& point) {
    if (!unit || !user_->canControl()) return;
    // Comes before the checks for plot units and the offline event, so a tap on those ends the
    // automatic mission run too.
    TrackerState::cancelAutoRunMission();
    if (unit->getPlotID() != 0 || eventFlag == kOfflineEvent) return;
    // The ground is a unit as well and has to be caught here, or it would be treated as an aim.
    if (auto* const ground = dynamic_cast<TouchMapLayer*>(unit)) return walkToTouch(*this, *ground);

    // Read before the tap takes effect, so it describes the unit as it was when touched.
    const bool kept = !isTameMonster(*unit);
    if (unit == user_->getAim())
        useAim(*this, *unit, point);
    else
        chooseAim(*user_, *unit);
    errands::unitTapped();
    user_->followSet = kept;
}

// Starts a hold on the player the hero aims at. While a hold is already running, or with another
// kind of aim, nothing happens.
void GameWorld::touchBegin(const KXPoint& point) {
    float& holdTime = part<WorldTouches>().holdTime;
    if (!dynamic_cast<Player*>(user_->getAim()) || holdTime != WorldTouches::kNoHold) return;
    holdTime = kHoldSeconds;
    part<WorldTouches>().onPlayer = point;
    // This map shows its own panel instead of the player menu and leaves before the long touch is
    // scheduled.
    if (store().mapId == kHotSpringMap) {
        openPanel("InterActionBtnUI", {static_cast<int>(point.x), static_cast<int>(point.y)});
        return;
    }
    createPlayerMenu();
    schedule(&GameWorld::checkIsLongTouch);
}

// Sets the mark and stops itself; countHold uses the mark up when the hold ends.
void GameWorld::checkIsLongTouch(float dt) {
    WorldTouches& touches = part<WorldTouches>();
    touches.longTouchTime += dt;
    if (touches.longTouchTime <= kLongTouchSeconds) return;
    unschedule(&GameWorld::checkIsLongTouch);
    touches.longTouchTime = 0;
    touches.longTouch = true;
}

void GameWorld::touchMove(const KXPoint& point) {
    WorldTouches& touches = part<WorldTouches>();
    // A moving finger is not holding still: the hold ends, and a long touch that is still being
    // timed counts from zero again.
    touches.longTouchTime = 0;
    touches.holdTime = WorldTouches::kNoHold;
    if (!touches.dragIcon) return;
    // The finger's y runs the opposite way to the icon's: with a screen 640 high that starts at 0,
    // a finger at 100 puts the icon at 540.
    const float top = KXUIEditDecode::getRealUsedScreenSize().height + KXUIEditDecode::getRealZeroPositon().y;
    touches.dragIcon->setPosition({point.x, top - point.y});
}

bool GameWorld::touchEnd(const KXPoint& point) {
    WorldTouches& touches = part<WorldTouches>();
    touches.holdTime = WorldTouches::kNoHold;
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
    // Decided before the icon goes, since removing it clears the member that this tests. Without
    // an icon there is no invitation, even if an earlier role id is still stored.
    const bool invites = touches.dragIcon && touches.draggedRoleId != 0 && hudTracker::inInCavas(point);
    if (invites) hudTracker::invite(static_cast<int>(touches.draggedRoleId));
    touches.removeDragIcon();
    return invites;
}

void GameWorld::freeAllTouch() { engine::Director::get().touches().on_ccFreeAllTouch(); }

void GameWorld::clearTouchEvent() {
    hudWheel::stopTouchWheelControl(/*cancelAutoRun=*/true);
    freeAllTouch();
}

// With frames of 0.4 seconds, a hold of 1 goes to 0.6 and 0.2 and runs out in the third. It is
// then set back to kNoHold, so the remainder below zero is never kept.
bool WorldTouches::countHold(float dt, const Unit* aim) {
    if (holdTime == kNoHold) return true;
    holdTime -= dt;
    if (holdTime > 0) return true;
    holdTime = kNoHold;
    removeDragIcon();
    const auto* const player = dynamic_cast<const Player*>(aim);
    // The long-touch mark is used up only when the aim is a player; then his role becomes the one
    // that can be dragged.
    if (player && std::exchange(longTouch, false)) draggedRoleId = player->getRoleId();
    return player != nullptr;
}

void WorldTouches::removeDragIcon() {
    // The member is emptied first, while the returned reference keeps the node alive until it has
    // left its parent. Calling this without an icon does nothing.
    if (dragIcon) std::exchange(dragIcon, nullptr)->removeFromParent();
}
