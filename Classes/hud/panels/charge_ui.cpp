/*
 * Draws a progress bar in one of two builds: a lying one, with a background, a fill and a shine at
 * the fill's end, or an upright one made of a single progress timer. The constructor chooses the
 * build, and afterwards a null background_ or a set uprightBar_ tells the methods which one they
 * have. The percentage comes from the caller; doFinish then starts all fades together with the
 * delayed removal of the node.
 */
#include "Classes/hud/panels/charge_ui.h"

#include <algorithm>
#include <cmath>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/map/game_map.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/text/cc_label_ttf_packed.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/progress_timer.h"
#include "engine/run/action.h"

namespace {

constexpr engine::Size kChargeBarSize{163, 9};
constexpr engine::Point kChargeBarCorner{4, 3};
constexpr engine::Color3 kChargeTextColour{0xEF, 0xD4, 0xAA};
constexpr float kChargeLifeAfterEnd = 2;
// Indexed by Type, so the order must follow the enum. The upright entry has no shine, and its
// build must not ask for one: chargePicture can't make a string of null.
constexpr struct {
    const char* bar;
    const char* shine;
} kChargePictures[] = {{"12", "14"}, {"16", "15"}, {"17", "18"}, {"sl", nullptr}, {"11", "10"}};

engine::Sprite* chargePicture(const std::string& name) {
    engine::Sprite* const picture = UIResourcesManage::spriteWithFile("fonts/" + name + ".png");
    // An empty sprite stands in for a missing picture, so callers can use the result without a
    // check.
    return picture ? picture : engine::Sprite::create();
}

engine::Sprite* addChargeBar(engine::Node& background, const char* name) {
    engine::Sprite* const bar = chargePicture(name);
    bar->setAnchorPoint({0, 0});
    bar->setPosition(kChargeBarCorner);
    background.addChild(bar);
    return bar;
}

void fadeAway(engine::Node* node, float wait, float seconds) {
    // Null is skipped, which lets doFinish pass the nodes of both builds without asking which one
    // exists.
    if (node) node->runAction(engine::sequence({engine::delay(wait), engine::fadeOut(seconds)}));
}

}  // namespace

ChargeUI* ChargeUI::getMonstChargeUI(int type, const std::string& name) {
    // The range is checked before the cast because the type becomes an index into kChargePictures;
    // 7 or -1 ends as kPlain.
    auto* const bar = engine::autoreleased(new ChargeUI(type >= kPlain && type <= kSmall ? Type(type) : kPlain));
    bar->setNameShow(name);
    return bar;
}

ChargeUI* ChargeUI::getChargeUI(float x, float y, int type, const std::string& name) {
    constexpr float kFromFeet = 30;
    ChargeUI* const bar = getMonstChargeUI(type, name);
    bar->setPosition({x, y});
    // Without a hero even an upright bar stays at x, y. With feet at (100.7, 50.2) on the screen
    // it goes to (100, 80).
    if (const User* const hero = running::hero(); hero && type == kUpright) {
        const engine::Point feet = running::world()->getGameMap()->mapToScreenCoordinate(hero->getPosition());
        bar->setPosition({std::trunc(feet.x), std::trunc(feet.y) + kFromFeet});
    }
    return bar;
}

ChargeUI::ChargeUI(Type type) : type_(type) {
    if (type == kUpright) {
        uprightBar_ = engine::ProgressTimer::create(chargePicture(kChargePictures[type].bar));
        uprightBar_->setType(engine::ProgressType::Bar);
        // With the midpoint at y 0 and a change rate in y alone, the picture keeps its full width
        // and grows in height from that edge. The flip below turns it upright for the parent's
        // downward y.
        uprightBar_->setMidpoint({0.5f, 0});
        uprightBar_->setBarChangeRate({0, 1});
        uprightBar_->setAnchorPoint({0.5f, 0});
        uprightBar_->setScaleY(-1);
        addChild(uprightBar_);
        return;
    }
    background_ = chargePicture("13");
    if (type == kSmall) background_->setScale(0.7f);
    addChild(background_);
    bar_ = addChargeBar(*background_, kChargePictures[type].bar);
    shine_ = chargePicture(kChargePictures[type].shine);
    bar_->addChild(shine_);
    // Brings fill and shine to their start: no width for most types, but full width for
    // kShrinking, whose share is 100 - 0.
    setPercentage(0);
}

