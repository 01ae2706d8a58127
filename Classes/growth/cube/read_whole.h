#pragma once

#include <utility>

#include "kxtek/net/net_data_package.h"

/// Reads a record in place of the old one. False, with the old one left as it is, when the packet is cut short.
template <class Record>
[[nodiscard]] bool readWhole(NetDataPackage* package, Record& record,
                             void (Record::*read)(NetDataPackage*) = &Record::read) {
    Record told;
    (told.*read)(package);
    if (!package->failed()) record = std::move(told);
    return !package->failed();
}
