/*
 * Plays one effect animation as a front layer and, for a sheet of five rows, a second layer hung
 * under the owner. Each show call drops the old second layer, loads the sheet and turns the layers
 * to the stored facing. Updates then step the layers frame by frame: a buff starts again at frame
 * 0, any other effect takes itself out once the layers have ended. The second layer is a child of
 * the owner and not of this node, so leaving the scene and destruction must both remove it.
 */
#include "Classes/combat/skill_element.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sheet_name.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/scene/map_sprite.h"
#include "kxtek/texture/late_pictures.h"

namespace {

// The rows of a sheet with two layers, by facing; a negative one is mirrored.
constexpr int kRowsOfTwoLayers = 5;
// Both tables are indexed by facing: facing 0 shows row 2 behind and row 4 in front, facing 1 the
// same two mirrored, facing 2 rows 1 and 3 mirrored, facing 3 those two as they are.
constexpr int kBackRows[] = {2, -2, -1, 1};
constexpr int kFrontRows[] = {4, -4, -3, 3};

constexpr float kEffectLevel = 90;

int rowCount(const FrameEffectNode& layer) {
    return layer.isLoadFinish() ? layer.getSprite()->getSpriteData()->getAnimateCount() : 0;
}

// For sheets of one layer the facing plays no part: four rows give row 3, two or three give row 1,
// one row or an unloaded sheet gives row 0.
int onlyRow(int rows) { return rows >= 4 ? 3 : rows >= 2 ? 1 : 0; }

void turnTo(FrameEffectNode& layer, int row) {
    if (layer.getCurrentAction() != row) layer.setAction(row, /*restart=*/true);
}

}  // namespace

SkillElement::SkillElement(int facing, Unit* owner) : direction_(facing), owner_(owner) {
    body_ = FrameEffectNode::spriteWithNULL(nullptr);
    addChild(body_.get());
}

SkillElement* SkillElement::initSkillElement(int facing, Unit* owner, AddSpriteListener* listener) {
    auto* const element = engine::autoreleased(new SkillElement(facing, owner));
    element->setAddSpriteListner(listener);
    return element;
}

SkillElement::~SkillElement() { removeNode1(); }

// ---- What it shows ----

template <class Load>
void SkillElement::show(Load load) {
    const PicturesAtOnce atOnce;
    removeNode1();
    load(*body_);
    // A layer that hasn't finished loading counts 0 rows and is taken for a single one.
    twoLayers_ = rowCount(*body_) == kRowsOfTwoLayers;
    if (twoLayers_) {
        ownerLayer_ = FrameEffectNode::spriteWithNULL(nullptr);
        load(*ownerLayer_);
        (owner_ ? owner_ : this)->addChild(ownerLayer_.get(), -2);
    }
    setDirection(direction_);
}

void SkillElement::setShow(u16 sound, u16 effect, u64 unitId) {
    if (sound) GameSoundSystem::getInstance()->playSkillEffect3D(unitId, sound);
    if (!effect) return;
    show([effect](FrameEffectNode& layer) {
        if (layer.loadAnimationByConfig(effect, /*pinned=*/false, kEffectLevel)) return;
        const std::string name = sheetName(effect);
        layer.loadAnimation("v2q/effect/effect_" + name + "/output/effect.xml.bin", name, /*pinned=*/false,
                            kEffectLevel);
    });
}

void SkillElement::setShowWithPath(const std::string& path, const std::string& name) {
    show([&](FrameEffectNode& layer) { layer.loadAnimation(path, name, /*pinned=*/false, kEffectLevel); });
}

void SkillElement::setDirection(int facing) {
    // The mask keeps the index inside the tables of four: 5 becomes 1, -1 becomes 3.
    direction_ = facing & 3;
    turnTo(*body_, twoLayers_ ? kFrontRows[direction_] : onlyRow(rowCount(*body_)));
    if (ownerLayer_) turnTo(*ownerLayer_, kBackRows[direction_]);
}

void SkillElement::setNode2Postion(float x, float y) { body_->setPosition(x, y); }

void SkillElement::setRotation(float degrees) {
    body_->setRotation(degrees);
    if (ownerLayer_) ownerLayer_->setRotation(degrees);
}

// ---- Playing ----

void SkillElement::update(float) {
    if (!body_->isEnd()) {
        body_->changeToNextFrame();
    } else if (isBuff_) {
        body_->setCurrentFrame(0);
    } else if (!ownerLayer_) {
        // With a second layer still there, the front one rests on its last frame. The update that
        // removes that layer doesn't end the effect; the next one gets here.
        return end();
    }
    if (ownerLayer_) stepOwnerLayer();
}

void SkillElement::stepOwnerLayer() {
    if (!ownerLayer_->isEnd()) return ownerLayer_->changeToNextFrame();
    if (isBuff_) return ownerLayer_->setCurrentFrame(0);
    removeNode1();
}

void SkillElement::removeNode1() {
    if (ownerLayer_) ownerLayer_->removeFromParent();
    ownerLayer_ = nullptr;
}

void SkillElement::end() {
    // Leaving the parent may drop the last other reference, so this one keeps the object alive
    // until the method returns.
    const engine::Ref<SkillElement> self(this);
    if (!owner_ && world()) return world()->removeSp(this);
    removeFromParent();
}

void SkillElement::onExit() {
    removeNode1();
    Unit::onExit();
}
