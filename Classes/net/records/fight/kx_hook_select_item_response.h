#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/simple_item.h"

/// The potions that the player can choose for the self-defence.
class KXHookSelectItemResponse : public Response {
  public:
    KXHookSelectItemResponse() : Response(0x5913) {}
    void read(NetDataPackage* package) override;

    std::vector<SimpleItem> items;
};
