/*
 * Matches three bars to the hero's state on each update: a bar is made when its activity is first
 * seen, filled while it lasts, and ended when the state no longer shows it. The three are
 * independent, so one can fade while another begins.
 */
#include "Classes/hud/panels/portrait/cast_bars.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/charge_ui.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"

namespace {

constexpr TextId kGatheringWhat{4, 1000};
constexpr TextId kGatheringHowMuch{4, 1001};
constexpr float kSkillBarY = 114;
constexpr float kGatherBarShare = 0.7f;  // of the screen's height, from the top

int percentLeft(const Timed& time) { return static_cast<int>(std::clamp(time.left * 100 / time.total, 0.0f, 100.0f)); }
// Swaps the time left for the time passed: 1 left of 4 becomes 3 of 4, so 75.
int percentDone(const Timed& time) { return percentLeft({time.total - time.left, time.total}); }

ChargeUI* beginBar(engine::Node& host, float y, int type, const std::string& name) {
    ChargeUI* const bar = ChargeUI::getChargeUI(MainUI::screen().size.width / 2, y, type, name);
    host.addChild(bar);
    return bar;
}

// Called on each update while nothing runs, hence the return on null. A completed bar is filled
// first, because its last update may have stopped short of 100. Letting go of it here frees the
// place for a new bar; the host still has the old one as its child.
void endBar(engine::Ref<ChargeUI>& bar, bool completed) {
    if (!bar) return;
    if (completed) bar->setPercentage(100);
    bar->doFinish();
    bar = nullptr;
}

}  // namespace

CastBars::CastBars(engine::Node& host) : host_(host) {}

CastBars::~CastBars() = default;

void CastBars::update(const User& hero) {
    updateCharge(hero);
    updateChannel(hero);
    updateGather(hero);
}

void CastBars::updateCharge(const User& hero) {
    // fired tells a finished charge from one that was broken off.
    if (hero.cast().phase != Cast::kCharging) return endBar(charge_, hero.cast().fired);
    if (!charge_) charge_ = beginBar(host_, kSkillBarY, ChargeUI::kPlain, hero.channelCaption);
    charge_->setPercentage(percentDone(hero.cast().time));
}

void CastBars::updateChannel(const User& hero) {
    if (hero.cast().phase != Cast::kChannelling) return endBar(channel_, /*completed=*/false);
    if (!channel_) channel_ = beginBar(host_, kSkillBarY, ChargeUI::kChannel, hero.channelCaption);
    // Runs down from 100, so its end needs no filling.
    channel_->setPercentage(percentLeft(hero.cast().time));
}

void CastBars::updateGather(const User& hero) {
    // A total of zero means that nothing is being gathered; leaving here also keeps it out of the
    // division in percentLeft.
    if (hero.gather.total <= 0) return endBar(gather_, hero.gatherDone);
    if (!gather_) {
        // Other kinds get no caption. For a stocked one, the labels below give the item and its
        // amount instead, provided that the target is known when the bar is made.
        const bool named = hero.gatherKind == InteractMetiral::kPlain || hero.gatherKind == InteractMetiral::kLocking;
        const float y = MainUI::screen().size.height * kGatherBarShare;
        gather_ = beginBar(host_, y, ChargeUI::kPlain, named ? hero.channelCaption : "");
        const InteractMetiral* const stock = hero.getGatherTarget();
        if (stock && hero.gatherKind == InteractMetiral::kStocked)
            gather_->addGatherLabels(kGatheringWhat(stock->itemName).str(),
                                     kGatheringHowMuch(stock->itemCount, stock->itemValue).str());
    }
    gather_->setPercentage(percentDone(hero.gather));
}
