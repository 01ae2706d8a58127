/*
 * Holds a flat reply: three item records, each kept through engine::Ref, and the four numbers that
 * stand before and between them on the wire.
 */
#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"

/// Only kept: nothing in the game uses it.
class KXGemCompInfoResponse : public Response {
  public:
    KXGemCompInfoResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u16 value1 = 0;
    engine::Ref<PropItemDisplay> item1;
    u16 value2 = 0;
    engine::Ref<PropItemDisplay> item2;
    u16 value3 = 0;
    u32 value4 = 0;
    engine::Ref<PropItemDisplay> item3;
};
