/*
 * Parses a draw into a local record, field by field in message order, and moves it over this one
 * only after the failure check.
 */
#include "Classes/store/activity_records.h"

#include "Classes/net/records/wire_fields.h"

bool sRandomBuffData::read(NetDataPackage* package) {
    sRandomBuffData draw;
    readFields(package, draw.buffType, draw.buffTime, draw.desc1, draw.desc2, draw.costItemCount, draw.showCost,
               draw.costMoney, draw.desc3);
    readList<u16>(package, draw.typeIds);
    readList<u16>(package, draw.timeIds);
    if (package->failed()) return false;
    *this = std::move(draw);
    return true;
}
