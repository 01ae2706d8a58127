/*
 * Keeps the data of one buff or debuff and holds its effect as a child node; setShow must come
 * before createShow, which reads the ids stored there.
 */
#include "Classes/units/actors/state.h"

#include "Classes/combat/skill_element.h"
#include "Classes/units/actors/unit_sprite.h"
#include "Classes/units/figures/frame_effect_node.h"

State* State::initState() { return engine::autoreleased(new State); }

void State::setShow(u16 sound, u16 effect) {
    sound_ = sound;
    effect_ = effect;
}

void State::createShow(Unit* owner, AddSpriteListener* listener) {
    SkillElement* const element = SkillElement::initSkillElement(0, owner, listener);
    element->setShow(sound_, effect_, owner->getUnitId());
    // Without an effect id nothing is attached, though the element has already been given the
    // sound id.
    if (effect_ == 0) return;
    element->setIsBuff(true);
    const auto* const unit = dynamic_cast<const UnitSprite*>(owner);
    if (unit && element->getBody()->isNeedOffsetY())
        element->setPositionY(static_cast<float>(-unit->getRoleShow()->getOffsetY()));
    addChild(element);
}

void State::renew(const State& newer) {
    // Kind, name, icon, avatar and the sound and effect ids stay, so renewing doesn't touch the
    // effect on show.
    stackCount = newer.stackCount;
    level = newer.level;
    clock = newer.clock;
    remaining = newer.remaining;
    total = newer.total;
    permanent = newer.permanent;
}
