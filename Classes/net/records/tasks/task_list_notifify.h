#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"

class MissionChangeNotify;
class TaskListUpdateListener;

/// The hero's task list: the tasks that he has or can take, in the order of the tracker, and the ids of the finished
/// ones. It decides when to run to a task by itself. A packet that is cut short leaves it as it was.
class TaskListNotifify : public Response {
  public:
    TaskListNotifify() : Response(0x271B) {}
    void read(NetDataPackage* package) override;
    void readFinishTask(NetDataPackage* package);

    void updateTaskListFromChange(const MissionChangeNotify& notice);
    void sortMissions();
    /// The order of the NPC dialogue, for a list of its own; null entries go last.
    static void sortOtherMission(std::vector<TaskListNotifyMission*>& list);
    /// Has the listener run to the first task of the main line that is taken and fits the hero's level.
    void checkAutoRunMission();

    [[nodiscard]] bool isTaskFinished(int id) const;
    // Null when there is none; the list holds what they return.
    [[nodiscard]] TaskListNotifyMission* getMissionFromId(u32 id) const;

    std::vector<engine::Ref<TaskListNotifyMission>> missions;
    std::vector<int> finishedIds;
    bool listRead = false;  // since the login; until then no run starts by itself
    bool finishedListRead = false;
    bool changed = false;                        // since the start
    TaskListUpdateListener* listener = nullptr;  // not owned: who sets it takes it back

    // Only kept: nothing in the game calls these.
    [[nodiscard]] TaskListNotifyMission* getNextCanTakeMission() const;
    [[nodiscard]] TaskListNotifyMission* getNextFinishMission() const;
    [[nodiscard]] bool isMissionExist(const TaskListNotifyMission* mission) const;
    void clearMissions() { missions.clear(); }
    /// One more order: whether a comes before b.
    [[nodiscard]] static bool isBefore(const TaskListNotifyMission* a, const TaskListNotifyMission* b);
    [[nodiscard]] bool isTypeExist(u8 state) const;
};
