// The hero's quick slots, his casts and his gathering.
#include <algorithm>

#include "Classes/combat/auto_fight.h"
#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/running.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "engine/run/director.h"

namespace {

// Of text table 6.
constexpr int kStillCasting = 33;
constexpr int kTooLittleMp = 116;
constexpr int kTooLittleHp = 117;
constexpr int kNotReady = 118;
constexpr int kIsSilenced = 120;
constexpr int kIsStunned = 121;

constexpr float kSharedCoolDown = 0.1f;  // seconds that all skills wait after one of them
constexpr float kCoolDownMargin = 0.5f;  // so that the server's has ended before

GameResult refusedBy(int text) { return {false, TextParse::getString(6, text)}; }

void tellAutoFightOfSlots() {
    if (AutoFight* const fight = surroundings::autoFight()) fight->initFast();
}

}  // namespace

// ---- Quick slots ----

void User::setAllFast(FastBar* slots) {
    fastSlots_ = slots;
    tellAutoFightOfSlots();
}

std::span<const engine::Ref<Fast>> User::slots() const {
    // Before setAllFast there are no slots: the loops do nothing, and getFast gives null for any
    // number.
    if (!fastSlots_) return {};
    return *fastSlots_;
}

Fast* User::getFast(unsigned slot) const { return slot < slots().size() ? slots()[slot].get() : nullptr; }

SkillFast* User::getSkillFast(unsigned slot) const { return dynamic_cast<SkillFast*>(getFast(slot)); }

SkillFast* User::findSkillFast(u32 skillId) const {
    // Read without a null check, here and in the other loops: an empty slot must hold an NFast, as
    // changeFast sees to. The kind is asked too, so that an item with the same id isn't taken for
    // the skill.
    for (const engine::Ref<Fast>& fast : slots())
        if (fast->id == skillId && fast->isSkillAndSoulFast()) return dynamic_cast<SkillFast*>(fast.get());
    return nullptr;
}

bool User::isOnSlot(const SkillFast& skill, Slot slot) const {
    const SkillFast* const there = getSkillFast(slot);
    return there && there->id == skill.id;
}

void User::changeFast(engine::Ref<Fast> fast, unsigned slot) {
    // Also keeps the exchange below from a null fastSlots_, since there are no slots then.
    if (slot >= slots().size()) return;
    if (!fast) fast = engine::Ref<Fast>::adopt(new NFast);
    const engine::Ref<Fast> former = std::exchange((*fastSlots_)[slot], fast);  // the listener may still show it
    if (fastListener_) fastListener_->fastChanged(fast.get(), static_cast<int>(slot));
    tellAutoFightOfSlots();
}

// ---- Cool-downs ----

void User::upDateCoolDown(unsigned slot, int mode, float seconds) {
    Fast* const fast = getFast(slot);
    if (fast && mode == 0) fast->upDateCd(seconds);
    if (fast && mode == 1) fast->setCdNow(0);
}

void User::finishCoolDown(u32 id) {
    for (const engine::Ref<Fast>& fast : slots())
        if (fast->id == id) fast->setCdNow(0);
}

void User::userSkillCD(float dt) {
    if (skillDelay_ > 0) skillDelay_ -= dt;
    for (const engine::Ref<Fast>& fast : slots()) {
        if (fast->isNull()) continue;
        const auto* const skill = fast->isSkillFast() ? dynamic_cast<const SkillFast*>(fast.get()) : nullptr;
        // With 29 MP a skill that costs 30 is marked unusable; what isn't a skill stays usable.
        // isUsable compares the points itself and doesn't rely on this mark.
        fast->usable = !skill || (getMP() >= skill->mp && getHP() >= skill->hpCost);
    }
}

// Only lengthens: 0.04 seconds left become 0.1, while 3 seconds stay 3. Items are left out.
void User::coolDownAll() {
    for (const engine::Ref<Fast>& fast : slots())
        if (!fast->isNull() && !fast->isItemFast() && fast->getCdNow() < kSharedCoolDown)
            fast->resetCd(kSharedCoolDown);
}

