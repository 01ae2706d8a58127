#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct YQ_BLESSAWARD_ITEM {
    void read(NetDataPackage* package);

    u64 awardId = 0;  // goes back to claim it
    ServerText text;  // who was blessed
};

struct BlessAwardInfo {
    void read(NetDataPackage* package);

    std::vector<YQ_BLESSAWARD_ITEM> items;
};
