/*
 * Leads the hero by making at most one decision per update, in a fixed order: pauses and stop
 * reasons, a gatherable aim, the walk back, a pressed skill, an attack, and last the search for an
 * enemy. Skills are tried in the order of skills_, which initFast rebuilds from the quick slots,
 * and they all start through processSkill. Origin and timer tell when he has strayed; that only
 * raises a flag, which a later update turns into a walk. The hero is fetched anew each time and
 * not kept, as he changes with the map.
 */
#include "Classes/combat/auto_fight.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/combat/get_item_lock.h"
#include "Classes/map/tiles.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/route_requests.h"

namespace {

// Used twice: as the reach of the search for enemies, and as the distance from the origin beyond
// which he has strayed.
constexpr int kHuntingRange = 768;      // pixels
constexpr float kLongestIdlePause = 5;  // seconds
constexpr int kWarSpiritStory = 120;

/// The story gives the hero his first slots one by one.
bool isSlotOpen(unsigned slot) {
    const UserData& player = store();
    const auto after = [&player](int story, int task) {
        // Either the story or the task is enough to open a slot.
        return player.isPlotPlayed(story) || GameWorld::isTaskFinish(task);
    };
    if (slot == 0) return after(4, 15);
    if (slot == 1 || slot == 2) return after(81, 6);
    return slot != User::kWarSpiritSlot || player.isPlotPlayed(kWarSpiritStory);
}

// Also null when the slot holds something other than a skill.
SkillFast* skillOnSlot(unsigned slot) { return dynamic_cast<SkillFast*>(store().fastBar[slot].get()); }

/// Whether his aim is worth attacking.
bool checkTarget(const User& hero) { return hero.getAim() && hero.fightWith(*hero.getAim()) == User::Fight::Fair; }

/// Pressing it would start nothing, or be in vain.
bool isIdle(const SkillFast& skill) { return skill.targetType == SkillFast::kAtAnybody || skill.getCdNow() > 0; }

/// The player has sent him to a place, or to somebody to talk to. He doesn't fight by himself then, or he would never
/// get there.
bool isOnHisWay(const User& hero) {
    const FollowTarget* const run = hero.getAutoRun();
    if (run && !run->steps.empty()) return true;
    if (hero.isLanding() || running::world()->part<RouteRequests>().isAwaited()) return true;
    const FollowTarget* const chase = hero.getFollow();
    if (!chase || chase->skillId || chase->doFollowTarget(hero)) return false;
    // A chase that has no steps and waits to plan again doesn't hold him back, so he may fight
    // meanwhile.
    const bool hasNoWay = chase->steps.empty() && chase->replanTimer > 0;
    return !hasNoWay;
}

/// Drops an enemy that has died. The next one is looked for a tick later.
bool checkTargetDoWait(User& hero) {
    const Unit* const aim = hero.getAim();
    if (!aim || !aim->isEnemy() || !aim->getDead()) return false;
    hero.removeAim();
    return true;
}

void doFindTarget() { running::world()->changeTargetToNearEnemy(kHuntingRange, GameWorld::kMonstersAndMore); }

}  // namespace

AutoFight::AutoFight() { setUser(running::hero()); }

AutoFight::~AutoFight() = default;

void AutoFight::setUser(const User* hero) {
    stopReasons_.reset();  // finger, dialogue and exit were those of the last map
    // Without a hero the old origin stays, but the skills are still read from the slots.
    if (hero) setOrigin(static_cast<int>(hero->getPositionX()), static_cast<int>(hero->getPositionY()));
    initFast();
}

// ---- One decision ----

