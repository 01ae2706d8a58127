/*
 * Holds a reply that is a single list of small item entries, each a 64-bit unit id followed by
 * four numbers.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"

struct SimpleItem_UnitId {
    void read(NetDataPackage* package);

    u64 unitId = 0;
    u8 value1 = 0;
    u16 value2 = 0;
    u16 value3 = 0;
    u16 value4 = 0;
};

/// Only kept: nothing in the game uses it.
class ItemListResponse : public Response {
  public:
    ItemListResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<SimpleItem_UnitId> items;
};
