/*
 * Derives the buttons from a task and its detail, with one return for each case: locked, not yet
 * taken, and taken.
 */
#include "Classes/tasks/panel/task_buttons.h"

#include "Classes/tasks/task_steps.h"

TaskButtons TaskButtons::of(const TaskListNotifyMission& task, const TaskDetail& detail, bool locked) {
    const bool daily = task.missionType == kDailyTask;
    if (locked) return {.finishForMoney = daily};
    if (!detail.taken)
        return {.accept = !isDownloadTask(task), .download = isDownloadTask(task), .finishForMoney = daily};
    // Once the task is ready its place no longer counts here, but a function does.
    const bool leadsSomewhere = task.functionId != 0 || (!detail.isReady() && task.pathTarget.hasTarget);
    return {.abandon = detail.offersAbandon(),
            .findPath = leadsSomewhere && !isDownloadTask(task),
            .submit = detail.isReady(),
            .finishForMoney = daily && !detail.isReady()};
}
