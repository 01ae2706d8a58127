/*
 * Reads a guild member in two stages: the part shared with applicants, then the five fields that
 * only a full record carries.
 */
#include "Classes/net/records/guild/legion_member.h"

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"

void ME::readApplicant(NetDataPackage* package) {
    readFields(package, id, name, position, level, column4Value, column5Value, online, offlineHours);
}

void ME::read(NetDataPackage* package) {
    // The shared part must come first, and a field added to it changes the applicants' format as
    // well.
    readApplicant(package);
    readFields(package, vitality, flagByte, goddessMark, kickProtected, kickProtectValue);
}
