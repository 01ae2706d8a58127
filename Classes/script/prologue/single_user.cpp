/*
 * Runs the hero of the offline prologue, working out locally what his skills cost, whom they reach
 * and what hits do. A pending skill goes from processSendSkill to takeEffect, at once or, if it
 * has to charge, by way of charged_ and toSkillFire. takeEffect pays for it and caculateSkillArea
 * names the monsters reached to the script; the damage itself is dealt by damagedShow and
 * damagedShowDirect. setSingleData must run first, since it sets game_ and the attributes; onExit
 * clears game_, and what needs the world does nothing without it.
 */
#include "Classes/script/prologue/single_user.h"

#include <algorithm>
#include <cmath>

#include "Classes/combat/skill_element.h"
#include "Classes/combat/state_order.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/map/game_map.h"
#include "Classes/script/function_targets.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/script/prologue/single_settings.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/surroundings.h"
#include "Classes/world/game_world.h"

namespace {

constexpr u32 kPowerSkill = 998;          // takes all his power
constexpr u32 kAimedSkills[] = {14, 15};  // the script hears of them once, whatever they hit
constexpr u8 kNoFireAction = 255;
constexpr u64 kChannelStateId = 5000;
constexpr s16 kOfflineDashSpeed = 160;
constexpr u32 kHealingShown = 3000;
constexpr int kFullDamage = 10'000;
constexpr int kHeroHurtTag = 1000;

DamagedData rollDamage(int min, int max, int critical, int defence, int percent = kFullDamage, int addition = 0) {
    return *KXUtilExt::getInstance()->createDmg(min, max, critical, defence, percent, addition);
}

// The sum is made in 64 bits so that it can't wrap: 5 with an amount of -10 gives 0, not a huge
// number.
u32 addedUpTo(u32 value, int amount, u32 maximum) {
    return static_cast<u32>(std::clamp<s64>(s64{value} + amount, 0, maximum));
}

void playSoundOf(const SkillConfig* config) {
    if (config && config->sound != 0) GameSoundSystem::getInstance()->playSkillEffect(config->sound);
}

}  // namespace

// ---- Life ----

SingleUser::SingleUser() = default;
SingleUser::~SingleUser() = default;

SingleUser* SingleUser::initSingleUser() {
    SingleUser* const hero = engine::autoreleased(new SingleUser);
    hero->init();
    hero->getRoleShow()->changeDir(2);
    return hero;
}

SingleUser* SingleUser::of(const GameWorld& world) { return dynamic_cast<SingleUser*>(world.getUser()); }

void SingleUser::setSingleData() {
    const SingleSettings own("userData");
    game_ = dynamic_cast<GameWorld*>(world());
    sendPosEnabled_ = false;
    setWeaponType(1);
    setLevel(1);
    setMaxHP(own.natural("maxHp"));
    setMaxMP(own.natural("maxMp"));
    // The maxima have to be set before this, as he starts with full life and mana.
    setHP(getMaxHP());
    setMP(getMaxMP());
    moveData.setSpeed(static_cast<s16>(own.whole("moveSpeed")));
    speedFactor = own.real("weaponSpeed");
    recovery_.hp = static_cast<s16>(own.whole("hpRecover"));
    recovery_.mp = static_cast<s16>(own.whole("mpRecover"));
    recovery_.wait.start(own.real("recoverTimeMax"));

    reset();
    PlayerSprite::Equipment equipment = getPlayerSprite()->getEquipArray();
    equipment[PlayerSprite::kWeapon] = 1;
    setEquipArray(equipment);
    store().clearFast();

    // The values are matched by position, so their order must be that of the fields of attributes.
    attributes = {own.whole("phyMinDmg"),  own.whole("phyMaxDmg"),  own.whole("magMinDmg"),
                  own.whole("magMaxDmg"),  own.whole("phyCrit"),    own.whole("magCrit"),
                  own.whole("phyDefense"), own.whole("magDefense"), own.whole("addPercentage")};
}

void SingleUser::onExit() {
    User::onExit();
    game_ = nullptr;
    areaList_.clear();
}

