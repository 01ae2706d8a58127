/*
 * Plays one change of combat power as a chain of actions, each starting the next from its
 * callback: the digits roll, finish() fixes them one by one, the last calls upordown() for the
 * arrow, pushUP() lets all drift and fade, and removeUI() reports to FightingCapactionDate. The
 * constructor starts the chain, so a pop-up needs no further call but has to be put into the
 * scene.
 */
#include "Classes/hud/notices/fighting_capaction_ui.h"

#include <cstdlib>

#include "Classes/hud/notices/fighting_capaction_date.h"
#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/map/map_marks.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "engine/run/action.h"

namespace {

constexpr float kArrowSeconds = 0.5f;

engine::Sprite* powerDigit(char digit) { return hudSprite(std::string("num/zhanli/") + digit + ".png"); }

}  // namespace

FightingCapactionUI* FightingCapactionUI::create(int change) {
    return engine::autoreleased(new FightingCapactionUI(change));
}

// The sign goes into rising_ and the digits show the amount: -350 gives "350" and a falling arrow,
// 0 counts as rising. Widening to s64 first keeps the smallest int from overflowing in abs().
FightingCapactionUI::FightingCapactionUI(int change)
    : rising_(change >= 0), digits_(std::to_string(std::abs(s64{change}))) {
    // Taken from the zero and used for every place; rollDigits() needs it set.
    digitWidth_ = powerDigit('0')->getContentSize().width;
    addBacking();
    rollDigits();
    runAction(engine::fadeIn(1));
}

void FightingCapactionUI::addBacking() {
    CCNodeRGB* const backing = CCNodeRGB::node();
    // Flips the backing's space, so the word's y of 6 ends up at -6 in the pop-up's own.
    backing->setScaleY(-1);
    addChild(backing);
    backing->addChild(hudSprite(hudPicture("mainui1/sda")));

    FrameEffectNode* const word = loopingEffect("uieffect/zhandouli/output/zhandouli.xml", "zhandouli");
    word->setAnchorPoint({0, 0.5f});
    // This picture is loaded for its width alone and never added.
    word->setPosition(-hudSprite("zhandouli/diban.png")->getContentSize().width / 2, 6);
    backing->addChild(word);

    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShowByPath("uieffect/zhandouli_guang/output/zhandouli_guang.xml", "zhandouli_guang");
    flash->setPosition(engine::Point{-40, 8});
    backing->addChild(flash);
}

void FightingCapactionUI::rollDigits() {
    std::vector<engine::SpriteFrame*> frames;
    for (char digit = '0'; digit <= '9'; ++digit) {
        const engine::Sprite* const picture = powerDigit(digit);
        frames.push_back(engine::SpriteFrame::create(picture->getTexture(), picture->getTextureRect()));
    }
    const auto count = static_cast<unsigned>(digits_.size());
    for (unsigned place = 0; place < count; ++place) {
        // The rounds grow with the place, which makes the digits stop from left to right. For
        // three digits the speeds are 20, 21 and 23 frames a second, so 10, 20 and 30 frames take
        // about 0.5, 0.95 and 1.3 seconds; the last place gets a little extra speed.
        const unsigned framesPerSecond = 20 + (place + 1 == count ? count : place);
        engine::Sprite* const slot = powerDigit('0');
        slot->setAnchorPoint({0, 0.5f});
        slot->setPosition({static_cast<float>(place) * digitWidth_, 0});
        addChild(slot);
        slot->runAction(
            engine::sequence({engine::animate(frames, 1.0f / static_cast<float>(framesPerSecond), place + 1),
                              engine::callWithNode([this](engine::Node* rolled) { finish(rolled); })}));
    }
}

void FightingCapactionUI::finish(engine::Node* slot) {
    // By its place: in one long frame several slots stop, in any order.
    const auto place = static_cast<std::size_t>(digitWidth_ > 0 ? slot->getPosition().x / digitWidth_ + 0.5f : 0);
    engine::Sprite* const digit = powerDigit(digits_[place]);
    digit->setAnchorPoint({0, 0.5f});
    digit->setPosition(slot->getPosition());
    addChild(digit);
    slot->removeFromParent();
    // Counts stops rather than places: whichever slot has stopped, the next digit is appended. The
    // strings match after exactly one stop per digit, and the arrow comes once.
    settled_ += digits_[settled_.size()];
    if (settled_ == digits_) upordown();
}

void FightingCapactionUI::upordown() {
    const float x = static_cast<float>(digits_.size()) * digitWidth_;
    engine::Sprite* const arrow = hudSprite(rising_ ? "zhandouli/shangsheng.png" : "zhandouli/xiajiang.png");
    arrow->setAnchorPoint({0, 0.5f});
    // A rising arrow starts 15 below the line, a falling one 15 above, and both slide to 0.
    arrow->setPosition({x, rising_ ? -15.0f : 15.0f});
    addChild(arrow);
    arrow->runAction(
        engine::sequence({engine::moveTo(kArrowSeconds, {x, 0}), engine::callFunction([this] { pushUP(); })}));
}

void FightingCapactionUI::pushUP() {
    runAction(
        engine::sequence({engine::spawn({engine::moveBy(0.5f, {0, rising_ ? 30.0f : -30.0f}), engine::fadeOut(0.5f)}),
                          engine::callFunction([this] { removeUI(); })}));
}

void FightingCapactionUI::removeUI() {
    FightingCapactionDate::getInstence()->addtorelease(this);
    // The flag is cleared as it is read, so of several pop-ups the first to end sends the hero
    // walking.
    if (std::exchange(store().expTickActive, false)) walkToFirstTask();
}