engine::Node* ChargeUI::addLabel(const std::string& text, const engine::Point& anchor, const engine::Point& place) {
    engine::Node* const label =
        CCLabelTTFPacked::labelTTFPackedWithStr(text, kChargeTextColour, "Helvetica-Bold", 16, 8, 0);
    label->setAnchorPoint(anchor);
    label->setPosition(place);
    // Only labels on the background need their own flip. The upright bar is flipped itself and
    // takes its label along.
    if (background_) label->setScaleY(-1);
    (background_ ? static_cast<Node*>(background_) : uprightBar_)->addChild(label);
    return labels_.emplace_back(label);
}

void ChargeUI::setNameShow(const std::string& name) {
    if (name.empty()) return;
    const engine::Size& size = background_ ? background_->getContentSize() : uprightBar_->getContentSize();
    // The label stands on its lower edge. The top of the background is y 0, that of the flipped
    // upright bar is its full height.
    addLabel(name, {0.5f, 0}, {size.width / 2, background_ ? 0 : size.height});
}

void ChargeUI::addGatherLabels(const std::string& name, const std::string& amount) {
    if (!background_) return;
    const engine::Size& size = background_->getContentSize();
    addLabel(name, {0.5f, 0}, {size.width / 2, 0});
    addLabel(amount, {0, 0.5f}, {size.width + kChargeBarCorner.x, size.height / 2});
}

void ChargeUI::setPercentage(int percentage) {
    // Values outside are cut, so 120 counts as 100. doFinish relies on this when it takes exactly
    // 100 for a completed charge.
    percentage_ = std::clamp(percentage, 0, 100);
    if (uprightBar_)
        uprightBar_->setPercentage(static_cast<float>(percentage_));
    else
        fill(*bar_, *shine_);
}

void ChargeUI::fill(engine::Sprite& bar, engine::Sprite& shine) const {
    // At 30 percent a shrinking bar has a share of 70 and a width of 163 * 70 / 100 = 114.1; the
    // others get 48.9. The shine sits at that width, in the bar's own coordinates.
    const int share = type_ == kShrinking ? 100 - percentage_ : percentage_;
    const float width = kChargeBarSize.width * static_cast<float>(share) / 100;
    bar.setTextureRect({0, 0, width, kChargeBarSize.height});
    shine.setPosition({width, kChargeBarSize.height / 2});
}

void ChargeUI::doFinish() {
    // The removal has to come after the longest fade, that of the labels of an interrupted bar:
    // 0.8 + 1 = 1.8 seconds, against 2 here.
    runAction(
        engine::sequence({engine::delay(kChargeLifeAfterEnd), engine::callMember(this, &ChargeUI::finishCharge)}));
    // An upright bar never counts as interrupted: flash needs the background.
    const bool interrupted = background_ && percentage_ != 100;
    if (interrupted) flash();
    fadeAway(uprightBar_, 0, 1);
    fadeAway(background_, interrupted ? 0.4f : 0, 1);
    // When interrupted, fill and shine go quickly, to make way for the broken bar that appears
    // after 0.1 seconds.
    for (Node* const part : {bar_, shine_}) fadeAway(part, 0, interrupted ? 0.3f : 1);
    for (Node* const label : labels_) fadeAway(label, 0, interrupted ? 0.8f : 1);
}

void ChargeUI::flash() {
    engine::Sprite* const brokenBar = addChargeBar(*background_, "k2");
    engine::Sprite* const brokenEnd = chargePicture("k3");
    brokenBar->addChild(brokenEnd);
    // Uses the percentage reached, so the broken bar covers just the stretch that was filled.
    fill(*brokenBar, *brokenEnd);
    brokenBar->setVisible(false);
    brokenBar->runAction(
        engine::sequence({engine::delay(0.1f), engine::show(), engine::delay(0.3f), engine::fadeOut(1)}));
    // Waits 0.4 seconds, the 0.1 and 0.3 that the broken bar spends before its own fade, so both
    // vanish together.
    fadeAway(brokenEnd, 0.4f, 1);

    engine::Sprite* const glare = chargePicture("k1");
    addUpright(background_, glare);
    glare->setOpacity(128);
    glare->runAction(engine::sequence({engine::fadeTo(0.1f, 255), engine::fadeTo(0.1f, 128), engine::hide()}));
}

// This may give up the last reference to the bar, so nothing that uses its members may follow.
void ChargeUI::finishCharge() { removeFromParent(); }