bool User::isAvaible(const Fast* fast) { return fast && fast->getCdNow() <= 0 && fast->usable && fast->isAvailable(); }

// ---- Casting ----

User::Fight User::fightWith(const Unit& unit) const {
    if (!unit.isEnemy() || !unit.isSprite()) return Fight::NoFoe;
    if (unit.getDead()) return Fight::ItIsDead;
    if (!unit.canChoose()) return Fight::CannotBeChosen;
    if (const auto* const player = dynamic_cast<const Player*>(&unit); player && !player->canPK())
        return Fight::ItIsProtected;
    const bool isSheltered =
        userPVPProtect() || userReviveProtect() || (store().getSealBattleFlag() && userSealPVPProtect());
    // His own protection matters against players alone; a monster remains a fair foe.
    return isSheltered && EntityId::isType(unit.getUnitId(), EntityId::kPlayer) ? Fight::HeroIsProtected : Fight::Fair;
}

GameResult User::isUsable(const SkillFast* skill) const {
    if (!skill || isSkilling()) return refusedBy(kStillCasting);
    // A soul skill may be cast in spite of its cool-down here.
    if (!skill->isAvailable() || (!skill->isSoulFast() && skill->getCdNow() > 0)) return refusedBy(kNotReady);
    if (getMP() < skill->mp) return refusedBy(kTooLittleMp);
    if (isRestricted(kSilenced)) return refusedBy(kIsSilenced);
    if (isRestricted(kStunned)) return refusedBy(kIsStunned);
    if (isRestricted(kUnheard)) return {};
    if (getHP() < skill->hpCost) return refusedBy(kTooLittleHp);
    return {true, {}};
}

User::CastResult User::doSkillFast(SkillFast* skill) {
    if (!skill || isFireAction() || !checkCanSkill()) return kRefused;
    const engine::Ref<SkillFast> held(skill);
    // Told apart from a refusal because castOnArrival tries a refused plain attack again, but
    // gives up the chase for this.
    if (skill->targetType == SkillFast::kAtEnemy && getAim() && fightWith(*getAim()) == Fight::HeroIsProtected)
        return kIsProtected;
    if (!isUsable(skill)) return kRefused;
    const bool charges = skill->display.chargeTime != 0;
    // Asked before the cool-downs are touched, so that a cast put off for this costs nothing.
    if (charges && !isStanding()) return kMustStand;

    // Taken before coolDownAll and resetCd, which both may change it; giveBackCoolDown needs the
    // value from before the cast.
    const CoolDown formerCoolDown(skill->getCdNow());
    if (!charges && !isOnSlot(*skill, kPlainAttackSlot)) coolDownAll();
    // A skill of 8 seconds shows 8.5.
    skill->resetCd(skill->display.coolDownTime + kCoolDownMargin);
    doSkill(skill->display, skill->id, getAim());
    // Set after doSkill, so that nothing it writes to cast_ can replace these two.
    cast_.formerCoolDown = formerCoolDown;
    cast_.targetId = targetOf(*skill);
    preAttack(skill->id, cast_.targetId);
    return kCast;
}

u64 User::targetOf(const SkillFast& skill) const {
    const u64 aim = getAim() ? getAim()->getUnitId() : 0;
    const u8 type = EntityId::getType(aim);
    const bool isAlive = type == EntityId::kPlayer || type == EntityId::kMonster || type == EntityId::kBoss;
    switch (skill.targetType) {
        case SkillFast::kAtArea:
            return 0;
        case SkillFast::kAtSelf:
            return getUnitId();
        case SkillFast::kAtAnybody:
            // With an NPC or nothing as his aim, the skill goes to himself.
            return isAlive ? aim : getUnitId();
        default:
            return aim;
    }
}

void User::preAttack(u32 skill, u64 target) {
    // There is room for one cast: a second before the next send replaces the first. Id 0 means
    // that nothing waits, whatever the target says.
    pendingSkillId_ = skill;
    pendingSkillTarget_ = target;
}

