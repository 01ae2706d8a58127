// What the world does with the events of a fight.
#include <algorithm>

#include "Classes/combat/skill_element.h"
#include "Classes/combat/state_order.h"
#include "Classes/map/game_map.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/effects/num_effect_show.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/fly_skill.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"

namespace {

// These numbers come with the server's message, so they can't be renumbered. 6 has no case and
// changes nothing, like any other unknown kind.
enum BattleInfo { kHp = 0, kMp = 1, kMaxHp = 2, kMaxMp = 3, kLevel = 4, kSpeed = 5, kWeaponSpeed = 7 };

/// States that change whom the hero may attack.
constexpr u32 kStatesOfProtection[] = {1002, 1121};
constexpr u16 kMapWhosePlotOutlivesHim = 805;

// Works on a copy, so the display that the caller holds keeps its effects. 0 stands for no effect;
// the target's animation and sound stay as they are.
SkillDisplay withoutEffects(SkillDisplay display) {
    display.chargeEffect0 = display.chargeEffect1 = 0;
    display.channelEffect0 = display.channelEffect1 = 0;
    display.skillEffect0 = display.skillEffect1 = 0;
    display.flyEffect0 = display.flyEffect1 = 0;
    return display;
}

// Searches the units that aim at the target, not the whole world. The caster isn't compared: of
// two projectiles with the same skill, the first in the list is taken.
FlySkill* projectileAt(const Unit& target, u32 skill) {
    for (Unit* const unit : target.getAimedBy())
        if (auto* const projectile = dynamic_cast<FlySkill*>(unit); projectile && projectile->getSkillId() == skill)
            return projectile;
    return nullptr;
}

void changeHp(UnitSprite& unit, u32 hp) {
    // The portrait needs the old and the new value, so it is told before setHP: a fall from 100 to
    // 80 is passed as (100, 80), and afterwards both would be 80.
    if (unit.isLocalHero) hudPortrait::updateHPEffect(unit.getHP(), hp);
    unit.setHP(hp);
    if (auto* const monster = dynamic_cast<Monster*>(&unit))
        monster->updateBloodTimer(/*quiet=*/false, unit.getUnitId() == store().getBiaocheId());
}

}  // namespace

// Either reason is enough: a frame quality above 0, or skillLimited whatever the quality.
bool GameWorld::areEffectsReduced() {
    return GameSetData::getInstance()->getFrameQuality() > 0 || PublicConst::getInstance()->skillLimited;
}

// Null both for an unknown id and for a unit that is no UnitSprite, so callers need a single
// check.
UnitSprite* GameWorld::getSpriteFromId(u64 unitId) { return dynamic_cast<UnitSprite*>(getSpFromId(unitId)); }

// ---- Buffs ----

void GameWorld::spStateAdd(u64 unitId, const StateOrder& order) {
    UnitSprite* const unit = getSpriteFromId(unitId);
    if (!unit) return;
    State* const state = State::initState();
    state->setUId(order.stateId);
    state->kindId = order.kindId;
    state->level = order.level;
    state->iconId = order.iconId;
    state->avatarId = order.avatarId;
    state->stackCount = order.stackCount;
    // Durations come in tenths of a second. The cast goes before the division to keep the
    // fraction: 25 gives 2.5, not 2.
    state->remaining = static_cast<float>(order.duration) / 10;
    if (!store().isInSingleMode()) state->clock = CoolDown::told(state->remaining);
    // The total is at least what remains: an order with a total of 30 and a duration of 50 gives 5
    // seconds for both.
    state->total = static_cast<float>(std::max(order.totalDuration, order.duration)) / 10;
    // A duration of 0 means without end, so a remaining time of 0 doesn't tell by itself that the
    // state is over.
    state->permanent = order.duration == 0;
    state->positive = order.positive;
    // The hero's own states keep their sound and effect even when effects are reduced.
    if (unit == user_ || !areEffectsReduced()) state->setShow(order.sound, order.effect);
    unit->addBuff(state);
    // Comes after addBuff, so that the new state already counts when the mark of his aim is
    // renewed.
    if (unit == user_ && std::ranges::count(kStatesOfProtection, order.kindId)) user_->updateSelectEff();
}

void GameWorld::spStateRemove(u64 stateId, u64 unitId, u32 countLeft) {
    if (UnitSprite* const unit = getSpriteFromId(unitId)) unit->removeBuff(stateId, countLeft);
}

// ---- Attacks ----

void GameWorld::spActAddAttack(s8 kind, const KXPoint& tile, s16 direction, u64 unitId, u32 skill,
                               const SkillDisplay& display, u64 aimId) {
    UnitSprite* const attacker = getSpriteFromId(unitId);
    if (!attacker) return;
    // With reduced effects a skill is still queued, with its tile, direction and aim, but without
    // its effects. The plain attack keeps its display.
    const bool plain = areEffectsReduced() && skill != ActPack::kPlainAttack;
    attacker->actList.push_back({.kind = kind,
                                 .point = tileCentre(static_cast<int>(tile.x), static_cast<int>(tile.y)),
                                 .direction = direction,
                                 .skillId = skill,
                                 .aimId = aimId,
                                 .display = plain ? withoutEffects(display) : display});
}

