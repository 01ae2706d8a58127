#pragma once

class TaskListNotifyMission;

/// What the hero's task list tells the tracker.
class TaskListUpdateListener {
  public:
    virtual void listUpdate(TaskListNotifyMission* mission, int value) = 0;
    /// Start running to this task.
    virtual void setAutoRunMission(TaskListNotifyMission* mission) = 0;

  protected:
    ~TaskListUpdateListener() = default;
};
