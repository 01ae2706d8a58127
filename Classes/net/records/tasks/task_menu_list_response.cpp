/*
 * Reads the task menu, where tasks are grouped in series, and looks tasks and series up in it. One
 * class serves two kinds of reply: type 0x2719 brings short entries for tasks that can be taken,
 * another type brings entries with conditions and a position. The top read() settles the kind and
 * passes it down to each series, which fills one of its two lists.
 */
#include "Classes/net/records/tasks/task_menu_list_response.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void TaskListMission::read(NetDataPackage* package) {
    readFields(package, missionId, name, value1, value2, value3, value4, value5);
    engine::logDebug("Mission id: %d", static_cast<int>(missionId));
    engine::logDebug("%s", name.c_str());
    readList<u8>(package, firstConditions);
    readList<u8>(package, secondConditions);
    // The plain form, which reads each field whatever the flags say.
    nextPosition.read(package, /*conditional=*/false);
}

void TaskListCanGetMissionInfo::read(NetDataPackage* package) {
    readFields(package, missionId, value1, name, value2, value3);
    engine::logDebug("CanGetMission id: %d", static_cast<int>(missionId));
    engine::logDebug("CanGetMission Name: %s", name.c_str());
}

void TaskListSerieInfo::read(NetDataPackage* package, bool canGet) {
    readFields(package, id, name);
    // The two kinds of entry differ in layout, so the wrong branch would misread the rest of the
    // package.
    if (canGet) {
        readList<u16>(package, canGetMissions);
    } else {
        readList<u16>(package, missions);
    }
}

// Looks in both lists, so the caller needn't know which kind of reply filled the series.
bool TaskListSerieInfo::checkMissionInThisSerie(u32 missionId) const {
    const auto isIt = [missionId](const auto& mission) { return mission.missionId == missionId; };
    return std::any_of(missions.begin(), missions.end(), isIt) ||
           std::any_of(canGetMissions.begin(), canGetMissions.end(), isIt);
}

void TaskMenuListResponse::read(NetDataPackage* package) {
    // The kind comes from this object's type and not from the package, so the type must be right
    // before the call.
    const bool canGet = getType() == 0x2719;
    readList<u8>(package, series, [&](TaskListSerieInfo& serie) { serie.read(package, canGet); });
}

// Null if no series has this id. The pointer leads into series, so it must not be kept when that
// list is read again.
const TaskListSerieInfo* TaskMenuListResponse::allMissionBySerieId(u16 id) const {
    const auto found =
        std::find_if(series.begin(), series.end(), [id](const TaskListSerieInfo& serie) { return serie.id == id; });
    return found == series.end() ? nullptr : &*found;
}

bool TaskMenuListResponse::checkMissionInResponse(u32 missionId) const {
    return std::any_of(series.begin(), series.end(), [missionId](const TaskListSerieInfo& serie) {
        return serie.checkMissionInThisSerie(missionId);
    });
}