void SingleUser::processSendPos() {
    if (sendPosEnabled_) User::processSendPos();
}

void SingleUser::update(float dt) {
    // Keeps him alive through all three steps, even if something in User::update lets go of him.
    const engine::Ref<SingleUser> self(this);
    User::update(dt);
    recover(dt);
    strikeWhileChannelling(dt);
}

void SingleUser::recover(float dt) {
    Timed& wait = recovery_.wait;
    // The wait goes down only in the last test, so it stands still while he is dead, and one that
    // is not above 0 means no recovery at all.
    if (wait.left <= 0 || getDead() || (wait.left -= dt) > 0) return;
    wait.left = wait.total;
    setHP(addedUpTo(getHP(), recovery_.hp, getMaxHP()));
    setMP(addedUpTo(getMP(), recovery_.mp, getMaxMP()));
    hudPortrait::updateHPMP();
}

// ---- Skills ----

void SingleUser::initSingleFast(const std::array<int, 5>& skillIds) {
    // The first id goes to the plain attack, the second to the combo and the other three to slots
    // 0 to 2.
    constexpr unsigned kSlots[] = {kPlainAttackSlot, kComboSlot, 0, 1, 2};
    // A null entry marks the end of the slots, while an empty slot has an entry for which isNull
    // is true.
    for (unsigned slot = 0; const Fast* const entry = getFast(slot); ++slot)
        if (!entry->isNull()) changeFast(nullptr, slot);
    for (std::size_t index = 0; const int id : skillIds) {
        changeFast(KXUtilExt::getInstance()->xmlCreateFast(/*available=*/true, Fast::kSkill, static_cast<u32>(id)),
                   kSlots[index++]);
        addSkillCfg(id);
    }
}

void SingleUser::addSkillCfg(int id) {
    const SingleSettings skill("fast_", id);
    // The settings give both times in tenths of a second: a maxtime of 30 is kept as 3 seconds.
    skillConfigs_.push_back({.id = static_cast<u32>(id),
                             .anim = static_cast<u16>(skill.whole("anim")),
                             .sound = static_cast<u16>(skill.whole("sound")),
                             .type = static_cast<u8>(skill.natural("type")),
                             .maxtime = skill.real("maxtime") / 10,
                             .time = skill.real("time") / 10});
}

void SingleUser::addSkillCfg(u32 id, u16 anim, u16 sound) {
    // A known id is overwritten here, and type and times keep their values.
    const auto known = std::ranges::find(skillConfigs_, id, &SkillConfig::id);
    SkillConfig& config = known != skillConfigs_.end() ? *known : skillConfigs_.emplace_back();
    config.id = id;
    config.anim = anim;
    config.sound = sound;
}

const SkillConfig* SingleUser::getSkillConfig(u32 id) const {
    // The first entry with the id counts. The pointer leads into skillConfigs_, so don't keep it
    // while entries are added.
    const auto found = std::ranges::find(skillConfigs_, id, &SkillConfig::id);
    return found == skillConfigs_.end() ? nullptr : &*found;
}

std::optional<unsigned> SingleUser::slotOfSkill(u32 skillId) const {
    for (unsigned slot = 0; getFast(slot); ++slot)
        if (const SkillFast* const skill = getSkillFast(slot); skill && skill->id == skillId) return slot;
    return std::nullopt;
}

void SingleUser::processSendSkill() {
    // Both are emptied as they are read, so a skill is handled once even if a later step returns
    // early.
    const u32 skillId = std::exchange(pendingSkillId_, 0);
    const u64 targetId = std::exchange(pendingSkillTarget_, 0);
    if (skillId == 0) return;
    if (skillId == kPowerSkill) setPower(0);
    const std::optional<unsigned> slot = slotOfSkill(skillId);
    if (!slot) return;
    // A skill that charges has no effect yet and costs no mana; toSkillFire picks it up from
    // charged_.
    if (getSkillFast(*slot)->display.chargeTime != 0) {
        charged_ = {skillId, targetId};
        return;
    }
    if (targetId == 0) playSoundOf(getSkillConfig(skillId));
    // The second attack action starts no new cooldown.
    takeEffect(*slot, targetId, /*coolsDown=*/getPlayerSprite()->getAction() != PlayerSprite::kSecondAttack);
}

