// The skills of an animated unit, and the buffs on it.
#include <algorithm>
#include <cmath>

#include "Classes/combat/skill_element.h"
#include "Classes/units/actors/buffer_icon.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/actors/unit_sprite.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/unit_tags.h"

namespace {

constexpr int kEffectZOrder = 100;

/// How long a charge or a channel of so many tenths lasts here: the server's word that it is over takes a while.
float localSeconds(float tenths) { return tenths > 0 ? tenths / 10 + 0.3f : 0; }

}  // namespace

// ---- Skills ----

void UnitSprite::toAttack() {
    // cancelSkill ends in toWait, so a running channel has to be cancelled before the attack pose
    // is set, not after. A charge is left alone here.
    cancelChannel();
    setBattle(true);
    figure_->setAttackAction();
}

void UnitSprite::doSkill(const SkillDisplay& display, u32 skill, Unit* target) {
    // The whole cast is replaced, so whatever the last skill left in it is gone. All later steps
    // read the skill from here.
    cast_ = {.skill = skill, .display = display};
    // The channel's glow is only a fallback, tried when the skill has neither sound nor effect for
    // its charge.
    if (!resetEffect(display.chargeEffect0, display.chargeEffect1))
        resetEffect(display.channelEffect0, display.channelEffect1);
    // The aim has to stand before the skill fires, because without a charge startFlySkill asks for
    // it within this same call. Without a target the previous aim stays.
    if (target) setAim(target);
    if (display.castType == 0) {
        setBattle(true);
        toWait();
    }
    // Without a charge the skill fires at once. Otherwise skillCharging fires it when the time is
    // up.
    if (display.chargeTime == 0) return toSkillFire(display.castType);
    cast_.phase = Cast::kCharging;
    // A charge of 20 tenths runs for 20 / 10 + 0.3 = 2.3 seconds.
    cast_.time.start(localSeconds(display.chargeTime));
    figure_->toCharger();
}

SkillElement* UnitSprite::makeEffect(u16 sound, u16 effect, int facing) {
    SkillElement* const element = SkillElement::initSkillElement(facing, this, world());
    element->setShow(sound, effect, getUnitId());
    return element;
}

/// The glow that lasts until the skill is released. False when the skill has none of this pair.
bool UnitSprite::resetEffect(u16 sound, u16 effect) {
    // The check comes before the removal: a pair of zeros leaves the present glow standing, so
    // that doSkill can try the next pair.
    if (!sound && !effect) return false;
    removeChildByTag(unit_tag::kSkillGlow);
    SkillElement* const glow = makeEffect(sound, effect, getDirection());
    glow->setIsBuff(true);
    addChild(glow, kEffectZOrder, unit_tag::kSkillGlow);
    return true;
}

void UnitSprite::addEffect(u16 effect, int facing, u16 sound) {
    // An element brings its sound along. The sound is played directly only when there is nothing
    // to show, so it isn't heard twice.
    if (effect) return addChild(makeEffect(sound, effect, facing), kEffectZOrder);
    if (sound) playEffectSound(sound);
}

void UnitSprite::resetZorder() {
    if (engine::Node* const glow = getChildByTag(unit_tag::kSkillGlow)) reorderChild(glow, kEffectZOrder);
}

// Counts down the one clock that charge and channel share. During a charge the unit also keeps
// turning by resetDirection; in a channel it doesn't.
void UnitSprite::skillCharging(float dt) {
    if (cast_.phase == Cast::kOver) return;
    if (cast_.phase == Cast::kCharging) resetDirection();
    if ((cast_.time.left -= dt) > 0) return;
    if (cast_.phase == Cast::kChannelling) return cancelSkill();
    // The charge can't fire twice, since letGo moves the phase on to channelling or over.
    toSkillFire(cast_.display.castType);
}

void UnitSprite::toSkillFire(u8 kind) {
    setBattle(true);
    const u32 sound = figure_->setSkillFireAction(kind, 0);
    // This also takes away the glow of the charge.
    showCastEffect(/*withAnimation=*/true);
    if (sound) playEffectSound(sound);
    letGo();
}

/// What is left of the skill is its projectile and its channel.
void UnitSprite::letGo() {
    cast_.fired = true;
    startFlySkill();
    // This decides the phase that the next line asks for, so the order matters. A channel of 15
    // tenths lasts 1.8 seconds; one of 0 gives 0 seconds, and the cast is over.
    resetChannelTime(localSeconds(cast_.display.channelTime));
    if (cast_.phase == Cast::kChannelling) figure_->toChannel();
}

void UnitSprite::resetChannelTime(float seconds) {
    cast_.phase = seconds > 0 ? Cast::kChannelling : Cast::kOver;
    cast_.time.start(seconds);
}

void UnitSprite::showCastEffect(bool withAnimation) {
    removeChildByTag(unit_tag::kSkillGlow);
    const SkillDisplay& display = cast_.display;
    // Without animation a skill that has a picture shows nothing and stays silent too. One without
    // a picture still plays its sound, since addEffect then gets 0 as the effect.
    if (withAnimation || !display.skillEffect1) addEffect(display.skillEffect1, getDirection(), display.skillEffect0);
}

void UnitSprite::startFlySkill() {
    const SkillDisplay& display = cast_.display;
    if (!display.flyEffect1 || !world()) return;
    world()->createFlySkill(this, getAim(), static_cast<int>(cast_.skill), display.flyEffect1, display.flyEffect0);
}

// The flash becomes part of the world and not a child of the unit, so it stays at its place. Its
// look comes from the last skill given to doSkill, even when that cast is over.
void UnitSprite::createSkillElement(const KXPoint& at) {
    if (!world()) return;
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill(getDirection());
    flash->setShow(cast_.display.skillEffect0, cast_.display.skillEffect1);
    flash->setPosition(at);
    flash->setAddSpriteListner(world());
    world()->addSp(flash, /*listed=*/false, kUnitLayer);
}

