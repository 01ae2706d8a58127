/*
 * Drops rank, kills and merit onto the settlement window one after another, then lets a tap leave
 * the dungeon. stamp() calls itself through a timer until no number is left and then sets the flag
 * that leave() checks, so earlier taps do nothing.
 */
#include "Classes/battlefield/big_world/big_world_end_ui.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/tower_flags.h"
#include "engine/nodes/digit_label.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

const PanelLayout BigWorldEndUI::kLayout{"pelk_dashijie/ui_jiesuan.gui.xml", {"mingci", "sha", "gongxup", "lk"}};

namespace {

const PanelOpener kSettlementOpener{
    "BigWorldEndUI", [](const OpenerArgs& args) { return BigWorldEndUI::node(args[0], args[1], args[2]); }};

// One entry for each of numbers_, in the same order.
constexpr struct {
    const char* label;
    float pause;  // seconds before it falls
} kStamps[] = {{"mingci", 0.5f}, {"sha", 0.1f}, {"gongxup", 0.1f}};
constexpr float kStartScale = 3.2f;
constexpr float kScaleDuration = 0.6f;

}  // namespace

bool BigWorldEndUI::init() {
    if (!openWindow(kLayout).letTouchesThrough()) return false;
    ui["lk"].hide();
    setHoldsGame(true);
    setInterceptTouch(true, engine::Director::get().getWinSize());
    stamp(0);
    return true;
}

void BigWorldEndUI::stamp(std::size_t which) {
    allStamped_ = which == numbers_.size();
    if (allStamped_) return void(ui["lk"].show());
    engine::Node* const digits = engine::DigitLabel::create(
        std::to_string(numbers_[which]), "res://pelkui/res/picture/chongzhi/number2.png", 14, 19, '0');
    digits->setAnchorPoint({0, 1});
    digits->setScaleX(kStartScale);
    // The height stays negative from -3.2 to -1, so the digits shrink without turning over on the
    // way.
    digits->setScaleY(-kStartScale);
    digits->runAction(engine::sequence({engine::delay(kStamps[which].pause), engine::scaleTo(kScaleDuration, 1, -1)}));
    ui[kStamps[which].label].setText("").add(digits);
    // The first number takes 0.5 + 0.6 = 1.1 seconds and the other two 0.7 each, so "lk" appears
    // after 2.5.
    next_.after(kStamps[which].pause + kScaleDuration, [this, which] { stamp(which + 1); });
}

void BigWorldEndUI::onTouchInUE(const std::string&, UIBaseComponent*) { leave(); }
void BigWorldEndUI::on_ccTouchEnded(engine::Touch*) { leave(); }

void BigWorldEndUI::leave() {
    if (allStamped_) leaveDungeonNow(*this, /*showWaiting=*/false);
}

void BigWorldEndUI::onExit() {
    WizardAfterPvpFlags::canClose = true;
    SteadyPanel::onExit();
}
