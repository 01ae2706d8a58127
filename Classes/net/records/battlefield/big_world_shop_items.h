#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct bigworldshopitems {
    void read(NetDataPackage* package);

    u32 id = 0;
    ServerText name;
    u32 iconId = 0;
    u32 extra = 0;
    u32 remaining = 0;
    u32 price = 0;  // merit for one
    u8 quality = 0;
};

struct bigworldmarketitems {
    void read(NetDataPackage* package);

    u32 id = 0;
    ServerText name;
    u32 iconId = 0;
    u32 price = 0;
};

/// The goods of the battlefield's black market.
class BigWorldShopItems : public Response {
  public:
    BigWorldShopItems() : Response(0x5414) {}
    void read(NetDataPackage* package) override;

    u32 merit = 0;
    u32 waitingTime = 0;  // seconds until the sale starts
    u32 sellingTime = 0;  // seconds until the shop closes
    bool open = false;
    std::vector<bigworldshopitems> shopItems;
    std::vector<bigworldmarketitems> marketItems;
};