void SingleUser::toSkillFire(u8 kind) {
    if (kind == kNoFireAction) {
        cast_.display.flyEffect1 = 0;
        // The qualified call goes past the override in this class, so charged_ is left as it is.
        return UnitSprite::cancelSkill();  // or he would charge for ever
    }
    // Taken out before the base class runs, so that nothing it sets off can fire the same charge
    // again.
    const Charge charge = std::exchange(charged_, {});
    Player::toSkillFire(kind);
    if (charge.skillId == 0) return;
    if (const std::optional<unsigned> slot = slotOfSkill(charge.skillId))
        takeEffect(*slot, charge.targetId, /*coolsDown=*/true);
    // Looked up only after takeEffect, so entries added meanwhile can't leave the pointer
    // dangling.
    const SkillConfig* const config = getSkillConfig(charge.skillId);
    // Without a target just the sound is played; with one, the world gets animation, sound and
    // direction together.
    if (charge.targetId == 0) return playSoundOf(config);
    if (game_ && config)
        game_->spSkilledAnimi(charge.targetId, charge.skillId, {config->anim, config->sound, getDirection()});
}

void SingleUser::cancelSkill() {
    User::cancelSkill();
    charged_ = {};
}

void SingleUser::takeEffect(unsigned slot, u64 targetId, bool coolsDown) {
    if (!game_) return;
    // The slot must hold a skill, which both callers ensure through slotOfSkill. The reference
    // keeps it alive until the last use below.
    const engine::Ref<SkillFast> skill = getSkillFast(slot);  // the script may change the slots
    const SkillConfig* const config = getSkillConfig(skill->id);
    if (config) setAddSkill(*config, slot);
    // The cost is cut to what he has, since unsigned mana would wrap: 5 mana and a cost of 8 leave
    // 0.
    setMP(getMP() - std::min(getMP(), skill->mp));
    hudPortrait::updateHPMP();
    if (coolsDown) upDateCoolDown(slot, 0, skill->display.coolDownTime);

    // Most kinds are measured from where he stands. A kAroundTarget skill is measured from its
    // target, and if that can't be found the script hears nothing.
    if (!config || config->type != SkillConfig::kAroundTarget)
        caculateSkillArea(*skill, targetId, getPosition(), /*atTarget=*/false);
    else if (const Unit* const target = targetId != 0 ? game_->getSpFromId(targetId) : nullptr)
        caculateSkillArea(*skill, targetId, target->getPosition(), /*atTarget=*/true);
}

void SingleUser::setAddSkill(const SkillConfig& config, unsigned slot) {
    if (config.type == SkillConfig::kChannel) {
        // Replaces a channel still running. strikeWhileChannelling counts it down, also when there
        // is no animation to show.
        channelled_ = {.slot = slot, .left = config.maxtime, .tick = config.time};
        if (config.anim == 0) return;
        // The duration goes back to tenths of a second, 3 seconds giving 30, and is at least 1.
        game_->spStateAdd(getUnitId(), {.stateId = kChannelStateId,
                                        .kindId = slot,
                                        .effect = config.anim,
                                        .duration = static_cast<u32>(std::clamp(config.maxtime * 10, 1.0f, 1e6f))});
    } else if (config.type == SkillConfig::kDash && getAim()) {
        // Without an aim there is no place to dash to, and the branch is passed over.
        game_->addPlayerMove(ActPack::kDash, getAim()->getPosition(), static_cast<s16>(getDirection()), getRoleId(),
                             kOfflineDashSpeed, ActPack::kDegreeOfFacing);
    } else if (config.type == SkillConfig::kHealingNumber) {
        // Adds a healing number to his damage data; his life isn't changed here.
        addDamageData({.kind = DamagedData::kRecoveryHp, .value = kHealingShown});
    }
}

