/*
 * Reads the escort panel's state and its carts.
 */
#include "Classes/net/records/escort/escort_list_reponse.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"

void YQ_BIAOCHE_INFO::read(NetDataPackage* package) { readFields(package, level, value1, value2, extra); }

void EscortListReponse::read(NetDataPackage* package) {
    readFields(package, escorting, currentLevel, extra1, refreshCost, extra2, timesUsed, timesMax);
    readList<u32>(package, carts);
    // Both counts must be read before this. With 5 used of 3, it keeps 3, so timesMax - timesUsed
    // can't fall below zero.
    timesUsed = std::min(timesUsed, timesMax);
}
