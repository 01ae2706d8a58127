#pragma once

#include <array>
#include <optional>

#include "Classes/tasks/task_steps.h"
#include "Classes/ui/kit/widget.h"

class ShowMissionNodeListener;

/// The accordion of the task panel: a tab for each kind of task, and below the open one its list.
class TaskTabs {
  public:
    /// Layout and listener outlive it.
    TaskTabs(Widget ui, ShowMissionNodeListener& listener);

    /// Opens a tab, with the hero's present tasks. It stays scrolled as it was when it is the open one.
    void showTaskList(TaskKind kind);
    [[nodiscard]] std::optional<TaskKind> openKind() const { return currentTab_; }
    /// Marks a line of the open tab.
    void select(u32 taskId) const;

  private:
    struct Tab {
        Widget button;
        Widget list;
    };
    [[nodiscard]] const Tab& openTab() const { return tabs_[*currentTab_ - kMainTask]; }
    void resetPos(std::size_t lines) const;

    const Widget ui_;
    const Widget pattern_;
    ShowMissionNodeListener& listener_;
    std::array<Tab, 3> tabs_;
    std::optional<TaskKind> currentTab_;
    Widget highlight_;  // in the open list
};
