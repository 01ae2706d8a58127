/*
 * Writes the bodies of the task requests, each beginning with the task id.
 */
#include "Classes/net/records/tasks/task_requests.h"

#include "Classes/net/records/wire_fields.h"

void TakeMissionRequestTemplate::write(NetDataPackage* package) { writeField(package, missionId); }

void MissionFinishRequest::write(NetDataPackage* package) {
    // The count byte must equal the number of ids written after it, hence the limit of 255
    // rewards.
    writeFields(package, missionId, u64{0}, static_cast<u8>(chosenRewards.size()));
    for (const u64 reward : chosenRewards) writeField(package, reward);
}