void UnitSprite::cancelSkill() {
    // Zero seconds set the phase to over, which ends a charge as well as a channel, and
    // skillCharging does nothing from then on.
    resetChannelTime(0);
    channelCaption.clear();
    removeChildByTag(unit_tag::kSkillGlow);
    // The poses of charging and channelling count as attacks, but never end by themselves.
    if (figure_->isFireAction() && figure_->canStopAction()) forceWait();
    toWait();
}

void UnitSprite::cancelChannel() {
    if (cast_.phase == Cast::kChannelling) cancelSkill();
}

// ---- Buffs ----

State* UnitSprite::getStateFromUID(u64 stateId) const {
    for (const engine::Ref<State>& state : states_)
        if (state->getUnitId() == stateId) return state.get();
    return nullptr;
}

void UnitSprite::addBuff(State* state) {
    // A state whose id is already here only renews the one that is held: there is no second child,
    // icon or call to the listener.
    if (State* const known = getStateFromUID(state->getUnitId())) return known->renew(*state);
    state->createShow(this, world());
    states_.emplace_back(state);
    addChild(state, kEffectZOrder);
    if (buffListener_) buffListener_->addBuffer(state);
    addBuffIcon(state);
    if (state->avatarId > 0) changeAvatar(static_cast<u16>(state->avatarId));
}

void UnitSprite::removeBuff(u64 stateId, u32 count) {
    // This reference keeps the state alive while removeState takes it out of the list and off the
    // unit and still reads from it afterwards.
    const engine::Ref<State> state = getStateFromUID(stateId);
    if (!state) return;
    if (count == 0) return removeState(state.get());
    if (state->avatarId != 0) removeAvatar(static_cast<u16>(state->avatarId));
    state->stackCount = count;
}

void UnitSprite::removeState(State* state) {
    // The state leaves the list first, so that endShape finds only those that remain when it looks
    // for the next shape.
    std::erase_if(states_, [state](const engine::Ref<State>& held) { return held.get() == state; });
    if (state->avatarId != 0) endShape(static_cast<u16>(state->avatarId));
    // The icon goes only if it is this state's. No older state's icon takes its place.
    if (isExist(state->getUnitId())) removeBuffIcon();
    state->removeFromParent();
    if (buffListener_) buffListener_->removeBuffer(state->getUnitId());
    stateEnded(*state);
}

/// Another state's shape may lie below it.
void UnitSprite::endShape(u16 model) {
    // A shape that another one covers ends unseen. With models 5 and then 7, and 7 worn, the end
    // of 5 changes nothing, while the end of 7 brings back 5.
    if (!wears(model)) return;
    const auto latest =
        std::find_if(states_.rbegin(), states_.rend(), [](const auto& left) { return left->avatarId > 0; });
    if (latest == states_.rend()) return removeAvatar(model);
    const u16 next = static_cast<u16>((*latest)->avatarId);
    // Two states can give the same model; then the unit just keeps it.
    if (next != model) changeAvatar(next);
}

void UnitSprite::countBuffTime(float dt) {
    std::vector<u64> ended;  // the end of one may end others
    for (const engine::Ref<State>& state : states_) {
        // A state with a clock takes its time from there, others count down by themselves.
        // Permanent ones count too, but don't end by it.
        state->remaining = state->clock ? state->clock->secondsLeft() : state->remaining - dt;
        if (state->remaining <= 0 && !state->permanent) ended.push_back(state->getUnitId());
    }
    // Removal waits until the loop is done, because it changes the list. Ids are kept instead of
    // pointers, so a state that has gone meanwhile is simply not found.
    std::for_each(ended.rbegin(), ended.rend(), [this](u64 stateId) { removeBuff(stateId, 0); });
}

void UnitSprite::setBufferListner(BufferListner* listener) {
    buffListener_ = listener;
    if (!listener) return;
    std::vector<State*> states;
    // The listener hears only of additions and removals later, so it gets all present states at
    // the start.
    for (const engine::Ref<State>& state : states_) states.push_back(state.get());
    listener->initBuffer(states);
}

// Asks whether the icon on show belongs to this state, not whether the unit has the state.
bool UnitSprite::isExist(u64 stateId) const { return buffIcon_ && buffIcon_->getStateId() == stateId; }

/// The latest buff's icon stands right of the name, or of the guild's name if that is longer.
void UnitSprite::addBuffIcon(State* state) {
    if (state->iconId == 0) return;
    removeBuffIcon();
    engine::Node* const name = getNameNode();
    // Without a name there is nothing to hang the icon on. The old icon is gone by now in any
    // case.
    if (!name || !(buffIcon_ = BufferIcon::getBufferIcon(state))) return;
    const engine::Node* const guild = getLegionNode();
    const float width = std::max(name->getContentSize().width, guild ? guild->getContentSize().width : 0);
    buffIcon_->setAnchorPoint({0, 0});
    // With a name 60.5 wide and a guild's name 80.7 wide, the icon stands at 82: the fraction of
    // 82.7 is cut off.
    buffIcon_->setPosition(std::trunc(width + 2), 0);
    name->addChild(buffIcon_.get());
}

void UnitSprite::removeBuffIcon() {
    if (buffIcon_) buffIcon_->removeFromParent();
    buffIcon_ = nullptr;
}

void UnitSprite::removeNameLabel() {
    // The icon is a child of the name. Removing it first also clears the member, so isExist
    // doesn't answer for an icon that has left with the name.
    removeBuffIcon();
    removeChildByTag(unit_tag::kName);
}
