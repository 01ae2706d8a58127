#pragma once

#include <optional>

#include "Classes/tasks/reward_choice.h"
#include "Classes/ui/kit/widget.h"

/// Shows a task's reward items, and lets the player choose among them. It lives no longer than their layout.
class TaskRewards {
  public:
    /// In the slots "gezi1" to "gezi5". Caption and number tell how many are left to choose; they may be empty.
    void show(Widget ui, const MissionDetailCom& detail, bool open, Widget caption = {}, Widget number = {});
    /// Those of a daily task, in "hgezi1" to "hgezi5".
    void showDaily(Widget ui, const MissionDetailCom& detail);
    [[nodiscard]] bool hasItems() const { return !rewardChoice_.slots().empty(); }
    /// What a hand-in names. None, with a warning, while the player has still to choose.
    [[nodiscard]] std::optional<std::vector<u64>> completeChoice() const;

  private:
    void fillSlots(Widget row, const char* slotName);
    void showChoice() const;

    RewardChoice rewardChoice_;
    std::vector<Widget> rewardCells_;  // by slot
    Widget remainLabel_;
};

/// Shows the first `count` of the five slots NAME1 ... side by side in the middle of their row, and hides the others.
void lineUpSlots(Widget row, const char* name, std::size_t count);
/// The item in a canvas, where a tap opens its detail.
void showTaskReward(Widget canvas, u64 uid, u16 iconId, u16 count, u8 quality, u8 refine);

enum class AwardsOf { Dialogue, TaskPanel };
/// Experience, money and the rest: in the upper row of cells when there are items too, else in the lower.
void showTaskAwards(Widget ui, const MissionDetailCom& detail, bool besideItems, AwardsOf place);
void hideTaskAwards(Widget ui);
/// A value with its sign; neither shows when it is 0.
void showAward(Widget sign, Widget label, u32 value);
