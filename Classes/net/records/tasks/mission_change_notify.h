#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"

struct MissionChangeNotifyData {
    void read(NetDataPackage* package);

    u8 kind = 0;                                 // 0 adds the task, 1 updates it, 2 removes it
    u8 flag = 0;                                 // with a removal only
    engine::Ref<TaskListNotifyMission> mission;  // of a removed one only the id
};

/// What changed in the hero's task list. A notice that is cut short changes nothing.
class MissionChangeNotify : public Response {
  public:
    MissionChangeNotify() : Response(0x271C) {}
    void read(NetDataPackage* package) override;

    std::vector<MissionChangeNotifyData> changes;
};
