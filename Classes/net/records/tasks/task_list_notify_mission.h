#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/net/records/tasks/mission_find_next_pos.h"
#include "engine/base/object.h"

struct TaskListMissionCon {
    void read(NetDataPackage* package);

    ServerText text;
    u8 flag = 0;
};

struct track_MapId {
    void read(NetDataPackage* package);

    u32 mapId = 0;
};

/// One task of the hero's list. Panels and the tracker share it with the list.
class TaskListNotifyMission : public engine::Object {
  public:
    virtual void read(NetDataPackage* package);
    /// Takes over what a change of the task brings: everything up to the function id but the arrival mode.
    void copy(const TaskListNotifyMission* other);
    using engine::Object::copy;

    u32 missionId = 0;
    u8 state = 0;        // 0 can be taken, 1 taken
    u8 missionType = 0;  // 1 main, 2 branch, 3 daily, 6 escort
    u8 order = 0;
    u8 progress = 0;  // of a taken task; 0: ready to hand in
    ServerText name;
    std::vector<TaskListMissionCon> firstConditions;
    std::vector<TaskListMissionCon> secondConditions;
    u8 arrivalMode = 0;  // 2: nobody to talk to on arrival
    MissionFindNextPos pathTarget;
    u32 functionId = 0;  // the panel that the task opens instead of a way to run; 0: none
    u32 weight = 0;
    u16 level = 0;  // lowest hero level
    u8 extra = 0;
    u32 acceptNpc = 0;
    u32 handInNpc = 0;
    u32 finishCost = 0;  // money for finishing it at once
    ServerText text;
    u32 worldMapTarget = 0;
    u16 tracksMaps = 0;  // 1: it tracks the maps below
    std::vector<track_MapId> trackedMaps;
};
