/*
 * Carries out what the script decides for a monster and reports back to it. update() asks through
 * tell(), and the script can answer with calls such as setState(), doPursuit() or useSkill(). A
 * hit passes through three hands: createDamagedData() leaves it with the world, setDamageData()
 * moves it to one monster, and damagedShow() lands it on the target or the hero. Leaving the map
 * clears game_, so whatever reaches for the world checks it first or relies on hero() having done
 * so.
 */
#include "Classes/script/prologue/single_monster.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/map/game_map.h"
#include "Classes/script/function_targets.h"
#include "Classes/script/prologue/single_user.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"
#include "kxtek/base/random.h"

namespace {

constexpr s64 kChaseMargin = 999;
constexpr int kHomeRange = 2;
constexpr s16 kUsualWaitSeconds = 2;  // as a corpse, and before it is born again
constexpr float kPatrolSeconds = 15;

// patrolDirection() relies on this order: 3 raises x by a tile and 1 lowers it, 2 raises y and 0
// lowers it.
constexpr struct {
    int x, y;
    s16 degree;
} kPatrolSteps[] = {{0, -1, 90}, {-1, 0, 180}, {0, 1, 270}, {1, 0, 0}};  // by direction

/// Hits that scripts have made and no monster has taken yet.
struct LooseHits {
    // The records own the hits, so a pointer handed to a script is good only until a monster takes
    // that hit.
    std::vector<std::unique_ptr<DamagedData>> records;
};

}  // namespace

bool areWithinTiles(const KXPoint& a, const KXPoint& b, s64 columns, s64 rows) {
    // Distances are cut to whole tiles before they are compared: a gap of 2.9 tiles counts as 2
    // and is within a limit of 2, one of 3 tiles is not.
    const auto tiles = [](float pixels) { return std::trunc(std::abs(pixels) / kTileSize); };
    return tiles(a.x - b.x) <= static_cast<float>(columns) && tiles(a.y - b.y) <= static_cast<float>(rows);
}

void pushAlongBlow(UnitSprite& unit) {
    constexpr int kPixels = 9;
    // The unit must have an attack move at this time, since that gives the direction of the push.
    unit.toAttackBack(static_cast<int>(unit.getAttackMove()->getDegree()), kPixels);
}

// ---- Life ----

SingleMonster* SingleMonster::initSingleMonster(GameWorld& world) {
    SingleMonster* const monster = engine::autoreleased(new SingleMonster(world));
    monster->init();
    monster->changeDir(2);
    monster->setState(kHidden);
    monster->setTouchListner(&world);
    monster->setAddSpriteListner(&world);
    return monster;
}

void SingleMonster::initData(int x, int y, int direction) {
    placeAt({static_cast<float>(x), static_cast<float>(y)});
    // Home is kept in tiles though the monster is placed in pixels, so comparisons with its
    // position multiply by kTileSize first.
    origin_ = {static_cast<float>(x / kTileSize), static_cast<float>(y / kTileSize)};
    active_ = canFight_ = true;
    setState(kPresent);
    setVisible(true);
    setMoveData(direction, /*moving=*/false, 0);
    if (deathTimeMax_ == 0) deathTimeMax_ = kUsualWaitSeconds;
    rebornDelay_ = kUsualWaitSeconds;
}

void SingleMonster::onExit() {
    Monster::onExit();
    // From here on tell(), placeAt() and patrol() do nothing and hero() gives null, so a monster
    // that is still referenced somewhere can't reach the world.
    game_ = nullptr;
    target_ = nullptr;  // two may hold each other
}

SingleUser* SingleMonster::hero() const { return game_ ? SingleUser::of(*game_) : nullptr; }

void SingleMonster::placeAt(const KXPoint& point) {
    if (game_) game_->getGameMap()->setSpiritPosition(this, point);
}

void SingleMonster::tell(std::string_view event, float a, float b, Unit* other) {
    if (game_) game_->part<FunctionTargets>().excuteSingleFunction(event, a, b, this, other);
}

