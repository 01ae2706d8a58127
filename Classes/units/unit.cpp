/*
 * Keeps what units on the map share: whom they aim at, where they can be touched, the selection
 * ring, the shadow, hit flashes and fades. Aiming is stored on both sides as plain pointers, so
 * setAim and removeAim change the two together, and leaving the scene or being destroyed undoes
 * both directions. Entering the scene starts the regular update and sets the touch rectangle;
 * leaving stops the schedule and tells the remove listener.
 */
#include "Classes/units/unit.h"

#include <algorithm>
#include <utility>

#include "Classes/map/game_map.h"
#include "Classes/store/entity_id.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/move_data.h"
#include "Classes/units/surroundings.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/random.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/graphics/util_tool.h"
#include "kxtek/scene/map_sprite.h"

namespace {

constexpr float kTick = 0.05f;

}  // namespace

Unit::Unit() = default;

Unit* Unit::initUnit() {
    Unit* const unit = engine::autoreleased(new Unit);
    unit->init();
    return unit;
}

Unit::~Unit() {
    // Derived parts are already destroyed here, so these are plainly Unit's own versions. Aims are
    // raw pointers, and without this step others would go on pointing at a dead unit.
    Unit::removeAim();
    Unit::removeAllAimYou();
}

bool Unit::isSprite() const { return EntityId::isSprite(id_); }

void Unit::setAim(Unit* unit) {
    // Aiming at the same unit again changes nothing, so this unit keeps its place in the target's
    // list, which is ordered by who came first.
    if (unit == aim_) return;
    removeAim();
    aim_ = unit;
    if (unit) unit->addAimYou(this);
}

void Unit::removeAim() {
    if (Unit* const aim = std::exchange(aim_, nullptr)) aim->removeAnAimYou(this);
}

void Unit::addAimYou(Unit* unit) { aimedBy_.push_back(unit); }

void Unit::removeAnAimYou(Unit* unit) {
    const auto place = std::find(aimedBy_.begin(), aimedBy_.end(), unit);
    if (place != aimedBy_.end()) aimedBy_.erase(place);
}

void Unit::removeAllAimYou() {
    // A unit that is told may aim again at once, also at this one.
    const std::vector<engine::Ref<Unit>> units(aimedBy_.begin(), aimedBy_.end());
    // Emptied before the loop: each removeAim calls back into removeAnAimYou, which then finds
    // nothing to erase, and a unit that aims here anew meanwhile stays listed.
    aimedBy_.clear();
    for (const engine::Ref<Unit>& unit : units)
        if (unit->getAim() == this) unit->removeAim();
}

void Unit::setUnitTouch(bool canTouch, int priority) {
    canTouch_ = canTouch;
    touchPriority_ = priority;
}

void Unit::setTouchRect(int x, int y, int width, int height) {
    touchRect_ = {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)};
}

bool Unit::inRect(const KXPoint& mapPoint) const {
    const auto [width, height] = touchRect_.size;
    // The rectangle's y is its lower edge and the map's y points down, so the height is subtracted
    // to get the upper left corner. With feet at (200, 300) and the rectangle -25, 0, 50, 100 the
    // corner is (175, 200).
    const KXPoint corner = getPosition() + touchRect_.origin - KXPoint{0, height};
    return UtilTool::isRectCollision(corner.x, corner.y, width, height, mapPoint);
}

void Unit::setSelectedEffect(bool selected) {
    // Hostility is asked first, so a hostile NPC gets the ring of an enemy.
    const u32 kind = isEnemy() ? 1 : EntityId::isType(id_, EntityId::kNpc) ? 2 : 0;
    setSelect(selected, kind);
    setShowName(selected);
}

void Unit::setSelect(bool selected, u32 kind) {
    if (selected && !ring_) {
        const char* const name = kind == 1 ? "select_monster" : kind == 2 ? "select_npc" : "select_friend";
        ring_ = KXBlinkSkill::initBlinkSKill()->setIsBuff(true);
        ring_->setShow(name, name);
        addChild(ring_.get(), -3);
    }
    if (ring_) ring_->setVisible(selected);
}