void AutoFight::update(float dt) {
    User* const hero = running::hero();
    if (closed_ || !hero) return;
    // Comes before the stop reasons, so a pause also runs out while one of them holds him.
    if (paused_) return countPause(dt);
    const bool isBusy = hero->getDead() || !hero->canControl() || store().heroBusyState() != kHeroIsFree;
    if (!isRunning() || isBusy || isOnHisWay(*hero)) return;
    const Unit* const aim = hero->getAim();
    // Ends the tick whatever comes of it: he looks for no enemy while his aim is something to
    // gather.
    if (aim && EntityId::isType(aim->getUnitId(), EntityId::kMaterial)) return gatherAim(*hero);
    // The flag is cleared as it is read, so each finding that he has strayed asks for one walk
    // only.
    if (std::exchange(returnFlag_, false)) return walkBack();
    if (originTime_ > 0) originTime_ -= dt;
    if (castPressedSkill(*hero)) return;

    if (checkTarget(*hero)) {
        // The first tick without a worthy aim thus checks at once how far the fight has drawn him.
        originTime_ = 0;
        return doAttack();
    }
    if (!checkStrayed() && !checkTargetDoWait(*hero)) doFindTarget();
}

void AutoFight::gatherAim(const User& hero) {
    const FollowTarget* const chase = hero.getFollow();
    const bool onHisWay = chase && (!chase->getTarget() || chase->getTarget() == hero.getAim());
    // This runs every tick, so gathering is asked for only while none is under way, he isn't
    // already walking there and it wasn't refused.
    if (hero.gather.left <= 0 && !onHisWay && !GetItemLock::wasRefused())
        running::world()->doOk(/*fromPortrait=*/false);
}

// ---- Pauses ----

void AutoFight::pauseAI() {
    paused_ = true;
    // A second call during a pause starts the count again.
    pausedTime_ = 0;
}

void AutoFight::resumeAI() {
    paused_ = false;
    pausedTime_ = 0;
}

void AutoFight::countPause(float dt) {
    const GameMenu* const menu = GameScene::getInstance()->getGameMenu();
    // The count stands still meanwhile but doesn't begin anew: after 3 seconds, a panel that opens
    // and closes leaves about 2 more.
    if ((menu && menu->getMenuManage()->getController()) || running::world()->getEventFlag() > 0) return;
    if ((pausedTime_ += dt) > kLongestIdlePause) resumeAI();
}

// ---- The hunting ground ----

void AutoFight::setOrigin() {
    if (const User* const hero = running::hero())
        setOrigin(static_cast<int>(hero->getPositionX()), static_cast<int>(hero->getPositionY()));
}

void AutoFight::setOrigin(int x, int y) {
    origin_ = {static_cast<float>(x), static_cast<float>(y)};
    originTime_ = 1;
    // A walk back that is still due was meant for the old origin.
    returnFlag_ = false;
}

int AutoFight::getOriginDistance() const {
    const User* const hero = running::hero();
    return hero ? GameWorld::getDistance(origin_, hero) : 0;
}

bool AutoFight::checkStrayed() {
    // Looks at most once a second, and not at all in a dungeon.
    if (originTime_ > 0 || store().mapKind == map_kind::kDungeon) return false;
    originTime_ = 1;
    returnFlag_ = getOriginDistance() > kHuntingRange;
    return returnFlag_;
}

void AutoFight::walkBack() {
    const UserData& player = store();
    // Outside an instance the flag is used up without a walk, and the hunt goes on from where he
    // is.
    if (!player.isInFB()) return;
    running::world()->setAutoRun(player.mapId, static_cast<u16>(tileOfPixel(origin_.x)),
                                 static_cast<u16>(tileOfPixel(origin_.y)), 0, "", 0);
}

// ---- Skills ----

void AutoFight::initFast() {
    skills_.clear();
    // Counts down from the slot before the combo slot to 0, so higher slots are tried first. The
    // order matters, since doAttack ends with the first skill that starts.
    for (unsigned slot = User::kComboSlot; slot-- > 0;)
        if (SkillFast* const skill = skillOnSlot(slot); skill && isSlotOpen(slot)) skills_.emplace_back(skill);
    // Stands last, as what remains when no other skill can start.
    if (SkillFast* const attack = skillOnSlot(User::kPlainAttackSlot); attack && attack->isSkillFast())
        skills_.emplace_back(attack);
}

