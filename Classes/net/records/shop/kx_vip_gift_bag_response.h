#pragma once

#include <string>
#include <vector>

#include "Classes/net/message.h"

struct GiftBagDetaild {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    std::string text;
};

class KXVIPGiftBagResponse : public Response {
  public:
    KXVIPGiftBagResponse() : Response(0x5603) {}
    void read(NetDataPackage* package) override;

    std::vector<GiftBagDetaild> giftBags;
};
