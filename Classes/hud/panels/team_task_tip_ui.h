#pragma once

#include <memory>
#include <string>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/net/records/tasks/task_list_update_listener.h"
#include "Classes/store/team_info.h"
#include "Classes/store/tracker_state.h"
#include "Classes/tasks/show_mission_node.h"

class TaskPage;
class TeamMessages;
class TeamPage;

/// The tracker at the left edge of the HUD: the hero's tasks, or his team. It places itself.
class TeamTaskTipUI : public HudPanel,
                      public TrackerState,
                      public TaskListUpdateListener,
                      public ShowMissionNodeListener {
  public:
    static TeamTaskTipUI* node();  // in the pool; null without its layout
    ~TeamTaskTipUI() override;

    /// Its width, and the height of a member's row.
    [[nodiscard]] engine::Size getTeamTaskSize() const;
    /// Whether a point of the screen, y down, lies on it.
    [[nodiscard]] bool inInCavas(const engine::Point& point) const;
    /// Slides it in or out.
    void setTeamVisible(bool visible);

    // ---- Tasks ----

    /// Shows the task list anew; the arguments don't count.
    void listUpdate(TaskListNotifyMission* task, int value) override;
    /// Does what the task needs next: a run, a panel or the world map. Without a line nobody has tapped it, and a panel
    /// waits until none is in front.
    void clickEvent(TaskListNotifyMission* task, ShowMissionNode* line) override;
    /// Does so by itself, unless the player steers the hero.
    void setAutoRunMission(TaskListNotifyMission* task) override;
    /// The first task of the main line that can be run to; null for none.
    [[nodiscard]] static TaskListNotifyMission* getFirstMission();
    void runFirstMisstion();
    void lookAt(int taskId);

    // The finger that shows new players the first task.
    void showTipAnimation(bool show);
    /// Shows it again, unless the player is busy with something that it doesn't go with.
    void ShowFingerAction();
    /// Shows it again when the hero, at this map point, has walked away from the task's place.
    void CheckIsLeaveMissionPos(const engine::Point& hero);

    // ---- The team ----

    void invite(int roleId);
    /// The page is redrawn within a tenth of a second.
    void updateLeftCavas() { dirty_ = true; }
    void updateTeamUnLock();

    void onTouchInUE(const std::string& name, UIBaseComponent* widget, const UETouchEvent* event) override;
    using HudPanel::onTouchInUE;
    void update(float dt) override;

  private:
    TeamTaskTipUI();
    bool init() override;
    void slide(bool in);
    void showPage(bool team);
    void updateTeamUI();
    void runToTask(TaskListNotifyMission* task, bool tapped);
    static void followMaps(const TaskListNotifyMission& task);

    std::unique_ptr<TaskPage> taskPage_;
    std::unique_ptr<TeamPage> teamPage_;
    std::unique_ptr<TeamMessages> teamMessages_;
    bool dirty_ = false;
};
