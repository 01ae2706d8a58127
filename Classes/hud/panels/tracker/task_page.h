#pragma once

#include "Classes/ui/kit/widget.h"
namespace engine {
class Node;
}  // namespace engine
class KXUIScrollNode;
class ShowMissionNode;
class ShowMissionNodeListener;
class TaskListNotifyMission;

/// The tracker's list of tasks, and the finger that shows new players the first one. Layout and listener outlive it.
class TaskPage {
  public:
    TaskPage(Widget ui, ShowMissionNodeListener& listener);

    /// Makes all lines anew from the player store. Once a task has changed, the list stays where it was scrolled to.
    /// Under a finger it waits for the next update, or the tap on a line would be lost.
    void rebuild();
    /// Lines say which level a task needs, so they are also made anew when the hero's changes.
    void update();
    void show(bool shown);
    void scrollTo(int taskId);
    void showFinger(bool shown);  // if there is one

  private:
    ShowMissionNode* addLine(TaskListNotifyMission* task, int index, float& y);
    void addSeparator(int index, float y);
    void addFinger(const TaskListNotifyMission& first);

    const Widget ui_;
    ShowMissionNodeListener& listener_;
    // In the layout.
    KXUIScrollNode* const list_;
    engine::Node* finger_ = nullptr;
    const float maxHeight_;
    bool isStale_ = false;
    int heroLevel_ = 0;  // as the lines know it
};