void SingleMonster::update(float dt) {
    // The script may remove this monster during the calls below; the reference keeps it alive
    // until the update ends.
    const engine::Ref<SingleMonster> self(this);
    tell("monster_doAI2", static_cast<float>(aiState_), dt, this);
    Monster::update(dt);
    updateSkillCD(dt);
    // The wait holds back "monster_doAI" only. A wait of 0 still costs one update: it falls below
    // zero now, and the script is asked on the next one. After that it is asked each time, until a
    // state sets a new wait or an attack is being shown.
    if (aiWait_ >= 0)
        aiWait_ -= dt;
    else if (!isFireAction())
        tell("monster_doAI", static_cast<float>(aiState_), dt, this);
}

void SingleMonster::setState(int state) {
    aiState_ = state;
    switch (state) {
        case kHidden:
            relation = 1;
            return setVisible(false);
        case kPresent:
            relation = 0;
            aiWait_ = 0;
            return;
        case kPatrols:
            // The first patrol is put off by up to 15 seconds, in hundredths: a draw of 725 waits
            // 7.25 seconds. This keeps monsters from all setting out together.
            patrolWait_ = static_cast<float>(getRandomInt(0, 1500)) / 100;
            [[fallthrough]];
        case kFights:
            aiWait_ = 0;
            return;
        case kGoesHome:
            // Health is restored on setting out, not on arrival, and the script isn't asked again
            // for a second, so the walk can get going.
            setHP(getMaxHP());
            inFight_ = false;
            aiWait_ = 1;
            return doPursuit(origin_);
        case kDead:
            inFight_ = false;
            // The script is next asked what to do with the corpse after this time: 2 seconds as a
            // rule, far longer for a boss.
            aiWait_ = deathTimeMax_;
            return;
        case kParked:
            aiWait_ = rebornDelay_;
            // It waits for its rebirth at the map's zero point, away from its home.
            return placeAt({});
        case kIsAttacked:
            return removeActList();
        default:
            return;
    }
}

void SingleMonster::setUnShow() {
    // The state alone would only make it invisible, so its place, its queued actions and its pose
    // are cleared as well.
    placeAt({});
    removeActList();
    getRoleShow()->toWait();
    setState(kHidden);
}

void SingleMonster::reborn() {
    // This has to come before setDead(false), as it asks whether the monster was dead. A speed
    // that is no longer 0 is kept.
    if (getDead() && moveData.speed == 0) moveData.setSpeed(livingSpeed_);
    setDead(false);
    setHP(getMaxHP());
    getRoleShow()->setVisible(true);
    getRoleShow()->reborn();
    placeAt(tileCentre(static_cast<int>(origin_.x), static_cast<int>(origin_.y)));
}

void SingleMonster::stateEnded(const State& state) { prologueStateEnded(state.kindId, this); }

// ---- Where it is and goes ----

bool SingleMonster::isInOriginArea() const {
    return areWithinTiles(getPosition(), origin_ * kTileSize, kHomeRange, kHomeRange);
}

bool SingleMonster::isInChaseArea() const {
    // With a patrol range of 5 and an attack range of 2, the chase may lead 999 + 5 + 2 = 1006
    // tiles from home in either direction.
    const s64 range = kChaseMargin + patrolRange + attackRange_;
    return areWithinTiles(getPosition(), origin_ * kTileSize, range, range);
}

bool SingleMonster::isInAggroArea() const { return isInAttackArea(hero(), aggroRange); }

bool SingleMonster::isInAttackArea(engine::Node* node, int range) const {
    return node && areWithinTiles(getPosition(), node->getPosition(), range, range);
}

void SingleMonster::doMoveLogic(float dt) {
    // A wait of 0 or less means that no patrol is due, and it isn't counted further; entering
    // kPatrols sets the first one.
    if (patrolWait_ <= 0 || (patrolWait_ -= dt) > 0) return;
    patrolWait_ = kPatrolSeconds;
    patrol();
}

/// Homeward when it has strayed; else any.
int SingleMonster::patrolDirection() const {
    // Take a home at column 10 and a patrol range of 3. At column 15 dx is -5, so direction 1
    // leads back; at column 12 dx is -2, which is near enough, and the row is looked at next.
    const int dx = static_cast<int>(origin_.x) - tileOfPixel(getPositionX());
    const int dy = static_cast<int>(origin_.y) - tileOfPixel(getPositionY());
    if (std::abs(dx) > patrolRange) return dx > 0 ? 3 : 1;
    if (std::abs(dy) > patrolRange) return dy > 0 ? 2 : 0;
    return getRandomInt(0, 4);
}

