/*
 * Reads three numbers, then the rewards as pairs of kind and value, then a closing byte, in that
 * order.
 */
#include "Classes/net/records/dungeons/under_city_reward_response.h"

#include "Classes/net/records/wire_fields.h"

void UnderCityRewardResponse::Reward::read(NetDataPackage* package) { readFields(package, kind, value); }

void UnderCityRewardResponse::read(NetDataPackage* package) {
    readField(package, values);
    readList<u8>(package, rewards);
    readField(package, last);
}
