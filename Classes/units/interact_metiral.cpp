/*
 * Shows a gatherable and switches it between usable and used up. setInteract and setHide change
 * its state, setAction puts the matching row on the sheet, and update plays that row and picks the
 * next from kRowAfter. setHide can also start a countdown, after which update calls
 * setInteract(true). setInteract asks for the used, empty and returning rows for kPlain alone.
 */
#include "Classes/units/interact_metiral.h"

#include "Classes/map/map_marks.h"
#include "Classes/store/user_data.h"
#include "Classes/units/frame_effect_node.h"
#include "Classes/units/sheet_name.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/units/user.h"

namespace {

enum MaterialRow { kIdleRow = 0, kSecondIdleRow = 1, kUsedRow = 2, kEmptyRow = 3, kReturningRow = 4 };
// Indexed by MaterialRow, so both must keep the same order. A used one goes 2, 3 and stays at 3; a
// returning one goes 4, 0 and then swings between 1 and 0.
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
    // A quality past the table takes the first look: 6 reads entry 0.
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
    setUnitTouch(true, kMaterialTouchPriority);
    return true;
}

void InteractMetiral::onEnter() {
    Unit::onEnter();
    setTouchRect(-55, 30, 110, 120);
}

// ---- Looks ----

void InteractMetiral::setShow(u32 model, int quality) {
    const std::string name = sheetName(model);
    body_->loadAnimation("v2q/actor/actor_" + name + "/output/actor.xml.bin", name, true, false, 85, false);
    // kind_ is read here, so it has to be set before; a locking one neither takes the quality nor
    // glows.
    if (quality == -1 || kind_ == kLocking) return;
    quality_ = static_cast<u32>(quality);
    const char* const glowName = lookOfQuality(quality_).glow;
    if (!glowName) return;
    const std::string folder = glowName;
    FrameEffectNode* const glow = loopingEffect("uieffect/" + folder + "/output/" + folder + ".xml", folder);
    glow->setPosition(0, -30);
    addChild(glow, 11);
}

void InteractMetiral::setShowName(bool show) {
    if (show) {
        unit_label::show(*this, unit_tag::kName, name_, {16, lookOfQuality(quality_).rgb, {0.5f, 1}}, -65);
    } else if (!surroundings::store().isInDungeon()) {
        removeChildByTag(unit_tag::kName);
    }
}

void InteractMetiral::setAction(int row) {
    // A row asked for before the sheet has loaded is dropped, and row_ keeps its former value.
    if (!body_->isLoadFinish()) return;
    row_ = row;
    // Without this test the empty row, which follows itself, would start over whenever it ended.
    if (body_->getCurrentAction() != row) body_->setAction(row, true);
}

void InteractMetiral::doInteract() { setAction(kind_ == kPlain ? kUsedRow : kSecondIdleRow); }

void InteractMetiral::doAfterInteract() {
    if (kind_ == kPlain) setAction(kEmptyRow);
}

void InteractMetiral::resetMatirial() { setAction(kReturningRow); }

void InteractMetiral::update(float dt) {
    if (!body_->isEnd()) {
        body_->changeToNextFrame();
    } else if (row_ >= 0 && row_ < static_cast<int>(std::size(kRowAfter))) {
        setAction(kRowAfter[row_]);
    }
    // Fires once: with 0.01 left and a dt of 0.02 the time drops to -0.01, and the first test
    // stops it from then on.
    if (hideTime_ > 0 && (hideTime_ -= dt) <= 0) setInteract(true);
}

// ---- Being gathered ----

bool InteractMetiral::canGet() const {
    if (!hasGet_) return true;
    const User* const hero = surroundings::hero();
    return isVisible() && kind_ != kLocking && !(hero && hero->getUnControl());
}

void InteractMetiral::setInteract(bool usable) {
    const bool wasUsable = std::exchange(usable_, usable);
    if (usable) {
        setUnitTouch(true, kMaterialTouchPriority);
        if (kind_ != kPlain) return;
        if (!wasUsable) resetMatirial();
        return setVisible(true);
    }
    // Only the change from usable plays the used row; a repeated call goes straight to the empty
    // one.
    if (kind_ == kPlain) setAction(wasUsable ? kUsedRow : kEmptyRow);
    if (kind_ != kPlain && kind_ != kStocked) return;
    setUnitTouch(false, kMaterialTouchPriority);
    setVisible(false);
    removeAllAimYou();
}

void InteractMetiral::setHide(float seconds) {
    if (kind_ != kLocking) {
        // Zero or less starts no countdown, so it stays unusable until setInteract(true) is
        // called.
        hideTime_ = seconds;
        return setInteract(false);
    }
    doInteract();
    kind_ = kSpent;
    usable_ = false;
    setUnitTouch(false, kMaterialTouchPriority);
    if (User* const hero = surroundings::hero()) hero->removeAim();
}