void SingleUser::strikeWhileChannelling(float dt) {
    if (channelled_.left <= 0) return;
    channelled_.left -= dt;
    // A channel without a tick still runs out but strikes nothing, and the division below never
    // sees 0.
    if (channelled_.tick <= 0) return;
    // Counts the whole ticks still to come, and a change of that count is a strike. With a tick of
    // 1, going from 2.01 to 1.99 seconds left turns 2 into 1 and strikes once, however long the
    // frames are.
    const float ticksLeft = std::trunc(std::max(channelled_.left, 0.0f) / channelled_.tick);
    if (ticksLeft == channelled_.tickIndex) return;
    channelled_.tickIndex = ticksLeft;
    if (const engine::Ref<SkillFast> skill = getSkillFast(channelled_.slot))
        caculateSkillArea(*skill, 0, getPosition(), /*atTarget=*/false);
}

SingleMonster* SingleUser::checkTarget() const {
    auto* const monster = dynamic_cast<SingleMonster*>(getAim());
    return monster && !monster->getDead() ? monster : nullptr;
}

// ---- Hits ----

void SingleUser::damagedShow(SingleMonster& monster, u32 skillId) {
    const Fast* const plain = getFast(kPlainAttackSlot);
    // The plain attack deals full damage with nothing added; other skills use his percentage and
    // added value.
    const bool isPlain = plain && plain->id == skillId;
    strike(monster, rollDamage(attributes.phyMinDmg, attributes.phyMaxDmg, attributes.phyCrit, monster.getPhyDefense(),
                               isPlain ? kFullDamage : attributes.addPercentage, isPlain ? 0 : attributes.addValue));
}

void SingleUser::damagedShowDirect(int amount, int kind, int critical, int tag, Unit* unit, int sound, int effect) {
    const engine::Ref<SingleMonster> monster = dynamic_cast<SingleMonster*>(unit);
    // Only an offline monster or the hero himself can be hit this way.
    if (!monster && unit != this) return;
    // The same amount as minimum and maximum leaves no spread to roll between.
    DamagedData damage = monster ? rollDamage(amount, amount, critical, monster->getMagDefense())
                                 : rollDamage(amount, amount, attributes.phyCrit, attributes.phyDefense);
    damage.kind = static_cast<u8>(kind);
    damage.skillId = tag;
    if (monster) {
        strike(*monster, damage);
        return showHitEffect(*monster, sound, effect);
    }
    damage.heroFlag = true;
    // A hit on him that came to nothing is turned into one of 1 point.
    if (damage.kind == DamagedData::kNothing && damage.value == 0) {
        damage.kind = DamagedData::kHit;
        damage.value = 1;
    }
    hpChange(damage, this);
    removeActList();
    showHitEffect(*this, sound, effect);
}

void SingleUser::strike(SingleMonster& monster, const DamagedData& damage) {
    // hpChange may remove the monster from the world, yet it is still needed below.
    const engine::Ref<SingleMonster> held(&monster);
    monster.hpChange(damage, this);
    // Both get the angle of the line between them, so blow and recoil lie on one line.
    const float degree = fixDegree(getPosition(), monster.getPosition());
    monster.getAttackMove()->setDegree(degree);
    getAttackMove()->setDegree(degree);
    monster.removeActList();
    monster.getRoleShow()->toHurt();
}

void SingleUser::showHitEffect(UnitSprite& unit, int sound, int effect) {
    if (!game_) return;
    SkillElement* const element = SkillElement::initSkillElement(unit.getDirection(), &unit, nullptr);
    element->setShow(static_cast<u16>(sound), static_cast<u16>(effect), getUnitId());
    element->setPosition(unit.getPosition());
    game_->addSp(element, /*listed=*/false, kUnitLayer);
}

void SingleUser::hpChange(DamagedData damage, Unit* attacker) {
    // He can't die here. With 50 life, damage of 20 leaves 30, while 50 or more leaves 1 and is
    // shown and reported as 0.
    if (damage.value < getHP()) {
        setHP(getHP() - damage.value);
    } else if (damage.value != 0) {
        setHP(1);
        damage.value = 0;
    }
    addDamageData(damage);
    setPhysicEffect(damage.critical == 1);
    hudPortrait::updateHPMP();
    if (!game_) return;
    // The offset marks the hero as the one hurt: a tag of 7 reaches the script as 1007.
    game_->part<FunctionTargets>().excuteSingleFunction("unit_onHurt",
                                                        static_cast<float>(damage.skillId) + kHeroHurtTag,
                                                        static_cast<float>(damage.value), attacker, this);
}

