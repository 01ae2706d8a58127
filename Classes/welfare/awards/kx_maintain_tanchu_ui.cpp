/*
 * Shows one compensation with its rewards and remaining time, and claims it by its id. A timer
 * redraws the time until the server confirms the claim; then onClaimed stops the timer, tells the
 * list panel to fetch anew, and closes this one.
 */
#include "Classes/welfare/awards/kx_maintain_tanchu_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/welfare/awards/kx_maintain_reward.h"
#include "engine/run/director.h"
#include "engine/run/touch_dispatcher.h"

namespace {

const PanelLayout kCompensationLayout{"pelk_whbc/ui_tankuang.gui.xml", {"time", "txt0", "txt1", "lingqu", "close"}};
constexpr u16 kCompensationTaken = 0x3C15;
constexpr s64 kSecondsOfDay = 86400;

}  // namespace

bool KXMaintainTanchuUI::init() {
    if (!open(kCompensationLayout)) return false;
    showRewards(ui, "item", entry_.rewards, /*firstNumber=*/0);
    onTap({{"lingqu",
            [this] { request(kCompensationTaken, [this] { KXSenderHandler::reqGetMaintainReward(entry_.id); }); }}});
    onReply({{kCompensationTaken, &KXMaintainTanchuUI::onClaimed}});
    clock_.every(0.2f, [this] { showTimeLeft(); });
    // Fills in the time at once instead of leaving it to the first tick.
    showTimeLeft();
    return true;
}

void KXMaintainTanchuUI::setUIAppearEffect() {
    engine::Director& director = engine::Director::get();
    setContentSize(director.getWinSize());
    const engine::Point icon = director.touches().getTouchingPoint();
    appear = UIAppear::createScaleAnimationByPosition(this, ui.size(), icon, this);
    appear->runAppearAnimation();
}

void KXMaintainTanchuUI::showTimeLeft() {
    const auto seconds = static_cast<s64>(entry_.time.secondsLeft());
    const Widget time = ui["time"], caption = ui["txt0"];
    // From a day upwards only whole days show: 200000 / 86400 gives 2. Below that the text becomes
    // a clock, and txt1 is hidden.
    if (seconds >= kSecondsOfDay) {
        time.setText(seconds / kSecondsOfDay);
        return;
    }
    time.setText(numTimeToString(static_cast<int>(seconds), /*withHours=*/true));
    // Measured from the caption and not from the last place, so repeated ticks don't shift the
    // text.
    time.moveTo(caption.position().x + caption.size().width + 20, time.position().y);
    ui["txt1"].hide();
}

void KXMaintainTanchuUI::onClaimed() {
    clock_.stop();
    // The list panel may be closed by now, and then there is nothing to refresh.
    if (KXMaintainReward* const list = KXMaintainReward::getInstance()) list->refreshAfterClaim();
    setClosedEvent();
}
