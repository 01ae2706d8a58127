/*
 * Runs something that can be gathered, from usable to used up and back. setInteract is the centre:
 * it switches touch, row and presence, and setHide can call it with a countdown that update ends.
 * What is seen depends on two flags, there_ from gathering and shown_ from setVisible, and both
 * must be on. update also drives the sheet, taking the next row from kRowAfter.
 */
#include "Classes/units/things/interact_metiral.h"

#include "Classes/map/map_marks.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sheet_name.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/world_tools.h"

namespace {

enum MaterialRow { kIdleRow = 0, kSecondIdleRow = 1, kUsedRow = 2, kEmptyRow = 3, kReturningRow = 4 };
// One entry per MaterialRow, in its order. Idle swings between 0 and 1; used leads to empty, which
// leads to itself until something else is asked for.
constexpr int kRowAfter[] = {kSecondIdleRow, kIdleRow, kEmptyRow, kEmptyRow, kIdleRow};

constexpr int kMaterialTouchPriority = -8;

constexpr struct {
    int rgb;
    const char* glow = nullptr;
} kMaterialQualities[] = {
    {unit_label::kBeige}, {unit_label::kBeige},      {unit_label::kGreen},
    {unit_label::kBlue},  {0xAB74D2, "drop_purple"}, {0xF2973F, "drop_golden"},
};

const auto& lookOfQuality(u32 quality) {
    // Also catches negative qualities, which are huge as u32: -2 becomes 4294967294 and takes
    // entry 0.
    return kMaterialQualities[quality < std::size(kMaterialQualities) ? quality : 0];
}

}  // namespace

InteractMetiral* InteractMetiral::initInteractMetiral() {
    InteractMetiral* const material = engine::autoreleased(new InteractMetiral);
    material->init();
    return material;
}

bool InteractMetiral::init() {
    setRect({-55, -90, 110, 109});
    addShadow();
    body_ = FrameEffectNode::spriteWithNULL(nullptr);
    addChild(body_.get(), 10);
    setUnitTouch(/*canTouch=*/true, kMaterialTouchPriority);
    return true;
}

void InteractMetiral::onEnter() {
    Unit::onEnter();
    setTouchRect(-55, 30, 110, 120);
}

// ---- Looks ----

void InteractMetiral::setShow(u32 model, int quality) {
    const std::string name = sheetName(model);
    body_->loadAnimation("v2q/actor/actor_" + name + "/output/actor.xml.bin", name, /*pinned=*/false, 85);
    // Leaves the stored quality as it was, and with it the colour of the name.
    if (quality == -1 || aniType_ == kLocking) return;
    materialQuality_ = static_cast<u32>(quality);
    const char* const glowName = lookOfQuality(materialQuality_).glow;
    if (!glowName) return;
    FrameEffectNode* const glow = worldTools::uiEffect(glowName);
    glow->setPosition(0, -30);
    addChild(glow, 11);
}

void InteractMetiral::setShowName(bool show) {
    if (show) {
        unit_label::show(*this, unit_tag::kName, interactName_, {16, lookOfQuality(materialQuality_).rgb, {0.5f, 1}},
                         -65);
    } else if (!store().isInDungeon()) {
        removeChildByTag(unit_tag::kName);
    }
}

void InteractMetiral::setAction(int row) {
    // No sheet yet means no change at all: actionIndex_ must not run ahead of what the body plays.
    if (!body_->isLoadFinish()) return;
    actionIndex_ = row;
    if (body_->getCurrentAction() != row) body_->setAction(row, /*restart=*/true);
}

void InteractMetiral::doInteract() { setAction(aniType_ == kPlain ? kUsedRow : kSecondIdleRow); }

void InteractMetiral::doAfterInteract() {
    if (aniType_ == kPlain) setAction(kEmptyRow);
}

void InteractMetiral::resetMatirial() { setAction(kReturningRow); }

void InteractMetiral::update(float dt) {
    if (!body_->isEnd()) {
        body_->changeToNextFrame();
    } else if (actionIndex_ >= 0 && actionIndex_ < static_cast<int>(std::size(kRowAfter))) {
        setAction(kRowAfter[actionIndex_]);
    }
    if (hideTime_ > 0 && (hideTime_ -= dt) <= 0) setInteract(true);
}

// ---- Being gathered ----

bool InteractMetiral::canGet() const {
    // Until setHasGet(true) it passes at once, without a look at visibility, kind or hero.
    if (!hasGet_) return true;
    const User* const hero = running::hero();
    return isVisible() && aniType_ != kLocking && !(hero && hero->getUnControl());
}

void InteractMetiral::setThere(bool there) {
    there_ = there;
    // If it comes back while the map hides such things, there_ turns true but it stays unseen
    // until setVisible(true).
    Unit::setVisible(there_ && shown_);
}

void InteractMetiral::setVisible(bool shown) {
    shown_ = shown;
    Unit::setVisible(there_ && shown_);
}

void InteractMetiral::setInteract(bool usable) {
    // The former value decides the row: a second call with the same value must not replay the
    // return or the use.
    const bool wasUsable = std::exchange(interact_, usable);
    if (usable) {
        setUnitTouch(/*canTouch=*/true, kMaterialTouchPriority);
        if (aniType_ != kPlain) return;
        if (!wasUsable) resetMatirial();
        // setThere and not setVisible, so that the choice made for shown_ survives.
        return setThere(true);
    }
    if (aniType_ == kPlain) setAction(wasUsable ? kUsedRow : kEmptyRow);
    if (aniType_ != kPlain && aniType_ != kStocked) return;
    setUnitTouch(/*canTouch=*/false, kMaterialTouchPriority);
    setThere(false);
    removeAllAimYou();
}

void InteractMetiral::setHide(float seconds) {
    if (aniType_ != kLocking) {
        hideTime_ = seconds;
        return setInteract(false);
    }
    doInteract();
    aniType_ = kSpent;
    interact_ = false;
    setUnitTouch(/*canTouch=*/false, kMaterialTouchPriority);
    // This path doesn't go through setInteract and its removeAllAimYou, so the hero's aim is
    // dropped here.
    if (User* const hero = running::hero()) hero->removeAim();
}
