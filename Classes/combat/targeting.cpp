// Whom the hero aims at, and what comes of a press on one of his skills.
#include <cmath>

#include "Classes/app/game_scene.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/combat/skill_press.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/question.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "kxtek/base/random.h"

namespace {

constexpr TextId kCannotBeAttacked{6, 65};

constexpr u32 kSkillSearchRange = 640;
constexpr u16 kLastProtectedLevel = 19;

bool hasType(const Unit* unit, u8 type) { return unit && EntityId::isType(unit->getUnitId(), type); }

/// `moreType` is what counts beside monsters for the third kind.
bool isOfKind(const Unit& unit, int kind, u8 moreType) {
    const u8 type = EntityId::getType(unit.getUnitId());
    if (type == EntityId::kMonster || type == EntityId::kBoss) return kind != GameWorld::kPlayers;
    if (kind == GameWorld::kMonsters) return false;
    if (kind == GameWorld::kPlayers) return type == EntityId::kPlayer;
    // Monsters and bosses have been dealt with above. What is left fits kMonstersAndMore only if
    // it has the extra type, and fits a kind that isn't named here whatever its type.
    return kind != GameWorld::kMonstersAndMore || type == moreType;
}

// The first entry of the world's list is taken to be the hero and is skipped. An empty list goes
// back as it is, since subspan(1) of it would be undefined.
std::span<const engine::Ref<Unit>> othersThanHero(const GameWorld& world) {
    const std::span<const engine::Ref<Unit>> units = world.getAllSprite();
    return units.empty() ? units : units.subspan(1);
}

/// By whole pixels; of several the first.
template <class Fits>
Unit* nearestTo(const Unit& from, const GameWorld& world, u32 range, Fits fits) {
    const KXPoint centre = from.getPosition();
    // One more than the range, because fractions don't count: with a range of 640 a unit at 640.9
    // pixels is still found, one at 641 is not.
    const float beyond = static_cast<float>(range) + 1;
    float toBeat = beyond * beyond;
    Unit* nearest = nullptr;
    for (const engine::Ref<Unit>& unit : othersThanHero(world)) {
        const KXPoint way = unit->Node::getPosition() - centre;
        const float squared = way.x * way.x + way.y * way.y;
        // The distance is tested first, so the caller's condition is asked only about units that
        // would beat the nearest so far.
        if (squared >= toBeat || !fits(*unit)) continue;
        nearest = unit.get();
        // The bar drops to the whole pixel. After a hit at 100.7 the next unit must be closer than
        // 100, so one at 100.2 counts as equally far and the earlier unit stays.
        const float whole = std::floor(std::sqrt(squared));
        toBeat = whole * whole;
    }
    return nearest;
}

/// Whether he is on his way to use this very skill. A chase that has lost its sense ends.
bool isChasingFor(User& hero, const SkillFast& skill) {
    const auto* const aim = dynamic_cast<const UnitSprite*>(hero.getAim());
    // Without a chase, with a chase that has no skill, or with an aim that isn't a UnitSprite,
    // there is nothing to check and no warning is given.
    if (!hero.getFollow() || !hero.getFollow()->skillId || !aim) return false;
    const bool isProtected = hero.fightWith(*aim) == User::Fight::ItIsProtected;
    const bool isBeginner = hasType(aim, EntityId::kPlayer) && aim->getLevel() <= kLastProtectedLevel;
    if (isProtected || (isBeginner && !worldTools::isDungeonMap())) warn(kCannotBeAttacked);
    if (isProtected || aim->getDead()) hero.cancelFollow();
    // The chase is fetched again because the line above may just have ended it.
    return hero.getFollow() && hero.getFollow()->skillId == skill.id;
}

/// With `warns` the player has pressed it himself: then he is asked whether he gives up his protection.
bool chaseEnemy(GameWorld& world, const SkillFast& skill, bool warns) {
    User& hero = *world.getUser();
    // Remembered from before the search, which may change the aim. It decides below whether a
    // search without result is a failure.
    const bool aimsAtEnemy = hero.getAim() && hero.getAim()->isEnemy();
    if (!aimsAtEnemy || hero.getAim()->getDead()) {
        hero.cancelFollow();
        // If nothing new is found, a dead enemy that was aimed at is no failure: the code goes on,
        // and the check for a dead aim below returns true without a warning or a chase.
        if (!world.changeTargetToNearEnemy(kSkillSearchRange, GameWorld::kMonstersAndMore) && !aimsAtEnemy) {
            if (warns) warn(kNothingToAttack);
            return false;
        }
    }
    Unit* const aim = hero.getAim();
    if (!aim || aim->getDead()) return true;
    switch (hero.fightWith(*aim)) {
        case User::Fight::ItIsProtected:
            warn(kCannotBeAttacked);
            return false;
        case User::Fight::HeroIsProtected:
            if (warns) world.checkPVP();
            return false;
        default:
            break;
    }
    // A chase that is already running is kept and only gets the new skill; a new one is made for
    // the aim otherwise.
    if (!hero.getFollow()) hero.setFollow(std::make_unique<FollowTarget>(aim));
    hero.getFollow()->setSkillFast(&skill);
    return true;
}

// A null unit, or one that can't be chosen, leaves the present aim as it is and gives false.
bool aimAt(User& hero, Unit* unit) {
    if (!unit || !unit->canChoose()) return false;
    hero.setAim(unit);
    return true;
}

}  // namespace

// ---- Searching ----

