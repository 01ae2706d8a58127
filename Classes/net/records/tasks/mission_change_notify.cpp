/*
 * Reads the changes to the task list, each led by its kind, which decides how much follows.
 */
#include "Classes/net/records/tasks/mission_change_notify.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void MissionChangeNotifyData::read(NetDataPackage* package) {
    readField(package, kind);
    if (kind != 2) {
        readField(package, mission);
        return;
    }
    // A removal brings just an id, so a fresh record carries it and mission->missionId can be read
    // for each kind.
    mission = engine::Ref<TaskListNotifyMission>::adopt(new TaskListNotifyMission);
    readFields(package, mission->missionId, flag);
}

void MissionChangeNotify::read(NetDataPackage* package) {
    readList<u16>(package, changes);
    if (!package->failed()) return;
    engine::logWarning("a task change ends in the middle");
    changes.clear();
}
