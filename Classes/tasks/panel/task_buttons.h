#pragma once

class TaskListNotifyMission;
struct TaskDetail;

/// What the task panel lets the player do with a task.
struct TaskButtons {
    /// `locked`: his level is too low for it.
    [[nodiscard]] static TaskButtons of(const TaskListNotifyMission& task, const TaskDetail& detail, bool locked);
    bool operator==(const TaskButtons&) const = default;

    bool accept = false;
    bool download = false;
    bool abandon = false;
    bool findPath = false;
    bool submit = false;
    bool finishForMoney = false;
};