void SingleUser::powerChange(int amount) {
    // A negative amount takes power away, down to 0.
    setPower(addedUpTo(getPower(), amount, getMaxPower()));
    hudPortrait::updateHPMP();
}

void SingleUser::spriteActionEventCall(int event) {
    // The push is handled before the base class gets the event.
    if (event == kHit) pushAlongBlow(*this);
    User::spriteActionEventCall(event);
}

// ---- Areas ----

SingleUser::Monsters SingleUser::monstersAround(const KXPoint& centre, int width, int height) const {
    Monsters found;
    if (!game_ || width == 0) return found;
    // Distances are taken from the corner of the centre's tile, so where he stands within the tile
    // doesn't matter. The halves are whole numbers: a width of 5 reaches 2 tiles to each side.
    const KXPoint corner = tileCorner(tileOfPixel(centre.x), tileOfPixel(centre.y));
    for (const auto& unit : game_->getAllSprite()) {
        auto* const monster = dynamic_cast<SingleMonster*>(unit.get());
        if (monster && monster->isLive() && areWithinTiles(corner, monster->getPosition(), width / 2, height / 2))
            found.emplace_back(monster);
    }
    return found;
}

int SingleUser::calculateArea(int /*kind*/, int width, int height, Unit* centre) {
    // The list is kept for getAreaMonster, whose indexes run from 0 to the returned count less
    // one. Each call replaces it.
    areaList_ = monstersAround((centre ? centre : this)->getPosition(), width, height);
    // The unit in the middle is not counted; with no centre given nothing is taken out.
    std::erase_if(areaList_, [centre](const auto& monster) { return monster.get() == centre; });
    return static_cast<int>(areaList_.size());
}

Unit* SingleUser::getAreaMonster(int index) const {
    if (index < 0 || index >= std::ssize(areaList_)) return nullptr;
    Unit* const monster = areaList_[static_cast<std::size_t>(index)].get();
    // A monster that has left the world since the list was made gives null, and the other indexes
    // don't shift.
    return monster->getParent() ? monster : nullptr;
}

void SingleUser::caculateSkillArea(const SkillFast& skill, u64 targetId, const KXPoint& point, bool atTarget) {
    if (!game_) return;
    auto* const target = dynamic_cast<SingleMonster*>(game_->getSpFromId(targetId));
    Monsters reached;
    // These skills put in exactly one entry, even a null one, so the script is called once with or
    // without a target.
    if (std::ranges::count(kAimedSkills, skill.id) != 0)
        reached.emplace_back(target);
    else if ((atTarget || skill.targetType == SkillFast::kAtArea) && skill.size.w != 0)
        reached = monstersAround(point, static_cast<int>(skill.size.w), static_cast<int>(skill.size.h));
    else if (target)
        reached.emplace_back(target);

    FunctionTargets& script = game_->part<FunctionTargets>();
    const std::string skillId = std::to_string(skill.id);
    // The loop runs over its own list, so the script may add or remove units of the world
    // meanwhile.
    for (const auto& monster : reached) script.excuteSingleFunction("useSkill", skillId, monster.get(), 0);
}

void SingleUser::moveDirect(int x, int y, int speed, Unit* unit) {
    // x and y are map pixels, divided here to find the tile; a blocked tile means no move at all.
    if (!game_ || !unit || game_->getGameMap()->isBlock(x / kTileSize, y / kTileSize)) return;
    const KXPoint to{static_cast<float>(x), static_cast<float>(y)};
    const auto direction = static_cast<s16>(getMoveDirection(unit->getPositionX(), unit->getPositionY(), to.x, to.y));
    // The walk must be queued before the arrival, both for the same place.
    for (const u8 kind : {ActPack::kWalk, ActPack::kArrive})
        game_->spActAddMove(kind, to, direction, unit->getUnitId(), static_cast<s16>(speed));
}
