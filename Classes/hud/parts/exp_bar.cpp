/*
 * Builds the experience bar and moves it to new values. showAtOnce() sets it directly, whereas
 * roll() starts a tick that asks ExpRoll for the next value until endRoll() stops it;
 * expProgressState_ keeps the first from disturbing the second. The store's maxExpBefore and
 * maxExpAfter differ while a new level has still to be shown, and the tick brings them together.
 * When a roll ends, the leadsOn of LevelUps decides whether the hero walks on to his first task.
 */
#include "Classes/hud/parts/exp_bar.h"

#include "Classes/combat/level_ups.h"
#include "Classes/hud/notices/fighting_capaction_date.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/particle_node.h"
#include "engine/nodes/progress_timer.h"
#include "kxtek/layout/canvas.h"

namespace {

const PanelLayout kHudExpLayout{"pelk_mainui/ui_exp_1.gui.xml", {"namber1"}, /*needed=*/{"bottom"}};
const PanelLayout kPanelExpLayout{"pelk_mainui/ui_exp_2.gui.xml", {"namber1"}, /*needed=*/{"bottom"}};

constexpr int kExpProgressTag = 123;
constexpr int kExpSparkTag = 2001;  // an effect that others lay on the bar's edge

struct HeroExp {
    s64 now;
    s64 maximum;
};

HeroExp heroExp() {
    const User* const hero = running::hero();
    // Without a hero in the world the values kept in the store take his place.
    return hero ? HeroExp{hero->getExp(), hero->getMaxExp()} : HeroExp{store().exp, store().maxExp};
}

engine::ProgressTimer* expProgressOf(const TopUIEditNode* bar) {
    // The cast holds because openExpBar() puts a ProgressTimer, and nothing else, under this tag.
    return static_cast<engine::ProgressTimer*>(widgetOf(bar, "bottom")->getChildByTag(kExpProgressTag));
}

void showExpText(TopUIEditNode* bar) {
    Widget(bar)["namber1"].setText(kxStringFormat("{0%lld}/{1%lld}", heroExp().now, heroExp().maximum));
}

void showHeroExp(TopUIEditNode* bar) {
    expProgressOf(bar)->setPercentage(expPercent(heroExp().now, heroExp().maximum));
    showExpText(bar);
}

/// A bar that takes no touches and shows what the hero has; null without its layout.
TopUIEditNode* openExpBar(const PanelLayout& layout, const std::string& filling) {
    TopUIEditNode* const bar = layout.open(nullptr);
    if (!bar) return nullptr;
    bar->setforceDisableAllTouch(true);
    bar->setTouchEnable(false);
    Widget(bar).layFromCorner();

    engine::Node* const track = widgetOf(bar, "bottom");
    engine::ProgressTimer* const progress = engine::ProgressTimer::create(hudSprite(hudPicture(filling)));
    progress->setType(engine::ProgressType::FromLeft);
    progress->setAnchorPoint({0, 0.5f});
    progress->setPosition({0, track->getContentSize().height / 2});
    progress->setScaleY(-1);
    track->addChild(progress, 0, kExpProgressTag);
    showHeroExp(bar);
    return bar;
}

}  // namespace

TopUIEditNode* ExpBar::createExpPanel() { return openExpBar(kPanelExpLayout, "gongfapelk1/PELKJINGYANTIAO2"); }

void ExpBar::build() {
    // Done before the layout is opened, so both maxima start equal even if there is no bar; a
    // difference would be taken for a new level.
    store().maxExpBefore = store().maxExpAfter = heroExp().maximum;
    expPanel = openExpBar(kHudExpLayout, "mainui1/ui_exp2");
    if (!expPanel) return;
    mainExpProgress = expProgressOf(expPanel);
    const engine::Size track = sizeOf(widgetOf(expPanel, "bottom"));
    hang(*hud_.getParentCanvas_(), expPanel,
         {screenMiddle().x - track.width / 2, MainUI::screen().minY() + track.height}, 1);
    expPanel->setVisible(!store().isInSingleMode());
}

void ExpBar::showAtOnce() {
    // During a roll this would make the bar jump to its end; endRoll() shows the final values
    // itself.
    if (!expPanel || expProgressState_ || store().heroBusyState() == kHeroMeditates) return;
    showHeroExp(expPanel);
    GameWorld* const world = running::world();
    const bool dotsFollow = world && world->part<LevelUps>().taskFinished;  // they roll through the level
    // If a roll is still to come, the old maximum must survive, for the bar fills up to it before
    // it begins the new level.
    if (!dotsFollow) store().maxExpBefore = store().maxExpAfter;
    if (store().isInSingleMode()) expPanel->setVisible(false);
}

void ExpBar::roll(s64 from, s64 to) {
    if (!expPanel) return;
    roll_ = ExpRoll(from, to, store().maxExpBefore, store().maxExpAfter);
    expProgressState_ = true;
    // A roll that starts while another runs takes over its star instead of adding a second.
    if (!expStarNode_) {
        expStarNode_ = engine::ParticleNode::create("redstar.plist");
        expPanel->addChild(expStarNode_);
    }
    expPanel->removeChildByTag(kExpSparkTag);
    showRolled();
    // The figures show the hero's real experience at once; just the bar and its star lag behind.
    showExpText(expPanel);
    if (store().isInSingleMode()) expPanel->setVisible(false);
    schedule(&ExpBar::expValueChangeTick);
}

void ExpBar::expValueChangeTick(float) {
    GameWorld* const world = running::world();
    const bool leadsOn = world && world->part<LevelUps>().leadsOn;
    // Must come before the step, which may make the two maxima equal. The flag then still tells
    // endRoll() that a level was passed.
    if (leadsOn && store().maxExpBefore != store().maxExpAfter) store().expTickActive = true;
    // The step may replace maxExpBefore, which it takes by reference, so showRolled() measures the
    // new value against the new maximum.
    const bool goesOn = roll_.step(store().maxExpBefore, store().maxExpAfter);
    showRolled();
    if (!goesOn) endRoll();
}

void ExpBar::showRolled() {
    mainExpProgress->setPercentage(expPercent(roll_.shown(), store().maxExpBefore));
    const engine::Size bar = sizeOf(expPanel->getMainRoot());
    // On a bar 400 wide, 25 percent puts the edge at 100 and the star at 95.
    const float edge = bar.width * mainExpProgress->getPercentage() / 100;
    expStarNode_->setPosition({edge - 5, 0});
    if (engine::Node* const spark = expPanel->getChildByTag(kExpSparkTag)) spark->setPosition({edge, bar.height});
}

void ExpBar::endRoll() {
    unschedule(&ExpBar::expValueChangeTick);
    expProgressState_ = false;
    expPanel->removeChildByTag(kExpSparkTag);
    // The pointer is cleared along with the removal, so the next roll makes a new star.
    std::exchange(expStarNode_, nullptr)->removeFromParent();
    showHeroExp(expPanel);  // more may have come meanwhile

    GameWorld* const world = running::world();
    // Taken and cleared in one go, so that one reward sends the hero off no more than once.
    const bool leadsOn = world && std::exchange(world->part<LevelUps>().leadsOn, false);
    if (!leadsOn) return void(store().expTickActive = false);
    // After a new level the hero waits for the combat power to be shown.
    if (store().expTickActive && FightingCapactionDate::isBusy()) return;
    store().expTickActive = false;
    walkToFirstTask();
}
