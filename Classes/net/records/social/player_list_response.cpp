/*
 * Reads a list of players into owned records and then copies id, name and online flag into a
 * second list.
 */
#include "Classes/net/records/social/player_list_response.h"

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"

void PlayerListResponse::read(NetDataPackage* package) {
    readField(package, listKind);
    readList<s16>(package, roles, [package](std::unique_ptr<ROLE_INFO>& role) {
        role = std::make_unique<ROLE_INFO>();
        ROLE_INFO& r = *role;
        readFields(package, r.roleId, r.name, r.online, r.level);
        // The packet carries 32 bits here but only the low 16 are kept: 65537 becomes 1.
        r.shortValue = static_cast<u16>(package->popU32());
        readFields(package, r.place, r.gender, r.infoText, r.offlineSeconds, r.age, r.longitude, r.latitude, r.goddess,
                   r.nation);
    });
    // Filled while roles still holds its entries, since they may be moved out afterwards.
    simpleRoles.clear();
    for (const auto& role : roles) simpleRoles.push_back({role->roleId, role->name, role->online});
}
