/*
 * Shows, hides and places the HUD nodes around the main tool bar by what the player store says.
 * The award and offer buttons are made when first needed and adjusted afterwards; the award's
 * button is made anew when the award changes. nextAwardBtn_ and limitedBtn_ are plain pointers to
 * children of the HUD, so code that removes such a node has to null its pointer too.
 */
#include "Classes/hud/parts/tool_bar_area.h"

#include <algorithm>
#include <ctime>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/quick_slots.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/hud_guests.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/base/clock.h"
#include "engine/nodes/digit_label.h"

namespace {

enum AwardKind : u32 { kNoAward = 0, kItemAward = 1, kUnlockAward = 4, kOtherItemAward = 5 };
// updateNextAward clears the button's children by the first three tags. The level's tag sits one
// step deeper, inside the line, and goes with it.
enum AwardTag { kAwardFrameTag = 123, kAwardReachedTag, kAwardWordsTag, kAwardLevelTag };

/// In the prologue and in dungeons there is no tool bar.
bool mapHasToolBar() { return !store().isInSingleMode() && !store().isInDungeon(); }

// Counted in local time. At 23:59:00 this is 86400 - (82800 + 3540 + 0) = 60, and at midnight it
// starts again at 86400.
int secondsToMidnight() {
    const std::time_t now = engine::clock::wallSeconds();
    std::tm local{};
    localtime_r(&now, &local);
    return 86400 - (local.tm_hour * 3600 + local.tm_min * 60 + local.tm_sec);
}

}  // namespace

TopUIEditNode* ToolBarArea::bar() const { return surfaceOf(hud_.getMainToolBar()); }

float ToolBarArea::barButtonWidth() const { return sizeOf(widgetOf(bar(), "btn1")).width; }

// Both distances are subtracted from the screen's top right corner. With a map 200 wide, left 50
// and down 30 give a point 250 left of the corner and 30 below it.
engine::Point ToolBarArea::leftOfMap(float left, float down) const {
    return screenTopRight() - engine::Point{parts().panels.mapSizes().whole.width + left, down};
}

// ---- The bar ----

void ToolBarArea::updateFuncBtnState() {
    if (!mapHasToolBar()) showNode(hud_.getMainToolBar(), false);
    for (const sToolBarFuncInfo& unlocked : store().funcUnlockCache.toolBarFuncs) {
        // The auto-fight button belongs to the hero's icon and not to the bar, so it is set in
        // maps without a tool bar too.
        if (unlocked.funcId == kAutoFightFunction)
            Widget(surfaceOf(hud_.getTouchHeroIcon()))["guaji"].show(knowsAutoFight());
        else if (mapHasToolBar())
            addToolBarFuncBtn(unlocked.funcId);
    }
    hud_.doHookButton();
}

// An id without a branch here changes nothing.
void ToolBarArea::addToolBarFuncBtn(int funcId) {
    if (funcId == kAutoFightFunction) Widget(surfaceOf(hud_.getTouchHeroIcon()))["guaji"].show();
    if (funcId == kActivityFunction) Widget(bar())["huodong"].show();
    if (funcId == kWelfareFunction) Widget(bar())["fuli"].show();
    if (funcId == kQuickSlotFunction) parts().quickSlots.show(mapHasToolBar());
}

void ToolBarArea::showToolBarBtn(bool show) {
    // Where there is no tool bar these stay untouched, or unfolding the minimap would bring them
    // up in a dungeon.
    if (mapHasToolBar()) {
        showNode(hud_.getMainToolBar(), show);
        showNode(nextAwardBtn_, show);
        // Quick slots that aren't unlocked yet must not appear with the rest.
        if (isExistFuncWithUnLockToolBar(kQuickSlotFunction)) parts().quickSlots.show(show);
    }
    showNode(hud_.getChildByTag(kContestIconTag), show);
    // The ring hangs on the HUD and not on the bar, so it has to be switched separately, and just
    // while the bar's group of buttons is open.
    if (hud_.getMainToolBar() && hud_.getMainToolBar()->isGroupShown()) isShowActivityEffect(show);
    // Without a running offer the button stays as updateLimitedBtn left it.
    if (store().limitedOfferFlag && !store().isInDungeon()) showNode(limitedBtn_, show);
}

