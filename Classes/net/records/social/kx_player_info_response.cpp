/*
 * Decodes a player's public record, with the worn items as pairs of position and item.
 */
#include "Classes/net/records/social/kx_player_info_response.h"

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"

void KXPlayerInfoResponse::read(NetDataPackage* package) {
    readFields(package, roleId, name, gender, combatPower);
    readList<u16>(package, equipment, [package](Worn& worn) { readFields(package, worn.position, worn.item); });
    // Two 64-bit values that nothing keeps; they are read so that extraText starts at the right
    // place.
    std::array<u64, 2> unused{};
    readFields(package, level, unused, extraText, showMark, extraFlag);
}
