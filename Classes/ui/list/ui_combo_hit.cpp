/*
 * Draws a combo counter from the frames of one sprite sheet. init() loads the sheet, keeps the ten
 * digit frames and builds three digit sprites under one node; updateComboHit then only swaps
 * frames and visibility in these sprites and starts the pulse. If a needed picture is missing,
 * init() fails and create() gives null.
 */
#include "Classes/ui/list/ui_combo_hit.h"

#include <string>

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"

namespace {

constexpr const char* kSheet = "lianji.plist";
constexpr float kDigitWidth = 40;

}  // namespace

UIComboHit* UIComboHit::create() {
    auto* const combo = engine::autoreleased(new UIComboHit);
    // An object whose init() failed is left to the pool, which frees it.
    return combo->init() ? combo : nullptr;
}

UIComboHit::~UIComboHit() { UIResourcesManage::removeSpriteFramesFromFile(kSheet); }

bool UIComboHit::init() {
    UIResourcesManage::addSpriteFramesWithFile(kSheet, "res://lianji.png");
    const engine::SpriteFrameCache& frames = engine::SpriteFrameCache::shared();
    for (std::size_t i = 0; i < digitFrames_.size(); ++i) {
        // Frame i shows the digit i, from "0.png" to "9.png", so updateComboHit can use a digit as
        // the index.
        digitFrames_[i] = frames.frameByName(std::to_string(i) + ".png");
        if (!digitFrames_[i]) return false;
    }
    engine::Node* const background = UIResourcesManage::spriteWithFrameName("progressBackground.png");
    auto* const bar = engine::ProgressTimer::create(UIResourcesManage::spriteWithFrameName("progressForeground.png"));
    engine::Node* const caption = UIResourcesManage::spriteWithFrameName("comboName.png");
    if (!background || !bar || !caption) return false;
    bar->setType(engine::ProgressType::FromLeft);
    bar->setPercentage(100);
    for (engine::Node* const part : {background, static_cast<engine::Node*>(bar), caption}) {
        part->setPosition({100, 0});
        addChild(part);
    }

    // The digits share a parent so that effectAction can scale them as one.
    digitsNode_->setPosition({10, 0});
    for (std::size_t i = 0; i < digits_.size(); ++i) {
        digits_[i] = engine::Sprite::create(digitFrames_[0].get());
        // Places run leftwards: ones at 0, tens at -40, hundreds at -80. The ones stay put when
        // the number grows.
        digits_[i]->setPosition({-kDigitWidth * static_cast<float>(i), 0});
        digits_[i]->setVisible(false);
        digitsNode_->addChild(digits_[i].get());
    }
    addChild(digitsNode_.get());
    return true;
}

void UIComboHit::updateComboHit(int count) {
    // Other counts leave the digits as they were, but the pulse still runs.
    if (count >= 0 && count <= 999) {
        int rest = count;
        for (const auto& digit : digits_) {
            // For 7 the rest is 0 after the ones, so tens and hundreds are hidden; for 120 the
            // rests are 120, 12 and 1, and all three show. The first sprite is exempt, so that 0
            // is drawn as one digit.
            digit->setVisible(rest > 0 || digit == digits_.front());
            digit->setDisplayFrame(digitFrames_[rest % 10].get());
            rest /= 10;
        }
    }
    effectAction();
}

void UIComboHit::effectAction() {
    constexpr float kHalf = 0.05f;
    // A hit may come while the former pulse runs. Two at once would both set the scale; the new
    // one alone ends at scale 1, wherever the other was cut off.
    digitsNode_->stopAllActions();
    digitsNode_->runAction(engine::sequence({engine::scaleTo(kHalf, 2), engine::scaleTo(kHalf, 1)}));
}
