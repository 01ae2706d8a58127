/*
 * Keeps the hero's tasks current and picks the one to run to without a tap. read() replaces the
 * whole list; updateTaskListFromChange() applies single changes, sorts and, if needed, calls
 * checkAutoRunMission(), which hands its choice to the listener. The id in TrackerState narrows
 * that choice to one task, while 0 leaves it open. It goes back to 0 when its task is removed or
 * the list that holds it is replaced.
 */
#include "Classes/net/records/tasks/task_list_notifify.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "Classes/net/records/tasks/mission_change_notify.h"
#include "Classes/net/records/tasks/task_list_update_listener.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/running.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "engine/base/log.h"

namespace {

using MissionRef = engine::Ref<TaskListNotifyMission>;

// The task with this id is passed over when a run is to start by itself.
constexpr u32 kNeverAutoRun = 1001;
// The values match the kind byte of a change, so their order must stay: 0, 1, 2.
enum TaskChange : u8 { kAdded, kChanged, kRemoved };

/// Whether q, which stands behind p, changes places with it. This is no order that a standard sort could use: branch
/// tasks in different states compare by nothing else.
bool belongsBefore(const TaskListNotifyMission& q, const TaskListNotifyMission& p) {
    if (q.missionType != p.missionType) return q.missionType < p.missionType;
    // A branch task that can be taken moves ahead of one in another state. With states 1 and 2
    // neither moves ahead, and progress isn't looked at.
    if (q.missionType == 2 && q.state != p.state) return q.state == 0;
    if (q.progress != p.progress) return q.progress < p.progress;
    // Weight is the one key where the larger value goes first.
    if (q.weight != p.weight) return q.weight > p.weight;
    return q.order < p.order;
}

template <class Condition>
TaskListNotifyMission* findFirst(const std::vector<MissionRef>& missions, Condition condition) {
    const auto found =
        std::find_if(missions.begin(), missions.end(), [&](const MissionRef& mission) { return condition(*mission); });
    return found == missions.end() ? nullptr : found->get();
}

// Resets the remembered id only if it is this task, so that losing another one leaves it alone.
void forgetAutoRun(u32 missionId) {
    if (static_cast<u32>(TrackerState::s_iAutoMissionID) == missionId) TrackerState::s_iAutoMissionID = 0;
}

}  // namespace

void TaskListNotifify::read(NetDataPackage* package) {
    // Filled apart from the member, so that a failure halfway has touched nothing yet.
    std::vector<MissionRef> received;
    readList<u16>(package, received);
    if (package->failed()) {
        engine::logWarning("the task list ends in the middle");
        return;
    }
    engine::logDebug("TaskListNotifify size %d", static_cast<int>(received.size()));
    // Goes through the old list and so must come before the move. A remembered id is dropped even
    // if the new list has the same task again.
    for (const MissionRef& mission : missions) forgetAutoRun(mission->missionId);
    missions = std::move(received);
    // With the first list listRead is still false and this does nothing; from the second on it can
    // start a run.
    checkAutoRunMission();
    listRead = true;
}

void TaskListNotifify::readFinishTask(NetDataPackage* package) {
    std::vector<int> received;
    readList<u32>(package, received);
    if (package->failed()) {
        engine::logWarning("the list of finished tasks ends in the middle");
        return;
    }
    finishedIds = std::move(received);
    finishedListRead = true;
}

void TaskListNotifify::updateTaskListFromChange(const MissionChangeNotify& notice) {
    changed = true;
    bool recheck = true;
    for (const MissionChangeNotifyData& change : notice.changes) {
        const TaskListNotifyMission& news = *change.mission;
        const MissionRef listed = getMissionFromId(news.missionId);
        if (!listed) {
            if (change.kind != kAdded) continue;
            missions.push_back(change.mission);
            recheck = true;
        } else if (change.kind == kAdded || change.kind == kChanged) {  // the list may have told of a new one before
            // Compared before copy() overwrites the old values. An update that brings the same
            // progress and state, say 3 and 1 again, turns the check off unless a later entry adds
            // or removes a task.
            if (listed->progress == news.progress && listed->state == news.state) recheck = false;
            // The listed object is updated in place, so panels that share it see the new values.
            listed->copy(&news);
        } else if (change.kind == kRemoved) {
            forgetAutoRun(news.missionId);
            missions.erase(std::find(missions.begin(), missions.end(), listed));
            recheck = true;
        }
    }
    // Sorting comes first because the check takes the first task that fits.
    sortMissions();
    if (recheck) checkAutoRunMission();
}