void ToolBarArea::setCompareButton(float secondsLeft, u64 contestId) {
    engine::Node* const icon = hudGuests::contestIcon(secondsLeft, contestId);
    if (!icon) return;
    // When the icon that already hangs here comes back, it is just placed again; another one
    // replaces it.
    if (hud_.getChildByTag(kContestIconTag) != icon) {
        hud_.removeChildByTag(kContestIconTag);
        hud_.addChild(icon, 1, kContestIconTag);
    }
    const engine::Size& map = parts().panels.mapSizes().whole;
    // The map's own width is added inside leftOfMap. A map of 200 by 150 puts the icon 460 left of
    // the corner and 140 below it.
    icon->setPosition(leftOfMap(1.3f * map.width, map.height - 10));
}

// ---- The ring ----

void ToolBarArea::addActivityEffect() {
    if (!store().activityEffect) return hud_.removeChildByTag(kActivityRingTag);
    const engine::Node* const activities = widgetOf(bar(), "btn1");
    // Calling again while the ring hangs is harmless: there is never a second one under this tag.
    if (!activities || hud_.getChildByTag(kActivityRingTag)) return;
    KXBlinkSkill* const ring = KXBlinkSkill::initBlinkSKill()->setIsBuff(true);
    ring->setShowByPath("uieffect/ring_xuanzhuan/output/ring_xuanzhuan.xml", "ring_xuanzhuan");
    ring->setAnchorPoint({0.5f, 0.5f});
    // It starts hidden; isShowActivityEffect brings it up.
    ring->setVisible(false);
    hang(hud_, ring, middleOnHud(hud_, *activities), 1001, kActivityRingTag);
}

void ToolBarArea::isShowActivityEffect(bool show) { showNode(hud_.getChildByTag(kActivityRingTag), show); }

// ---- The next award ----

void ToolBarArea::updateNextAward() {
    if (store().isInSingleMode() || worldTools::isDungeonMap()) return;
    const Award award{store().nextAwardKind, store().nextAwardLevel, store().nextAwardValue1};
    // The icon is chosen when the button is made, so another kind, level or value needs a new
    // button. The pointer is nulled in the same step, which lets createAwardBtn run below. For an
    // unchanged award the button stays and just its words are redrawn, as after a level gained.
    if (award != shownAward_ && nextAwardBtn_) std::exchange(nextAwardBtn_, nullptr)->removeFromParent();
    shownAward_ = award;
    if (store().nextAwardKind == kNoAward) return;
    if (!nextAwardBtn_) createAwardBtn();

    for (const int tag : {kAwardFrameTag, kAwardReachedTag, kAwardWordsTag}) nextAwardBtn_->removeChildByTag(tag);
    const bool unlocks = store().nextAwardKind == kUnlockAward;
    // An award for level 10 shows its level while the player is at 9, and counts as reached from
    // 10 on.
    if (store().nextAwardLevel > store().level)
        showAwardLevel(unlocks);
    else
        showAwardReached(unlocks);
}

void ToolBarArea::createAwardBtn() {
    const bool isItem = store().nextAwardKind == kItemAward || store().nextAwardKind == kOtherItemAward;
    // Item awards share picture 1000; others take the picture numbered by their value, so value 3
    // gives wuqijiesuo/3.
    const std::string icon = "wuqijiesuo/" + std::to_string(isItem ? 1000 : store().nextAwardValue1);
    nextAwardBtn_ = hudButton(hud_, "openAward", icon, icon, {0.5f, 0.5f});
    nextAwardBtn_->setPosition(leftOfMap(3.3f * barButtonWidth() - 18, sizeOf(nextAwardBtn_).height));
    hud_.addChild(nextAwardBtn_, 1001, kAwardTag);
    if (store().level == 1) store().setisFirst(true);
}

