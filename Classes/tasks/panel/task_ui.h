#pragma once

#include <optional>

#include "Classes/store/lasting.h"
#include "Classes/tasks/panel/task_buttons.h"
#include "Classes/tasks/panel/task_download.h"
#include "Classes/tasks/panel/task_tabs.h"
#include "Classes/tasks/show_mission_node.h"
#include "Classes/tasks/task_finger.h"
#include "Classes/tasks/task_rewards.h"
#include "Classes/ui/kit/panel.h"

/// The full panel still shows its finger.
inline PerPlayer<bool> g_isTaskUIFirstClick = true;

/// The hero's tasks, with all that can be done about them away from their NPCs. It has two faces: the full panel with
/// its three tabs, and a pop-up for one task.
class TaskUI : public Panel, public OneOfAKind<TaskUI>, public ShowMissionNodeListener {
  public:
    /// The pop-up for a task, unless that is a daily one or a running download; the full panel for those, and for
    /// null. In the pool, or the one that is open.
    static TaskUI* node(const TaskListNotifyMission* task);

    [[nodiscard]] const TaskFinger& finger() const { return fingerEffect_; }
    void clickEvent(TaskListNotifyMission* task, ShowMissionNode*) override;
    void onEnter() override;
    void onExit() override;

  private:
    explicit TaskUI(u32 taskId) : taskId_(taskId) {}
    bool init() override;
    bool initFastTask(const TaskListNotifyMission& task);
    bool initFullPanel(const TaskListNotifyMission* task);
    void hearTapsAndReplies();
    [[nodiscard]] bool quickMode() const { return !tabs_; }
    [[nodiscard]] bool isOnDailyTab() const { return tabs_ && tabs_->openKind() == kDailyTask; }

    void openTab(TaskKind kind);
    void showTaskList(TaskKind kind);
    void select(const TaskListNotifyMission* task);
    void showPage() const;
    void onTasksChanged();
    void renewPopUp();

    void onDetail(NetDataPackage* reply);
    void showFastTask(const TaskDetail& detail);
    void showTaskInfo(const TaskListNotifyMission& task, const TaskDetail& detail);
    void showStatus(const TaskListNotifyMission& task, const TaskDetail& detail) const;
    void showButtons(const TaskButtons& buttons);

    /// The task that a tap on a button is about; null when it has gone. The finger has done its work.
    engine::Ref<TaskListNotifyMission> actOnTask();
    void accept(bool download);
    void abandon();
    void findPath();
    void submit();
    void walkTo(TaskListNotifyMission& task);

    void askToFinishForMoney();
    void finishForMoney(u32 taskId, u32 cost);
    void onExtraAward();
    void onExtraAwardClaimed(NetDataPackage* reply);
    void onDailyView();

    u32 taskId_;              // the selected one; 0: none
    bool hasDetail_ = false;  // of that task
    using Stage = std::pair<u8, u8>;
    Stage shownStage_;  // state and progress of the pop-up's task
    std::optional<TaskTabs> tabs_;
    TaskRewards rewards_;
    TaskFinger fingerEffect_;
    TaskDownload download_;
    Timer rebuild_;
};