int GameWorld::getDistance(const KXPoint& from, const Unit* unit) {
    // The cast cuts off the fraction, so 640.9 pixels are 640, in step with the search for the
    // nearest unit.
    return static_cast<int>(worldTools::distance(from, unit->getPosition()));
}

int GameWorld::getDistance(const Unit* from, const Unit* unit) { return getDistance(from->getPosition(), unit); }

Unit* GameWorld::getTargetToNearEnemy(const Unit* from, u32 range, int kind) const {
    return nearestTo(*from, *this, range, [this, kind](const Unit& unit) {
        // Robots are the extra type here, while the random search below takes players. In both,
        // the hero decides who is a fair opponent, even when the search starts from another unit.
        return isOfKind(unit, kind, EntityId::kRobot) && user_->fightWith(unit) == User::Fight::Fair;
    });
}

Unit* GameWorld::getRandomTargetToNearEnemy(const Unit* from, u32 range, int kind) const {
    std::vector<Unit*> enemies;
    for (const engine::Ref<Unit>& unit : othersThanHero(*this))
        if (isOfKind(*unit, kind, EntityId::kPlayer) && static_cast<u32>(getDistance(from, unit.get())) <= range &&
            user_->fightWith(*unit) == User::Fight::Fair)
            enemies.push_back(unit.get());
    // Null when nobody fits, so callers must check before using the result.
    return enemies.empty() ? nullptr
                           : enemies[static_cast<std::size_t>(getRandomInt(0, static_cast<int>(enemies.size())))];
}

Unit* GameWorld::getTargetToNearMaterial(u32 range) const {
    return nearestTo(*user_, *this, range,
                     [](const Unit& unit) { return unit.isVisible() && hasType(&unit, EntityId::kMaterial); });
}

bool GameWorld::changeTargetToNearEnemy(u32 range, int kind) {
    const Unit* const aim = user_->getAim();
    // With followSet on, a fair target is kept and counts as success, however far away it is.
    // Otherwise the nearest enemy is taken, but not while the hero has something to gather.
    if (user_->followSet && aim && user_->fightWith(*aim) == User::Fight::Fair) return true;
    return !user_->getGatherTarget() && aimAt(*user_, getTargetToNearEnemy(user_, range, kind));
}

bool GameWorld::changeTargetToNearMaterial(u32 range) { return aimAt(*user_, getTargetToNearMaterial(range)); }

bool GameWorld::changeTargetToNearNpc(u32 range) {
    Unit* const npc = getTargetToNearNPC(range);
    // Only the nearest NPC is tried. If it has a plot id, the result is false and no other is
    // looked for.
    return npc && npc->getPlotID() == 0 && aimAt(*user_, npc);
}

// ---- Skills ----

void pressSkill(GameWorld& world, SkillFast& skill) {
    if (!skill.castable) return;
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
    const engine::Ref<SkillFast> held(&skill);  // a script that hears of the cast may change the slots
    User& hero = *world.getUser();
    const bool ready = hero.checkCanSkill() && skill.getCdNow() <= 0;
    // A skill that isn't ready is handed to the automatic fight if there is one. Without one the
    // code goes on to doSkillFast, which can then tell the player why the skill can't be used.
    if (AutoFight* const fight = ready ? nullptr : store().getAutoFightkAI()) return fight->setFast(&skill);
    // The wait is forced only in the last phase of a blow; an earlier phase is left to run.
    if (ready && hero.isFireAction() && hero.cast().phase == Cast::kOver) hero.forceWait();
    world.doSkillFast(&skill, /*warns=*/true, /*faceAim=*/false);
}

bool GameWorld::doSkillFast(SkillFast* skill, bool warns, bool faceAim) {
    if (!skill || !skill->castable || user_->getDead()) return false;
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
    // This comes before the check for use, so a second press on the same skill neither warns nor
    // restarts the chase.
    if (isChasingFor(*user_, *skill)) return true;
    if (const GameResult usable = user_->isUsable(skill); !usable) {
        if (warns && !user_->isOnSlot(*skill, User::kPlainAttackSlot)) warn(markup(usable.text));
        return false;
    }
    // Only past the checks above, so a skill that is refused doesn't cancel anything.
    user_->cancelSkill();

    // Skills on an area or on the hero himself are cast where he stands. Those aimed at an enemy
    // go through chaseEnemy below, and no skill is cast directly there.
    if (skill->targetType == SkillFast::kAtArea || skill->targetType == SkillFast::kAtSelf) {
        if (skill->display.takesTime()) user_->stopUserAction();  // as a chase does before it casts
        if (faceAim && skill->targetType == SkillFast::kAtArea) user_->changeDirToAim();
        user_->doSkillFast(skill);
        return true;
    }
    user_->cancelAutoRun();
    return skill->targetType != SkillFast::kAtEnemy || chaseEnemy(*this, *skill, warns);
}

int GameWorld::checkPVP() {
    const Unit* const aim = user_->getAim();
    // The result is 0 when there is nothing to ask, 2 when askPlayer gives true for the question,
    // and 1 when it gives false.
    if (!aim || user_->fightWith(*aim) != User::Fight::HeroIsProtected) return 0;
    return askPlayer({.text = kProtectionQuestion, .named = {"pvp", "back"}, .event = DialogEvent::GiveUpProtection})
               ? 2
               : 1;
}

void GameWorld::runSkillPanelAction(int button, int seconds) {
    hudSkills::runAction(button, static_cast<float>(seconds));
}
