#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class NetDataPackage;

struct YQ_BLESSAWARD_ITEM {
    void read(NetDataPackage* package);

    u64 awardId = 0;  // goes back to claim it
    std::string text;
};

struct BlessAwardInfo {
    void read(NetDataPackage* package);

    std::vector<YQ_BLESSAWARD_ITEM> items;
};
