/*
 * Holds two leading values and a list of orders. An order reads itself and keeps its item through
 * an engine::Ref.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/server_text.h"

/// A purchase order of the market.
struct OrderFormItem {
    void read(NetDataPackage* package);

    u64 id = 0;
    // The item is decoded in place, so the fields below can be read only after it.
    engine::Ref<PropItemDisplay> item;
    u32 extra = 0;
    ServerText text;
    u32 quantity = 0;
    u32 value = 0;
    u32 price = 0;
    u8 extra1 = 0;
    u8 extra2 = 0;
};

class PublishedOrderResponse : public Response {
  public:
    PublishedOrderResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u32 value1 = 0;
    u32 value2 = 0;
    std::vector<OrderFormItem> orders;
};
