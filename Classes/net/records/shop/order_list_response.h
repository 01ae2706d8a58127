#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"

/// Only kept: nothing in the game uses it.
class OrderListResponse : public Response {
  public:
    OrderListResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u32 value1 = 0;
    u32 value2 = 0;
    std::vector<engine::Ref<PropItemDisplay>> items;
};
