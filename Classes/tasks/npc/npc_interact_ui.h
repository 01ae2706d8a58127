#pragma once

#include "Classes/tasks/show_mission_node.h"
#include "Classes/tasks/task_finger.h"
#include "Classes/tasks/task_rewards.h"
#include "Classes/ui/kit/panel.h"

class Npc;
struct TaskDetail;

/// What is seen of a talk with an NPC: his picture, his words, and either the list of his tasks or one of them.
class NpcInteractUI : public PanelPart, public ShowMissionNodeListener {
  public:
    /// In the pool; null without its layout. The controller, its parent, hears of all taps, and lends its `talk` with
    /// the server.
    static NpcInteractUI* getNpcMenuUI(const Npc& npc, UIEditTouchListener& controller, Requests& talk);
    ~NpcInteractUI() override;

    /// His line and his tasks. They are shown unless a task is.
    void setTalk(std::string line, std::vector<u32> taskIds);
    /// Shows what is known of it, and asks for its detail.
    void showTask(TaskListNotifyMission* task);
    /// Passed over unless it is that of the shown task.
    void showTaskDetail(const TaskDetail& detail);
    /// After the hero's tasks have changed.
    void refresh();
    /// What an escort brings. The multiplier counts in hundredths.
    void updateUI(u32 multiplier, u32 money, u32 experience);
    [[nodiscard]] const TaskFinger& finger() const { return fingerEffect_; }

    void clickEvent(TaskListNotifyMission* task, ShowMissionNode*) override { showTask(task); }
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using PanelPart::onTouchInUE;
    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] engine::Node* getNpcMenuItem(const std::string& name) const;  // of the list; null for none

  private:
    NpcInteractUI(const Npc& npc, UIEditTouchListener& controller, Requests& talk);
    bool init() override;
    void showNpc(const Npc& npc);
    void clearView();
    void say(const Text& words) const;
    void offer(const char* button);
    void showTaskList();
    void listTasks(const std::vector<TaskListNotifyMission*>& tasks);
    void showSimple();
    void showEscort();

    void take();
    void abandon();
    void handIn();

    const u32 npcId_;  // his template
    UIEditTouchListener& forwardListener_;
    Requests& talk_;
    std::string dialogueText_;
    std::vector<u32> missionList_;
    Widget functionList_;
    engine::Ref<TaskListNotifyMission> currentTask_;  // null while the list is shown
    bool hasDetail_ = false;                          // of that task
    TaskRewards rewards_;
    TaskFinger fingerEffect_;
};
