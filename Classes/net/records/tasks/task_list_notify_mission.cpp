/*
 * Reads one task with its conditions, its destination and the maps it tracks, and can take over
 * changed values from another record.
 */
#include "Classes/net/records/tasks/task_list_notify_mission.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void TaskListMissionCon::read(NetDataPackage* package) {
    readFields(package, text, flag);
    engine::logDebug("Condition: %s", text.c_str());
}

void track_MapId::read(NetDataPackage* package) { readField(package, mapId); }

void TaskListNotifyMission::read(NetDataPackage* package) {
    readFields(package, missionId, state, missionType, order, progress, name);
    readList<u8>(package, firstConditions);
    readList<u8>(package, secondConditions);
    readField(package, arrivalMode);
    // How many bytes this takes depends on its flags, so the fields behind it have no fixed place.
    pathTarget.read(package, /*conditional=*/true);
    readFields(package, functionId, weight, level, extra, acceptNpc, handInNpc, finishCost, text, worldMapTarget,
               tracksMaps);
    // The list is read whatever tracksMaps says.
    readList<u16>(package, trackedMaps);
}

// Fields are copied by hand: weight, level and the others not named here keep their old values,
// and a new field needs a line of its own to be carried over. The argument must not be null.
void TaskListNotifyMission::copy(const TaskListNotifyMission* other) {
    missionId = other->missionId;
    state = other->state;
    missionType = other->missionType;
    order = other->order;
    progress = other->progress;
    name = other->name;
    firstConditions = other->firstConditions;
    secondConditions = other->secondConditions;
    pathTarget = other->pathTarget;
    functionId = other->functionId;
}
