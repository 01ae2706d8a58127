#include "Classes/tasks/panel/daily_task_page.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_rewards.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "kxtek/layout/label.h"

namespace {

struct DigitStrip {
    const char* file;
    int width, height;  // of a digit
};
constexpr DigitStrip kRoundDigits{"res://pelkui/res/picture/mijing/dengji.png", 15, 21};
constexpr DigitStrip kAwardDigits{"num/h_num.png", 29, 42};

void showDigits(Widget canvas, const DigitStrip& strip, int tag, int number) {
    engine::Node* const holder = canvas.show().node();
    if (!holder) return;
    auto* const digits = engine::DigitLabel::create(std::to_string(number), strip.file, strip.width, strip.height, '0');
    digits->setAnchorPoint({0.5f, 0.5f});
    digits->setScaleY(-1);
    digits->setPosition(canvas.middle());
    holder->removeChildByTag(tag);
    holder->addChild(digits, 1, tag);
}

/// The state stands behind the last word of the target.
void showDailyTarget(Widget ui, const std::string& target) {
    const Widget label = ui["mubiao_1"].show().setText(target);
    const Widget words = label.as<KXUILabel>() ? label.as<KXUILabel>()->getLabel() : nullptr;
    const Widget state = ui["zhuangtai_1"];
    if (words) state.moveTo(label.position().x + label.middle().x + words.middle().x, state.position().y);
}

void showExtraAwardItems(Widget ui, const std::vector<sDaliyTaskAwardItem>& items) {
    const std::size_t count = std::min(items.size(), RewardChoice::kSlots);
    const Widget row = ui["hdaoju_2"].disable().show(count != 0);
    for (std::size_t i = 0; i < RewardChoice::kSlots; ++i) {
        const Widget cell = ui[kxStringFormat("hgezi{0%d}_2", i + 1)].show(i < count);
        if (i >= count) continue;
        const float step = row.size().width / static_cast<float>(count);
        cell.moveTo((static_cast<float>(i) + 0.5f) * step - cell.middle().x, cell.position().y);
        showTaskReward(cell, items[i].uid, items[i].itemId, items[i].count, items[i].quality, items[i].refine);
    }
}

}  // namespace

void showDailyTask(Widget ui, const MissionDetailCom& detail, const std::string& target) {
    showDigits(ui["huan_num"], kRoundDigits, 1000, detail.ringNumber);
    showDigits(ui["wc"], kRoundDigits, 1001, detail.ringValue1);
    showDigits(ui["wc_1"], kRoundDigits, 1002, detail.ringValue2);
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
    if (award.extraAwardNumber == 0) return;
    showDigits(ui["hjl_hmun"], kAwardDigits, 1003, award.extraAwardNumber);
    showAward(ui["hexp_2"], ui["hexp_3"], award.extraAwardExp);
    showAward(ui["hjb_2"], ui["hjb_3"], award.extraAwardMoney);
    showExtraAwardItems(ui, award.extraAwardItems);
    ui["di1"].show();
}
