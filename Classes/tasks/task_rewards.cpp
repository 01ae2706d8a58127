/*
 * Fills the reward part of a task's layout: item slots, some of them to choose from, and cells for
 * experience and money. show() and showDaily() hand the items to rewardChoice_, and fillSlots()
 * then makes one cell per slot in the same order. Taps and showChoice() rely on that shared order.
 * Each tap changes the choice and redraws all marks, and completeChoice() releases the ids for a
 * hand-in. The free functions keep no state and work on the widgets they are given.
 */
#include "Classes/tasks/task_rewards.h"

#include <cmath>

#include "Classes/items/item_slots.h"
#include "Classes/ui/kit/game.h"

namespace {

constexpr TextId kChooseRewardFirst{5, 93};

/// The numbers in the names of a row's signs ("m"), values ("w") and cells ("c").
struct AwardRow {
    int experience, money, extra, secondMoney;
};
// The two rows share no number and together use 1 to 8, the range that hideTaskAwards() clears.
constexpr AwardRow kAwardsBesideItems{1, 2, 6, 7};
constexpr AwardRow kAwardsAlone{3, 4, 5, 8};

void centreAwardCells(Widget ui, const AwardRow& row, const MissionDetailCom& detail, AwardsOf place) {
    // Both kinds of money share one column, so experience with both of them makes two columns, not
    // three.
    const int count =
        (detail.expAward != 0) + (detail.moneyAward != 0 || detail.moneyAward2 != 0) + (detail.extraAward != 0);
    if (count == 0) return;
    const Widget reference = ui[place == AwardsOf::TaskPanel ? "77" : "renpelkangli"];
    const Widget first = ui.at("c", row.experience);
    const Widget money = ui.at("c", row.money).show(detail.moneyAward != 0);
    // Pitch and gap are measured in the layout itself. Both cells move by the same pitch below, so
    // a later call measures it alike.
    const float pitch = money.position().x - first.position().x;
    const float gap = pitch - first.size().width;
    // The last column has no gap behind it: two columns with a pitch of 100 and a gap of 20 are
    // 180 wide and start 90 left of the middle.
    const float left = reference.position().x + reference.middle().x - (static_cast<float>(count) * pitch - gap) / 2;
    const auto put = [](Widget cell, float x) { cell.moveTo(x, cell.position().y); };
    put(first, left);
    put(money, left + pitch);
    put(ui.at("c", row.secondMoney).show(detail.moneyAward2 != 0), left + pitch);
    // In the dialogue the gap is left out, so this cell directly adjoins a money cell as wide as
    // the first.
    put(ui.at("c", row.extra), left + 2 * pitch - (place == AwardsOf::TaskPanel ? 0 : gap));
}

/// Takes the taps that a disabled box lets through beside the item: else they would hand the task in.
void layGroundUnder(Widget box, Widget cell) {
    if (!box) return;
    const engine::Size size = box.size();
    auto* const ground =
        engine::autoreleased(new UIBaseComponent(static_cast<u16>(size.width), static_cast<u16>(size.height)));
    ground->setEnable(true);
    // Adds up the positions of the holders between box and cell: a box at (5, 5) in a holder at
    // (10, 0) gives (15, 5) in the cell.
    engine::Point corner = box.position();
    for (Widget holder = box.parent(); holder && holder.node() != cell.node(); holder = holder.parent())
        corner = corner + holder.position();
    ground->setPosition(corner);
    // Order -1 keeps it beneath the box, which therefore gets the tap first while enabled.
    cell.add(Widget(ground).setOrder(-1).node());
}

}  // namespace

void TaskRewards::show(Widget ui, const MissionDetailCom& detail, bool open, Widget caption, Widget number) {
    // Has to come first, as the limit read below belongs to the new offer.
    rewardChoice_.offer(detail.missionId, detail.fixedRewards, detail.optionalRewards, detail.chooseCount, open);
    caption.show(rewardChoice_.limit() != 0);
    remainLabel_ = number.show(rewardChoice_.limit() != 0);
    fillSlots(ui["daoju6"], "gezi");
}

void TaskRewards::showDaily(Widget ui, const MissionDetailCom& detail) {
    rewardChoice_.offer(detail.missionId, detail.dailyRewards, {}, detail.chooseCount, /*open=*/false);
    // showChoice() writes to this label, and an earlier show() may have left one here.
    remainLabel_ = {};
    fillSlots(ui["hdaoju"], "hgezi");
}