/// The level, and behind it what happens then.
void ToolBarArea::showAwardLevel(bool unlocks) {
    engine::Node* const line = engine::Node::create();
    engine::Node* const words = updateIcon(line, hudPicture(unlocks ? "wuqijiesuo/jijiesuo" : "wuqijiesuo/jilingqu"),
                                           kAwardWordsTag, /*fit=*/false, /*inside=*/true);
    engine::Node* const level = updateLabelNum(line, "res://" + hudPicture("mainui1/number1"), kAwardLevelTag,
                                               static_cast<int>(store().nextAwardLevel));
    // The line isn't attached unless both parts are there, so a number never stands without its
    // words.
    if (!words || !level) return;
    const auto [wordsWidth, height] = sizeOf(words);
    const float levelWidth = sizeOf(level).width;
    // Number and words stand side by side, placed by their centres. With a number 20 wide and
    // words 60 wide the centres are at 10 and 50, and the line is 80 wide.
    level->setPosition({levelWidth / 2, height / 2});
    words->setPosition({levelWidth + wordsWidth / 2, height / 2});
    line->setContentSize({levelWidth + wordsWidth, height});
    line->setAnchorPoint({0.5f, 0.5f});
    line->setPosition({sizeOf(nextAwardBtn_).width / 2, sizeOf(nextAwardBtn_).height / 2 + 28});
    // On the button this tag means the whole line. The words inside carry the same tag, but they
    // are children of the line, so the two don't clash.
    nextAwardBtn_->addChild(line, 0, kAwardWordsTag);
}

void ToolBarArea::showAwardReached(bool unlocks) {
    if (!unlocks) addBlueFrame(nextAwardBtn_);
    engine::Node* const word =
        updateIcon(nextAwardBtn_, hudPicture(unlocks ? "wuqijiesuo/kejiesuo" : "wuqijiesuo/kelingqu"), kAwardReachedTag,
                   /*fit=*/false, /*inside=*/true);
    if (!word) return;
    // Shifted from where updateIcon has put it, so this relies on the word being made anew for
    // each redraw.
    word->setPosition(word->getPosition() + engine::Point{0, 20});
    word->setZOrder(2);
}

// ---- Offers ----

void ToolBarArea::updateFirstChargeState() {
    Widget(bar())["shouchong"].hide();
    updateLimitedBtn();
}

void ToolBarArea::updateLimitedBtn() {
    if (!limitedBtn_) createLimitedBtn();
    const bool offered = store().limitedOfferFlag && !store().isInDungeon();
    limitedBtn_->setVisible(offered);
    // The offer takes the place of the bar's own button: one of the two shows at a time.
    Widget(bar())["chongzhi"].show(!offered);
    if (!offered) return unschedule(&ToolBarArea::updateLimitedNum);
    // Fills the label at once, as the timer's first call comes a second later.
    updateLimitedNum(0);
    schedule(&ToolBarArea::updateLimitedNum, 1);
}

void ToolBarArea::createLimitedBtn() {
    limitedBtn_ = hudButton(hud_, "limited", "ui_icon/icon420", "ui_icon/icon420_2", {0.5f, 0.5f});
    const auto [width, height] = sizeOf(limitedBtn_);
    limitedBtn_->setPosition(leftOfMap(barButtonWidth() / 2 + 13 + width, height + 1));
    hud_.addChild(limitedBtn_, 100, kAwardTag);

    limitedTimeLabel_ = hudDigits("mainui1/tianjianghongfu", 12, 15, {0.5f, 0.5f});
    limitedTimeLabel_->setScaleX(0.8f);
    limitedTimeLabel_->setScaleY(-0.8f);
    limitedTimeLabel_->setPosition({width / 2, height / 2 + 35});
    limitedBtn_->addChild(limitedTimeLabel_);
}

void ToolBarArea::updateLimitedNum(float) {
    // Taken from the clock at each tick and not counted down, so late or missed ticks leave no
    // error.
    limitedTimeLabel_->setString(numTimeToString(secondsToMidnight(), /*withHours=*/true));
}