void User::processSendSkill() {
    if (pendingSkillId_ != 0) KXSenderHandler::userAttack(std::exchange(pendingSkillId_, 0), pendingSkillTarget_);
}

void User::giveBackCoolDown() {
    // Found by its id, so if the skill has left the slots meanwhile, nothing happens. The short
    // wait that the other skills got isn't taken back.
    if (SkillFast* const skill = findSkillFast(cast_.skill)) skill->setCdNow(cast_.formerCoolDown.secondsLeft());
}

void User::cancelSkill() {
    // Must come before the gathering is cleared below, or the server wouldn't hear that it has
    // been broken off.
    if (cast_.time.left > 0 || gather.left > 0) KXSenderHandler::breakSkill();
    // A gathering that locks him outlasts this; endGatherTime is what ends it.
    if (gatherKind != InteractMetiral::kLocking) {
        gather = {};
        gatherKind = InteractMetiral::kPlain;
        yielding_ = nullptr;
        stopCollecting();
    }
    Player::cancelSkill();
}

bool User::doNextAttack() {
    if (inPlot && !store().isInSingleMode()) return false;
    doSkillFast(getSkillFast(kComboSlot));
    return Player::doNextAttack();
}

void User::setSkillType(int type) {
    if (type == static_cast<int>(ActPack::kPlainAttack)) setBattle(true);
}

void User::soulEffect() {
    const GameMap* const map = surroundings::map();
    if (!map) return;
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShow("xihun", "xihun");
    const KXPoint onScreen = map->mapToScreenCoordinate(getPosition());
    // Turns the map's screen height round: in a window 640 high, a y of 200 becomes 430, ten of
    // them for the offset.
    flash->setPosition(onScreen.x, engine::Director::get().getWinSize().height - onScreen.y - 10);
    flash->setScaleY(-1);
    running::world()->addChild(flash, 100);
}

// ---- Gathering ----

void User::setGathering(InteractMetiral* material) {
    constexpr float kLongestYieldWait = 3;
    // Set now, but countGathering lowers it only while no bar runs, so the three seconds begin
    // after the bar.
    yieldWait_ = kLongestYieldWait;
    gatherDone = false;
    // Before the new material is stored, because it may clear both gatherTarget_ and yielding_.
    cancelSkill();
    gatherTarget_ = yielding_ = material;
    if (!material) return;
    endGatherTime();  // the last one may have locked him
    gatherKind = material->getAniType();
    // Without a time he must not be held: countGathering ends a gathering only after its time has
    // been above zero, so it wouldn't release him.
    if (gatherKind == InteractMetiral::kLocking && material->getInteractTime() > 0) hold(kGathers);
    gather.start(material->getInteractTime());
    channelCaption = material->getInteractDis();
}

// Leaves gatherTarget_ and yielding_ alone: after a full bar he keeps his material and still waits
// for its yield. breakGathering clears those as well.
void User::endGatherTime() {
    release(kGathers);
    gather = {};
    gatherKind = InteractMetiral::kPlain;
}

void User::breakGathering() {
    endGatherTime();
    gatherDone = false;
    yielding_ = nullptr;
    stopCollecting();
}

void User::stopCollecting() { gatherTarget_ = nullptr; }

bool User::awaitsYield() const { return yielding_ && yielding_->canGet() && yieldWait_ > 0; }

void User::yieldHasCome() { yielding_ = nullptr; }

void User::countGathering(float dt) {
    if (gather.left <= 0) {
        yieldWait_ -= dt;
        return;
    }
    const bool walksAway = moveData.moving && gatherKind != InteractMetiral::kLocking;
    // Walking away skips the subtraction and breaks off at once. Otherwise the bar ends in the
    // frame that uses it up: 0.01 seconds left less 0.016 is below zero.
    if (!walksAway && (gather.left -= dt) > 0) return;
    cancelFollow();
    if (walksAway) return breakGathering();
    endGatherTime();
    // Set after the time has been ended, and just for a full bar: breakGathering and a new
    // gathering set it to false.
    gatherDone = true;
}
