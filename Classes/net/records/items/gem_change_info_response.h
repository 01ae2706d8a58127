/*
 * Holds two item records with a value each, a further value and a list of item pairs, all items
 * being kept through engine::Ref.
 */
#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"

/// Only kept: nothing in the game uses it.
class GemChangeInfoResponse : public Response {
  public:
    GemChangeInfoResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    engine::Ref<PropItemDisplay> item1;
    u32 value1 = 0;
    engine::Ref<PropItemDisplay> item2;
    u32 value2 = 0;
    u8 value3 = 0;
    std::vector<std::array<engine::Ref<PropItemDisplay>, 2>> pairs;
};