bool Unit::isRingShown() const { return ring_ && ring_->isVisible(); }

// Forgetting the ring lets the next setSelect make one of another kind.
void Unit::removeRing() {
    if (ring_) ring_->removeFromParent();
    ring_ = nullptr;
}

void Unit::addShadow() {
    if (shadow_) return;
    shadow_ = UIResourcesManage::spriteWithFile("shadow/shadow-1.png");
    if (shadow_) addChild(shadow_.get(), -2);
}

void Unit::showShadow(bool show) {
    if (shadow_) shadow_->setVisible(show);
}

void Unit::toAttackBack(int angle, int distance) {
    GameMap* const map = surroundings::map();
    if (!map) return;
    const KXPoint push = stepAtDegree(static_cast<float>(angle), static_cast<float>(distance));
    map->setSpiritPosition(this, map->moveTo(getPosition(), getPosition() + push));
}

void Unit::setPhysicEffect(bool critical) { flashOn(body_.get(), critical); }

KXBlinkSkill* Unit::flashOn(const FrameEffectNode* body, bool critical) {
    // A height of 0 means not measured yet. Once the box is known the body isn't needed, and even
    // a null one gets its flash.
    if (hitBox.getHeight() == 0) {
        if (!body || !body->isLoadFinish()) return nullptr;
        body->getSprite()->getSpriteData()->getVisibleBounds(0, 0, hitBox);
    }
    const auto side = [](float pixels, int byDefault) {
        // The fraction is cut off before the test for zero: -48.7 gives 48, while 0.6 gives 0 and
        // so the default.
        const int whole = std::abs(static_cast<int>(pixels));
        return whole ? whole : byDefault;
    };
    const int width = side(hitBox.getWidth(), 32);
    const int height = side(hitBox.getHeight(), 64);
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    const char* const name = critical ? "physic_cri" : "physic_hit";
    flash->setShow(name, name);
    // Sideways the flash is spread around the feet's x; upwards it needs a negative y.
    flash->setPosition(static_cast<float>(getRandomInt(0, width) - width / 2),
                       static_cast<float>(-getRandomInt(0, height)));
    addChild(flash, 100);
    return flash;
}

void Unit::setFade(float alpha, float step) {
    alpha_ = alpha;
    alphaStep_ = step;
}

void Unit::doInGameAnimation() { setFade(0, kTick); }

void Unit::doleaveGameAnimation() { setFade(1, -kTick); }

void Unit::doAlpha() {
    // Reaching the end sets alpha to exactly 1 or 0, whatever rounding the steps have added up,
    // and a step of 0 keeps later calls from changing it.
    if (alphaStep_ > 0 && alpha_ >= 1) return setFade(1, 0);
    if (alphaStep_ < 0 && alpha_ <= 0) return setFade(0, 0);
    alpha_ += alphaStep_;
}

void Unit::setUpdate() { schedule(&Unit::update, kTick); }

void Unit::onEnter() {
    setUpdate();
    // Replaces a rectangle that was set before the unit entered.
    setTouchRect(-25, 0, 50, 100);
    KXNode::onEnter();
}

void Unit::onExit() {
    removeAim();
    touchListener_ = nullptr;
    unscheduleAll();
    removeAllAimYou();
    // The listener is taken out before it is called, so it hears of one departure once and must be
    // set again for the next. By then the aims are already undone.
    if (RemoveNodeListner* const listener = std::exchange(removeListener_, nullptr)) listener->removed(this);
    KXNode::onExit();
}

int Unit::getMoveDirection(float x1, float y1, float x2, float y2) {
    // Equal x counts as left and equal y as up: from (10, 10) to (10, 20) gives 2, and no movement
    // gives 1.
    if (x2 > x1) return y2 > y1 ? 3 : 0;
    return y2 > y1 ? 2 : 1;
}
