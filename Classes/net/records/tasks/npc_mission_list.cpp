/*
 * Reads a 16-bit count and then that many tasks, each through Mission::read().
 */
#include "Classes/net/records/tasks/npc_mission_list.h"

#include "Classes/net/records/wire_fields.h"

void NpcMissionList::Mission::read(NetDataPackage* package) {
    readFields(package, missionId, value1, text, value2, value3);
}

void NpcMissionList::read(NetDataPackage* package) { readList<u16>(package, missions); }