void AutoFight::setSoulSkill(bool on) {
    soulSkill_ = on && store().isPlotPlayed(kWarSpiritStory);
    if (!soulSkill_) {
        std::erase_if(skills_, [](const engine::Ref<SkillFast>& skill) { return skill->getIsFightSprite(); });
        return;
    }
    SkillFast* const spirit = skillOnSlot(User::kWarSpiritSlot);
    const bool listed = std::any_of(skills_.begin(), skills_.end(),
                                    [](const engine::Ref<SkillFast>& skill) { return skill->isSoulFast(); });
    // Put in front, so that it is tried before the others, and only if it isn't listed yet.
    if (spirit && spirit->getIsFightSprite() && !listed) skills_.emplace(skills_.begin(), spirit);
}

// Keeps the id and not the skill, which is looked up again at each try because the slots may
// change.
void AutoFight::setFast(const SkillFast* skill) { pressedSkill_ = skill ? std::optional(skill->id) : std::nullopt; }

/// Whether that is all for this tick.
bool AutoFight::castPressedSkill(const User& hero) {
    if (!pressedSkill_) return false;
    // Waits for the running action; the press is kept, and nothing else is decided in this tick.
    if (hero.isFireAction()) return true;
    SkillFast* const skill = hero.findSkillFast(*pressedSkill_);
    const bool cast = skill && processSkill(skill, /*forced=*/true);
    // A skill that is still on a slot but couldn't start stays pressed for the next tick, while
    // this one goes on with the ordinary attack.
    if (cast || !skill) pressedSkill_.reset();
    return cast;
}

void AutoFight::doAttack() {
    // The size is read anew each round, and the extra reference keeps the skill alive even if the
    // list drops it.
    for (std::size_t index = 0; index < skills_.size(); ++index)  // a script that hears of a cast may change the slots
        if (processSkill(engine::Ref(skills_[index]).get(), /*forced=*/false)) return;
}

bool AutoFight::processSkill(SkillFast* skill, bool forced) {
    const User* const hero = running::hero();
    if (!hero || !hero->isUsable(skill)) return false;
    // The war spirit's skill follows its own option, the plain attack needs none, and the others
    // follow canUseSkill_.
    const bool allowed = hero->isOnSlot(*skill, User::kWarSpiritSlot)
                             ? soulSkill_
                             : canUseSkill_ || hero->isOnSlot(*skill, User::kPlainAttackSlot);
    // A forced skill passes over the options and the idle test, but it must still be usable and
    // its area must still reach the aim.
    if (!forced && (!allowed || isIdle(*skill))) return false;
    const bool coversArea = skill->targetType == SkillFast::kAtArea && skill->size.w != 0;
    if (coversArea && hero->getAim() && !isInArea(*skill, hero->getPosition(), hero->getAim()->getPosition()))
        return false;
    return running::world()->doSkillFast(skill, /*warns=*/false, /*faceAim=*/true);
}

bool AutoFight::isInArea(const SkillFast& skill, const engine::Point& caster, const engine::Point& aim) {
    constexpr struct { int x, y; } kForward[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
    const auto forward = kForward[GameWorld::getDirToAim(caster, aim) & 3];
    int halfWidth = static_cast<int>(skill.size.w / 2);
    int halfHeight = static_cast<int>(skill.size.h / 2);
    // An area ahead of the caster turns with him, so width and height change places when he faces
    // along x.
    if (skill.targetRange != 0 && forward.x != 0) std::swap(halfWidth, halfHeight);
    const auto tilesApart = [&skill](float from, int step, float to) {
        // The centre lies targetRange tiles ahead. A caster on column 10 facing +x with range 3
        // has it on 13; a size of 4 by 6 then reaches less than 3 tiles along x, so an aim at 15.5
        // is covered (2.5 is cut to 2) and one at 16 is not.
        const int centre = tileOfPixel(from) + step * skill.targetRange;
        return static_cast<int>(std::abs(static_cast<float>(centre) - to / kTileSize));
    };
    return tilesApart(caster.x, forward.x, aim.x) < halfWidth && tilesApart(caster.y, forward.y, aim.y) < halfHeight;
}