void SingleMonster::patrol() {
    if (!game_) return;
    const int direction = patrolDirection();
    const auto step = kPatrolSteps[direction];
    int x = tileOfPixel(getPositionX());
    int y = tileOfPixel(getPositionY());
    // Each tile on the way is tested before anything is queued, so one blocked tile cancels the
    // whole walk until the next patrol is due.
    for (int left = getRandomInt(1, 4); left > 0; --left)
        if (game_->getGameMap()->isBlock(x += step.x, y += step.y)) return;
    moveData.setDegree(step.degree);
    for (const u8 kind : {ActPack::kWalk, ActPack::kArrive})
        game_->addMove(this, kind, tileCorner(x, y), static_cast<s16>(direction), moveData.speed, step.degree);
}

void SingleMonster::doPursuit(const KXPoint& tile) {
    removeActList();
    createRoots(tile * kTileSize);
    // With nothing queued a unit takes its waiting pose, but is still counted as moving.
    if (actList.empty()) setMoveData(getDirection(), /*moving=*/false, 0);
}

void SingleMonster::createRoots(const KXPoint& point) {
    FollowTarget::createSmoothRoots(actList, getPosition(), point);
    // The route is made without being told a speed, so each part of it gets the monster's own.
    for (std::size_t index = 0; index < actList.size(); ++index) actList[index].speed = moveData.speed;
}

// ---- Skills ----

int SingleMonster::getSkillID(int index) const {
    return index >= 0 && index < getSkillSize() ? skills_[static_cast<std::size_t>(index)].id : -1;
}

bool SingleMonster::isSkillReady(int index) const {
    if (index < 0 || index >= getSkillSize()) return false;
    const MonsterSkill& skill = skills_[static_cast<std::size_t>(index)];
    // The count starts at 0, so a new monster has to wait out the full cooldown before its first
    // use of a skill.
    return skill.sinceUse >= skill.cdMaxTime && getMP() >= skill.mp;
}

void SingleMonster::updateSkillCD(float seconds) {
    for (MonsterSkill& skill : skills_) skill.sinceUse += seconds;
}

int SingleMonster::useSkill(int index) {
    // The hero is needed even when another unit is the target, because his id goes into the
    // attack. His presence also proves that game_ is set, which doSkillEffect() uses unchecked.
    return hero() && isSkillReady(index) ? doSkillEffect(skills_[static_cast<std::size_t>(index)]) : kNotReady;
}

SingleMonster::SkillResult SingleMonster::doSkillEffect(MonsterSkill& skill) {
    Unit* const foe = getTarget() ? getTarget() : hero();
    // When the foe is too far away nothing is shown, and neither mana nor cooldown is spent. A
    // skill of range 0 reports kCast even so; the others report that the monster has to come
    // closer.
    if (!isInAttackArea(foe, skill.range)) return skill.range != 0 ? kOutOfRange : kCast;

    removeActList();
    const u64 heroId = hero()->getUnitId();
    if (skill.anim != 0)
        game_->spSkilledAnimi(getUnitId(), 0, {skill.anim, skill.sound, getDirection()});
    else if (skill.targetAnim != 0)
        game_->spSkilledAnimi(heroId, 0, {skill.targetAnim, skill.sound, getDirection()});
    const auto direction = static_cast<s16>(GameWorld::getDirToAim2(getPosition(), foe->getPosition()));
    game_->spActAddAttack(ActPack::kAttack, getPosition() * (1.0f / kTileSize), direction, getUnitId(),
                          skill.cast != 0 ? static_cast<u32>(skill.id) : ActPack::kPlainAttack,
                          {.castType = skill.cast}, heroId);
    skill.sinceUse = 0;
    // The numbers are unsigned; isSkillReady() has made sure that there is enough mana to
    // subtract.
    setMP(getMP() - skill.mp);
    return kCast;
}

// ---- Hits ----