void TaskRewards::fillSlots(Widget row, const char* slotName) {
    rewardCells_.clear();
    for (const RewardChoice::Slot& slot : rewardChoice_.slots()) {
        // Taken before the cell is added: index 0 belongs to the slot numbered 1.
        const std::size_t index = rewardCells_.size();
        const Widget cell = rewardCells_.emplace_back(row.at(slotName, static_cast<int>(index) + 1));
        showTaskReward(cell, slot.item.uid, slot.item.itemId, slot.item.count, slot.item.quality, slot.item.refine);
        // The callback keeps `this`, so the object must stay where it is for as long as the box
        // can be tapped.
        const Widget box = cell["xuanzeanniu"].show(slot.choosable).onTap([this, index] {
            rewardChoice_.selectItem(index);
            showChoice();
        });
        if (slot.choosable) layGroundUnder(box, cell);
    }
    lineUpSlots(row.disable().show(hasItems()), slotName, rewardCells_.size());
    showChoice();
}

/// At the limit only the chosen ones can be tapped.
void TaskRewards::showChoice() const {
    remainLabel_.setText(rewardChoice_.remaining());
    // Cells and slots are walked in step, which needs exactly one cell per slot.
    for (auto cell = rewardCells_.begin(); const RewardChoice::Slot& slot : rewardChoice_.slots()) {
        (*cell)["duihao"].show(slot.chosen);
        (*cell++)["xuanzeanniu"].check(slot.chosen).enable(slot.chosen || rewardChoice_.remaining() > 0);
    }
}

// A result without ids is still a result: callers must test for the optional, not for an empty
// vector.
std::optional<std::vector<u64>> TaskRewards::completeChoice() const {
    if (rewardChoice_.remaining() == 0) return rewardChoice_.chosenIds();
    warn(kChooseRewardFirst);
    return {};
}

void lineUpSlots(Widget row, const char* name, std::size_t count) {
    constexpr float kLeftByCount[] = {0, 166, 126, 87, 47, 8};
    constexpr float kGap = 14;
    // A count above five is treated as five. With two slots the first stands at 126; if it is 65
    // wide, the next one starts at 205.
    float x = kLeftByCount[std::min(count, RewardChoice::kSlots)];
    for (std::size_t i = 0; i < RewardChoice::kSlots; ++i) {
        const Widget slot = row.at(name, static_cast<int>(i) + 1).show(i < count);
        slot.moveTo(x, slot.position().y);
        x = std::trunc(x + slot.size().width + kGap);
    }
}

void showTaskReward(Widget canvas, u64 uid, u16 iconId, u16 count, u8 quality, u8 refine) {
    ItemShow* const slot = showReward(canvas.clearAll({"duihao", "xuanzeanniu"}), {uid, iconId, count, quality});
    if (!slot) return;
    slot->setRefineLv(refine);
    // The marks may lie deeper in the canvas. Each climb ends at the canvas's direct child,
    // disabling the holders on the way, and that child is raised above the item. A missing mark
    // leaves an empty widget.
    for (const char* const mark : {"duihao", "xuanzeanniu"}) {
        Widget above = canvas[mark];
        while (above && above.parent().node() != canvas.node()) above = above.parent().disable();
        above.setOrder(1);
    }
}

void showAward(Widget sign, Widget label, u32 value) {
    sign.show(value != 0);
    label.show(value != 0).setText(value);
}

void hideTaskAwards(Widget ui) {
    for (int number = 1; number <= 8; ++number) showAward(ui.at("m", number), ui.at("w", number), 0);
}

void showTaskAwards(Widget ui, const MissionDetailCom& detail, bool besideItems, AwardsOf place) {
    const AwardRow& row = besideItems ? kAwardsBesideItems : kAwardsAlone;
    const auto show = [ui](int number, u32 value) { showAward(ui.at("m", number), ui.at("w", number), value); };
    // Clears both rows, so that a change between them leaves no values of the former task.
    hideTaskAwards(ui);
    show(row.experience, detail.expAward);
    show(row.money, detail.moneyAward);
    show(row.extra, detail.extraAward);
    show(row.secondMoney, detail.moneyAward2);
    centreAwardCells(ui, row, detail, place);
}
