#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"

struct TaskListMission {
    void read(NetDataPackage* package);

    u32 missionId = 0;
    ServerText name;
    u16 value1 = 0;
    u8 value2 = 0;
    u8 value3 = 0;
    u8 value4 = 0;
    u8 value5 = 0;
    std::vector<TaskListMissionCon> firstConditions;
    std::vector<TaskListMissionCon> secondConditions;
    MissionFindNextPos nextPosition;
};

struct TaskListCanGetMissionInfo {
    void read(NetDataPackage* package);

    u32 missionId = 0;
    u8 value1 = 0;
    ServerText name;
    u16 value2 = 0;
    u16 value3 = 0;
};

/// A series of tasks: of those that the hero has, or of those that he can take.
struct TaskListSerieInfo {
    void read(NetDataPackage* package, bool canGet);
    [[nodiscard]] bool checkMissionInThisSerie(u32 missionId) const;

    u16 id = 0;
    ServerText name;
    std::vector<TaskListMission> missions;
    std::vector<TaskListCanGetMissionInfo> canGetMissions;
};

/// Only kept: nothing in the game uses it.
class TaskMenuListResponse : public Response {
  public:
    /// Code 0x2719 has the tasks that can be taken, any other those that the hero has.
    explicit TaskMenuListResponse(u16 code) : Response(code) {}
    void read(NetDataPackage* package) override;
    /// Null when there is none.
    [[nodiscard]] const TaskListSerieInfo* allMissionBySerieId(u16 id) const;
    [[nodiscard]] bool checkMissionInResponse(u32 missionId) const;

    std::vector<TaskListSerieInfo> series;
};
