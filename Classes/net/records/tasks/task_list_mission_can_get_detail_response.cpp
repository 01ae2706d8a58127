/*
 * Reads the detail of a task that is still to be taken. Here the description comes before the
 * target and the conditions, and the rings follow the rewards directly.
 */
#include "Classes/net/records/tasks/task_list_mission_can_get_detail_response.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void TaskListMissionCanGetDetailResponse::read(NetDataPackage* package) {
    readFields(package, detail.missionId, detail.name, extra, detail.description, detail.target);
    engine::logDebug("%s", detail.name.c_str());
    engine::logDebug("Description:%s", detail.description.c_str());
    engine::logDebug("%s", detail.target.c_str());
    readList<u8>(package, detail.firstConditions);
    readList<u8>(package, detail.secondConditions);
    detail.readRewards(package);
    detail.readRings(package);
}