// Place by place, each later task that belongs before the one at i is swapped in. Both loops have
// fixed bounds, so this ends even though belongsBefore() is no consistent order.
void TaskListNotifify::sortMissions() {
    for (std::size_t i = 0; i < missions.size(); ++i)
        for (std::size_t j = i + 1; j < missions.size(); ++j)
            if (belongsBefore(*missions[j], *missions[i])) std::swap(missions[i], missions[j]);
}

void TaskListNotifify::sortOtherMission(std::vector<TaskListNotifyMission*>& list) {
    // All keys ascend, so state 0 leads and, unlike in sortMissions(), the lighter task goes
    // first.
    const auto key = [](const TaskListNotifyMission* m) {
        return std::make_tuple(m->state, m->progress, m->missionType, m->weight, m->order);
    };
    std::sort(list.begin(), list.end(), [&](const TaskListNotifyMission* a, const TaskListNotifyMission* b) {
        return a && b ? key(a) < key(b) : a && !b;
    });
}

bool TaskListNotifify::isBefore(const TaskListNotifyMission* a, const TaskListNotifyMission* b) {
    if (!a || !b) return false;
    if (a->missionType != b->missionType) return a->missionType < b->missionType;
    const bool branch = a->missionType == 2;
    // Outside the branch line the higher state goes first: a taken task (1) before one that can be
    // taken (0).
    if (a->state != b->state) return branch ? b->progress == 0 || a->state < b->state : a->state > b->state;
    // Two branch tasks in the same state count as equal.
    if (branch) return false;
    return std::tie(a->progress, a->weight, a->order) < std::tie(b->progress, b->weight, b->order);
}

void TaskListNotifify::checkAutoRunMission() {
    const UserData& player = store();
    if (!listRead || !TrackerState::s_iAutoMissionOpen) return;
    // With 0 each task may be chosen; with 12 only task 12 can pass, and if it doesn't fit, no run
    // starts.
    const auto wanted = static_cast<u32>(TrackerState::s_iAutoMissionID);
    TaskListNotifyMission* next = findFirst(missions, [&](const TaskListNotifyMission& mission) {
        if (mission.missionId == kNeverAutoRun) return false;
        engine::logDebug("setAutoRunMission zz %d %d %d %d %s", static_cast<int>(wanted),
                         static_cast<int>(mission.missionId), mission.state, mission.extra, mission.name.c_str());
        // A task with a panel of its own has no way to run and is left out. The level may be
        // equal: a hero of level 20 runs to a task of level 20 but not of 21.
        return (wanted == 0 || wanted == mission.missionId) && mission.functionId == 0 && mission.state == 1 &&
               mission.level <= player.level && mission.missionType == 1;
    });
    if (!next || !listener) return;
    engine::logDebug("setAutoRunMission run");
    listener->setAutoRunMission(next);
}

bool TaskListNotifify::isTaskFinished(int id) const {
    return std::find(finishedIds.begin(), finishedIds.end(), id) != finishedIds.end();
}

// Goes by the state of the tasks, not by their missionType.
bool TaskListNotifify::isTypeExist(u8 state) const {
    return findFirst(missions, [state](const TaskListNotifyMission& mission) { return mission.state == state; });
}

TaskListNotifyMission* TaskListNotifify::getMissionFromId(u32 id) const {
    return findFirst(missions, [id](const TaskListNotifyMission& mission) { return mission.missionId == id; });
}

// The first in list order; types 4 and 5 are passed over.
TaskListNotifyMission* TaskListNotifify::getNextCanTakeMission() const {
    return findFirst(missions, [](const TaskListNotifyMission& mission) {
        return mission.missionType != 4 && mission.missionType != 5 && mission.state == 0;
    });
}

// Progress 0 means ready only for a taken task, so the state is checked with it.
TaskListNotifyMission* TaskListNotifify::getNextFinishMission() const {
    return findFirst(missions,
                     [](const TaskListNotifyMission& mission) { return mission.state == 1 && mission.progress == 0; });
}

// Compares addresses and doesn't look into the argument, so null simply gives false.
bool TaskListNotifify::isMissionExist(const TaskListNotifyMission* mission) const {
    return findFirst(missions, [mission](const TaskListNotifyMission& listed) { return &listed == mission; });
}
