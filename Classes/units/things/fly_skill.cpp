/*
 * Steers a projectile to its aim. initFlySkill gives it target, look and first direction; update
 * then runs the checks in each tick and turns it towards where the aim is now. The way itself is
 * not covered here: moveData holds the steps for the world to apply, and checkMove tells whether
 * such a step passes the target. Both ends, doEffect and doRemove, take it off the map.
 */
#include "Classes/units/things/fly_skill.h"

#include <algorithm>
#include <cmath>

#include "Classes/combat/skill_element.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/store/entity_id.h"
#include "Classes/units/actors/unit_sprite.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"
#include "kxtek/graphics/util_tool.h"

namespace {

constexpr float kFlightHeight = -50;
constexpr float kHitReach = 20;

}  // namespace

FlySkill::FlySkill(const KXPoint& from, u32 skillId) : skillId_(skillId) {
    static u32 launched = 0;
    // One counter for all projectiles, raised before use: the first gets 1.
    setUId(EntityId::createFromType(EntityId::kProjectile) | ++launched);
    setPosition(from);
    moveData.setSpeed(250);
}

FlySkill::~FlySkill() = default;

FlySkill* FlySkill::initFlySkill(Unit* from, Unit* to, u32 skillId, u32 effect, u32 sound) {
    auto* const projectile = engine::autoreleased(new FlySkill(from->getPosition(), skillId));
    projectile->setAim(to);
    // Before caculateDir, because the effect's config may change the speed, and the steps are
    // worked out from the speed at hand.
    if (effect) projectile->showEffect(effect);
    if (projectile->haveTarget()) projectile->caculateDir();
    if (sound) GameSoundSystem::getInstance()->playSkillEffect3D(from->getUnitId(), static_cast<int>(sound));
    return projectile;
}

// ---- Looks ----

const IniSimpleToolA& FlySkill::getFlyConfig() {
    static IniSimpleToolA config;
    [[maybe_unused]] static const int result = config.LoadFile("config/skillconfig.ini");
    return config;
}

void FlySkill::setConfig(u32 effect) {
    const std::string section = kxStringFormat("SKILL-{0%d}", effect);
    const s32 speed = getFlyConfig().GetLongValue(section.c_str(), "speed", -1);
    // -1 stands for no entry and keeps the 250 of the constructor. The speed is an s16, so entries
    // have to stay within 32767.
    if (speed != -1) moveData.setSpeed(static_cast<s16>(speed));
    rotate_ = getFlyConfig().GetBoolValue(section.c_str(), "rotation");
}

void FlySkill::showEffect(u32 effect) {
    setConfig(effect);

    flyEffect_ = SkillElement::initSkillElement(3, nullptr, nullptr);
    flyEffect_->setShow(0, static_cast<u16>(effect), 0);
    flyEffect_->setIsBuff(true);
    flyEffect_->setNode2Postion(0, kFlightHeight);
    addChild(flyEffect_.get());
}

void FlySkill::setShow(const std::string& name, const std::string& animation) {
    if (!body_) {
        body_ = FrameEffectNode::spriteWithNULL(nullptr);
        body_->setPosition(0, kFlightHeight);
        addChild(body_.get());
    }
    body_->loadAnimation("v2q/effect/" + name + "/output/effect.xml.bin", animation, /*pinned=*/false, 90);
    body_->setAction(0, /*restart=*/true);
}

// ---- The flight ----

bool FlySkill::haveTarget() const { return getAim() && !EntityId::isNull(getAim()->getUnitId()); }

void FlySkill::caculateDir() {
    moveData.moving = true;
    moveData.setDegree(UnitSprite::fixDegree(getPosition(), getAim()->getPosition()));
    if (flyEffect_ && rotate_) flyEffect_->setRotation(moveData.degree);
}

bool FlySkill::checkInBound() const {
    return UtilTool::isRectCollision(bounds_.origin.x, bounds_.origin.y, bounds_.size.width, bounds_.size.height,
                                     getPosition());
}

bool FlySkill::checkCollistion() const {
    const KXPoint way = getAim()->getPosition() - getPosition();
    // A square, not a circle: 20 off on both axes still hits, 21 off on one doesn't.
    return std::abs(way.x) <= kHitReach && std::abs(way.y) <= kHitReach;
}

bool FlySkill::checkMove(const KXPoint& next) const {
    const KXPoint& now = getPosition();
    // Tests the box around the step, not the line: from (0, 0) to (10, 10) a target at (8, 2)
    // counts as passed.
    return haveTarget() &&
           UtilTool::isPointCollision(std::min(now.x, next.x), std::min(now.y, next.y), std::max(now.x, next.x),
                                      std::max(now.y, next.y), getAim()->getPosition());
}

void FlySkill::update(float) {
    // Comes first, since the two calls below read the aim without a check.
    if (!haveTarget() || !checkInBound()) return doRemove();
    if (checkCollistion()) return doEffect();
    caculateDir();
    if (body_) body_->updateFrame(0);
}

void FlySkill::doEffect() {
    if (auto* const target = haveTarget() ? dynamic_cast<UnitSprite*>(getAim()) : nullptr) {
        // A hit reported for this projectile goes first; otherwise the one that the target awaits
        // is shown. Aims that are no UnitSprite show nothing.
        const SkillHit hit = hit_.value_or(target->awaitedHit);
        target->addEffect(hit.effect, hit.facing, hit.sound);
    }
    doRemove();
}

void FlySkill::doRemove() {
    // Being removed may drop the last reference; this one lasts until the method returns.
    const engine::Ref<FlySkill> self(this);
    if (world()) return world()->removeSp(this);
    removeFromParent();
}
