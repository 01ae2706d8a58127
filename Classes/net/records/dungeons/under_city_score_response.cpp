/*
 * Reads four leading fields and two lists, then trims the lists to the rows that are kept.
 */
#include "Classes/net/records/dungeons/under_city_score_response.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"

void UnderCityScoreResponse::Reward::read(NetDataPackage* package) { readFields(package, kind, value); }

void UnderCityScoreResponse::Item::read(NetDataPackage* package) { readFields(package, extra, itemId, count, quality); }

void UnderCityScoreResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, text);
    readList<u16>(package, rewards);
    readList<u16>(package, items);
    // The surplus is cut only after both lists are read, since the items follow the rewards in the
    // package. Five rewards become two, while a single one stays one: the min keeps resize from
    // adding blank rows.
    rewards.resize(std::min<std::size_t>(rewards.size(), 2));
    items.resize(std::min<std::size_t>(items.size(), 6));
}
