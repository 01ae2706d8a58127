/*
 * Decodes the foe list into ROLE_INFO rows. The row's layout is given here, in the lambda, and the
 * list's count is an s32.
 */
#include "Classes/net/records/social/foe_list_response.h"

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"

void FoeListResponse::read(NetDataPackage* package) {
    readList<s32>(package, roles, [package](ROLE_INFO& r) {
        readFields(package, r.roleId, r.level, r.online, r.name, r.infoText, r.foeSeconds);
        // Four bytes on the wire, of which the low 16 bits are kept, so it can't join the fields
        // around it.
        r.shortValue = static_cast<u16>(package->popU32());
        readFields(package, r.place, r.gender, r.age, r.longitude, r.latitude, r.goddess, r.nation);
    });
}
