#pragma once

#include <vector>

#include "Classes/net/message.h"

struct SimpleItem_UnitId {
    u64 unitId = 0;
    u8 value5 = 0;
    u16 value3 = 0;
    u16 value4 = 0;
    u16 value2 = 0;

    void read(NetDataPackage* package);
};

class ItemListResponse : public Response {
  public:
    ItemListResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<SimpleItem_UnitId> items;
};