void GameWorld::createFlySkill(Unit* caster, Unit* target, int skill, u32 projectile, u32 sound) {
    FlySkill* const flying = FlySkill::initFlySkill(caster, target, static_cast<u32>(skill), projectile, sound);
    flying->setShowRect(0, 0, map_->getMapWidth(), map_->getMapHeight());
    flying->setAddSpriteListner(this);
    addSp(flying, /*listed=*/true, Unit::kUnitLayer);
}

void GameWorld::spSkilledAnimi(u64 targetId, u32 skill, const SkillHit& hit) {
    UnitSprite* const target = getSpriteFromId(targetId);
    if (!target) return;
    // A projectile of this skill is on its way to the target: it takes the hit over, and nothing
    // is shown at the target now.
    if (FlySkill* const projectile = projectileAt(*target, skill)) return projectile->setTargetEffect(hit);
    const SkillDisplay* const display = store().getSkillDisplayConfig(static_cast<int>(skill));
    if (!display) return;
    // The skill has a projectile, but none aims at the target at this moment. The hit is kept on
    // the target instead of being shown; a second one replaces it, as there is one place for it.
    if (display->flyEffect1 != 0) {
        target->awaitedHit = {display->targetAnim, display->targetsound, hit.facing};
        return;
    }
    // Without an effect there is nothing to draw, so no element is made, and the target gets just
    // the facing and the sound.
    if (hit.effect == 0) return target->addEffect(0, hit.facing, hit.sound);
    SkillElement* const element = SkillElement::initSkillElement(hit.facing, target, nullptr);
    element->setShow(hit.sound, hit.effect, targetId);
    element->setPosition(target->getPosition());
    addSp(element, /*listed=*/false, Unit::kUnitLayer);
}

void GameWorld::addDamageNum(DamagedData* damage, const KXPoint& place) {
    NumEffectShow* const number = NumEffectShow::getNode(damage);
    if (!number) return;
    number->setPosition(place);
    number->setScaleY(-1);
    map_->addSprite(number, static_cast<int>(place.y), 1);
}

// ---- What becomes of units ----

void GameWorld::battleInfoUpdate(u64 unitId, u8 kind, u32 value, const std::string& text) {
    UnitSprite* const unit = getSpriteFromId(unitId);
    // In single mode the values of this message are left aside, for the hero as for others.
    if (!unit || store().isInSingleMode()) return;
    switch (kind) {
        case kHp:
            return changeHp(*unit, value);
        case kMp:
            // As with HP, the portrait is told before the old value is overwritten.
            if (unit == user_) hudPortrait::updateMPEffect(unit->getMP(), value);
            return unit->setMP(value);
        case kMaxHp:
            // Here the unit comes first: updateHPMP is handed no values, so the new maximum has to
            // be in place before it.
            unit->setMaxHP(value);
            if (unit == user_) hudPortrait::updateHPMP();
            return;
        case kMaxMp:
            unit->setMaxMP(value);
            if (unit == user_) hudPortrait::updateHPMP();
            return;
        case kLevel:
            unit->setLevel(static_cast<u16>(value));
            unit->setLevelName(text);
            if (unit == user_) celebrateLevel();
            return;
        case kSpeed:
            // Another player's speed isn't taken from here; it comes with each of his moves.
            if (!EntityId::isType(unitId, EntityId::kOtherPlayer)) unit->moveData.setSpeed(static_cast<s16>(value));
            return;
        case kWeaponSpeed:
            if (unit == user_) user_->speedFactor = static_cast<float>(value);
            return;
        default:
            return;
    }
}

void GameWorld::deadProcess(u64 unitId, u64 killerId) {
    UnitSprite* const unit = getSpriteFromId(unitId);
    if (!unit) return;
    // The killer may be unknown here, and then null is passed.
    unit->toDeath(getSpFromId(killerId));
    // Whoever has died, the hero stops casting at him and following him.
    if (user_->isCastingAt(unitId)) {
        user_->cancelSkill();
        user_->cancelFollow();
    }
    if (unit != user_) return;
    // On this map the plot goes on after the hero's death; on others it is cleared and skipped.
    if (store().mapId == kMapWhosePlotOutlivesHim) return;
    worldHooks::clearPlot(*this);
    excuteFunction("skipPlot", -1);
}

void GameWorld::spReborn(u64 unitId) {
    UnitSprite* const unit = getSpriteFromId(unitId);
    if (!unit) return;
    unit->reborn();
    unit->setBattle(true);
}

void GameWorld::npcQuestTipUpdate(u64 unitId, u32 functions) {
    auto* const npc = dynamic_cast<Npc*>(getSpFromId(unitId));
    if (!npc) return;
    npc->setUse(functions);
    npc->showIcon(true);
}

void GameWorld::playerChangeDisplay(u32 roleId, u16 display, u8 part, u16 look) {
    constexpr u8 kRememberedParts = 18;
    // The figure on the map and the remembered appearance are updated apart, since either may be
    // missing: a player out of sight still gets his new look recorded.
    if (Player* const player = getPlayerFromRoleId(roleId)) {
        if (part == PlayerSprite::kWeapon) player->setWeaponType(static_cast<s16>(display));
        player->changeEquip(part, look);
    }
    PlayerInfo* const appearance = getPlayerModeByRoleId(roleId);
    // The part comes from the server and is used as an index, so it is checked before the write.
    // Parts 0 to 17 are remembered; a higher one changes the figure at most.
    if (!appearance || part >= kRememberedParts) return;
    appearance->equipment[part] = look;
    appearance->slotKinds[part] = static_cast<u8>(display);
}
