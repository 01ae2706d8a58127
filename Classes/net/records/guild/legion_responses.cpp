/*
 * Reads the guild's replies, the lists by way of the records' own read methods. In the two replies
 * on the player's own guild, the position read earlier decides whether a reward count follows, so
 * the order of the steps can't be changed.
 */
#include "Classes/net/records/guild/legion_responses.h"

void LegionListPage::read(NetDataPackage* package) {
    readFields(package, pageCount, page);
    readList<u8>(package, guilds);
}

void LegionMembersPage::read(NetDataPackage* package) {
    readFields(package, pageCount, page, memberTotal, onlineCount, rights);
    readList<u16>(package, members);
}

void LegionApplicants::read(NetDataPackage* package) {
    // These rows are the short record. ME::read would take five more fields from each and run into
    // the next applicant.
    readList<u16>(package, applicants, [package](ME& applicant) { applicant.readApplicant(package); });
}

void LegionSkillLists::read(NetDataPackage* package) {
    readField(package, figures);
    readList<u16>(package, research);
    readList<u16>(package, study);
}

void LegionManorList::read(NetDataPackage* package) {
    readField(package, figures);
    readList<u16>(package, buildings);
}

void GetLegionsResponse::read(NetDataPackage* package) {
    readField(package, legionId);
    // Without a guild the reading stops here, and the other fields keep what they held before the
    // call.
    if (legionId == 0) return;
    readFields(package, legionName, position);
    // Two bytes leave the package but only the lower one is kept: 0x0103 gives 3. Popping a single
    // byte would shift the reward count.
    rights = static_cast<u8>(package->popU16());
    if (position == kLeader) readField(package, rewardPublishCount);
}

void LGetLegionUpdateResponse::read(NetDataPackage* package) {
    readFields(package, legionId, legionName, position);
    rights = static_cast<u8>(package->popU16());
    readField(package, kind);
    // Here `kind` comes before the leader's count, and an id of 0 doesn't end the reading early as
    // it does in GetLegionsResponse.
    if (position == kLeader) readField(package, rewardPublishCount);
}

void LDeclarResponse::read(NetDataPackage* package) {
    readField(package, text);
    editable = package->popAnByte() != 0;
}
