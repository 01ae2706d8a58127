/*
 * Reads the detail of a task in hand. The description comes only after both lists of conditions.
 */
#include "Classes/net/records/tasks/task_list_mission_detail_response.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void TaskListMissionDetailResponse::read(NetDataPackage* package) {
    readFields(package, detail.missionId, detail.name, state, detail.target);
    readList<u8>(package, detail.firstConditions);
    readList<u8>(package, detail.secondConditions);
    readField(package, detail.description);
    engine::logDebug("%s", detail.name.c_str());
    engine::logDebug("%s", detail.target.c_str());
    engine::logDebug("Description:%s", detail.description.c_str());
    detail.readRewards(package);
    // These two bytes stand between rewards and rings, so the shared part can't be read in one go.
    readFields(package, extra, canAbandon);
    detail.readRings(package);
}