DamagedData* SingleMonster::createDamagedData(int amount, bool critical, int kind, int tag) {
    if (!game_) return nullptr;
    // Each record is allocated by itself, so its address holds while the vector grows.
    DamagedData& damage = *game_->part<LooseHits>().records.emplace_back(std::make_unique<DamagedData>());
    damage.value = static_cast<u32>(amount);
    damage.critical = critical;
    damage.kind = static_cast<u8>(kind);
    damage.skillId = tag;
    return &damage;
}

void SingleMonster::setDamageData(DamagedData* damage) {
    if (!game_) return;
    auto& loose = game_->part<LooseHits>().records;
    // The pointer is only compared with those in the store and not followed, so one that isn't
    // found there does no harm.
    const auto own = std::ranges::find(loose, damage, &std::unique_ptr<DamagedData>::get);
    if (own == loose.end()) return;
    // Copied before the erase destroys the record. A hit that was still pending is replaced.
    pendingHit_ = **own;
    loose.erase(own);
}

void SingleMonster::damagedShow(int) {
    // Emptied at once, so a second call without a new hit lands nothing. The hit is used up even
    // if the target turns out to be one that can't take it.
    const std::optional<DamagedData> hit = std::exchange(pendingHit_, std::nullopt);
    if (!hit) return;
    if (!getTarget() || getTarget() == hero()) return hitHero(*hit);
    // hpChange() calls the script, which may remove the target; the reference keeps it alive for
    // the call after that.
    const engine::Ref<SingleMonster> other = dynamic_cast<SingleMonster*>(getTarget());
    if (!other) return;
    other->hpChange(*hit, this);
    other->removeActList();
}

void SingleMonster::hitHero(DamagedData damage) {
    const engine::Ref<SingleUser> victim = hero();
    if (!victim) return;
    damage.heroFlag = true;
    victim->hpChange(damage, this);
    victim->removeActList();
    victim->setBattle(true);
    if (const GameScene* const scene = GameScene::getInstance(); scene && scene->getGameMenu())
        scene->getGameMenu()->setWarning(false);
    // The hero keeps an aim that he already has, and doesn't take one at a monster that is dead or
    // off the map.
    if (!victim->getAim() && game_ && !getDead()) victim->setAim(this);
}

void SingleMonster::hpChange(const DamagedData& damage, Unit* attacker) {
    if (getDead()) return;
    if (damage.isHit()) {
        inFight_ = true;
        // Taking the smaller value keeps the unsigned health from wrapping: with 30 left, a hit of
        // 50 subtracts 30 and leaves 0.
        setHP(getHP() - std::min(getHP(), damage.value));
        if (getHP() == 0) {
            // Saved before toDeath(), because reborn() has to give the speed back.
            livingSpeed_ = moveData.speed;
            toDeath(nullptr);
            setState(kDead);
            if (SingleUser* const user = hero(); user && user->getAim() == this) user->removeAim();
        }
    }
    // A blow that misses gets here too, so it is shown and the script hears of it. After a deadly
    // one the state is already kDead when the script is told.
    addDamageData(damage);
    setPhysicEffect(damage.critical == 1);
    tell("unit_onHurt", static_cast<float>(damage.skillId), static_cast<float>(damage.value), attacker);
}

void SingleMonster::spriteActionEventCall(int event) {
    if (event == kAttackBack) pushAlongBlow(*this);
}

// Off the map no target is accepted, as onExit() has already run and would no longer break a
// circle of references.
void SingleMonster::setTarget(Unit* unit) { target_ = game_ ? unit : nullptr; }

Unit* SingleMonster::getTarget() const { return target_ && target_->getParent() ? target_.get() : nullptr; }

void SingleMonster::setCounterAttackID(u64 unitId) {
    if (inFight_) return;
    counterAttackId_ = unitId;
    // Entering this state drops the queued actions but leaves the wait as it is.
    setState(kIsAttacked);
}

void SingleMonster::clearCounterAttackID() {
    counterAttackId_ = 0;
    // A fight that has begun in the meantime keeps its state; otherwise patrolling starts over
    // with a new random wait.
    if (!inFight_) setState(kPatrols);
}
