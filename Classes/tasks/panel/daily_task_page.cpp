/*
 * Fills and hides the widgets that belong to the daily tab alone. The numbers of the task come
 * from the detail record passed in, while the extra award is read from the store, so either can be
 * refreshed without the other. The state label is a special case: it is hidden and moved here, but
 * its text and its showing are left to the caller.
 */
#include "Classes/tasks/panel/daily_task_page.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_rewards.h"
#include "Classes/ui/kit/digits.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/label.h"
#include "kxtek/layout/label.h"

namespace {

constexpr DigitFont kRoundDigits{"res://pelkui/res/picture/mijing/dengji.png", 15, 21};
constexpr DigitFont kAwardDigits{"num/h_num.png", 29, 42};

/// The state stands behind the last word of the target.
void showDailyTarget(Widget ui, const std::string& target) {
    const Widget label = ui["mubiao_1"].show().setText(target);
    const Widget words = label.as<KXUILabel>() ? label.as<KXUILabel>()->getLabel() : nullptr;
    const Widget state = ui["zhuangtai_1"];
    // The sum gives the right end of words centred in their label: with the label at 100, its
    // middle at 80 and the middle of the words at 30, the state goes to 210. Its height stays as
    // laid out.
    if (words) state.moveTo(label.position().x + label.middle().x + words.middle().x, state.position().y);
}

void showExtraAwardItems(Widget ui, const std::vector<sDaliyTaskAwardItem>& items) {
    const std::size_t count = std::min(items.size(), RewardChoice::kSlots);
    const Widget row = ui["hdaoju_2"].disable().show(count != 0);
    // Every slot is visited, not just the filled ones, so that cells left over from a longer award
    // are hidden.
    for (std::size_t i = 0; i < RewardChoice::kSlots; ++i) {
        const Widget cell = ui[kxStringFormat("hgezi{0%d}_2", i + 1)].show(i < count);
        if (i >= count) continue;
        // Each item is centred in an equal share of the row: two items in a row 400 wide have
        // their middles at 100 and 300. The check above also keeps a count of zero from reaching
        // this division.
        const float step = row.size().width / static_cast<float>(count);
        cell.moveTo((static_cast<float>(i) + 0.5f) * step - cell.middle().x, cell.position().y);
        showTaskReward(cell, items[i].uid, items[i].itemId, items[i].count, items[i].quality, items[i].refine);
    }
}

}  // namespace

void showDailyTask(Widget ui, const MissionDetailCom& detail, const std::string& target) {
    // The old digits are cleared before new ones are added, or both would stand there.
    addDigits(ui["huan_num"].show().clear(), kRoundDigits, detail.ringNumber);
    addDigits(ui["wc"].show().clear(), kRoundDigits, detail.ringValue1);
    addDigits(ui["wc_1"].show().clear(), kRoundDigits, detail.ringValue2);
    ui["hew"].show().setText(detail.ringValue3);
    showDailyTarget(ui, target);
    showAward(ui["hexp_1"], ui["hexp"], detail.expAward);
    showAward(ui["hjb_1"], ui["hjb"], detail.moneyAward);
    showAward(ui["hhexp_1"], ui["hhexp"], detail.ringExpAward);
    showAward(ui["hhjb_1"], ui["hhjb"], detail.ringMoneyAward);
}

void hideDailyTask(Widget ui) {
    ui.hideAll({"huan_num", "wc", "wc_1", "mubiao_1", "zhuangtai_1", "hdaoju", "hexp_1", "hexp", "hjb_1", "hjb", "hew",
                "hhexp_1", "hhexp", "hhjb_1", "hhjb"});
}

void updateDailyTaskExtraPanel(Widget ui) {
    const sDailyTaskAward& award = store().dailyTaskAward;
    ui.showAll({"htxt1", "htxt2", "htxt3", "htxt4"}, award.extraAwardRemain != 0);
    ui["htxt3"].setText(award.extraAwardRemain);
    ui["htxt5"].show(award.extraAwardRemain == 0);
    // With no award the widgets below keep what they held. This return does not hide di1 either,
    // so that is left to the caller.
    if (award.extraAwardNumber == 0) return;
    addDigits(ui["hjl_hmun"].show().clear(), kAwardDigits, award.extraAwardNumber);
    showAward(ui["hexp_2"], ui["hexp_3"], award.extraAwardExp);
    showAward(ui["hjb_2"], ui["hjb_3"], award.extraAwardMoney);
    showExtraAwardItems(ui, award.extraAwardItems);
    ui["di1"].show();
}
