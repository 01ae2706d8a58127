/*
 * Reads the hero's own standing, the ranking rows and the rewards.
 */
#include "Classes/net/records/battlefield/big_world_rank_items.h"

#include "Classes/net/records/wire_fields.h"

void BigWorldRankItems::read(NetDataPackage* package) {
    readFields(package, ownPlace, ownMerit);
    u32 place = 0;
    readList<u16>(package, rows, [&](bigworldrankitems& row) {
        // The place isn't sent: rows arrive in ranking order and are counted, so the third gets 3.
        row.place = ++place;
        readFields(package, row.name, row.number, row.text, row.value);
    });
    readList<u16>(package, rewards, [package](RewardItems& reward) {
        readFields(package, reward.itemId, reward.iconId);
        // One byte on the wire but a u16 in the record; readFields would go by the wider type.
        reward.quality = package->popAnByte();
        reward.count = 1;
    });
}
