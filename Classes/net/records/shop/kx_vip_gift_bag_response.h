/*
 * Holds a reply made of one list, whose rows read themselves: numbers of 2, 1 and 4 bytes, then a
 * text of the server's that may have markup.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct GiftBagDetaild {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    ServerText text;
};

/// Only kept: nothing in the game uses it.
class KXVIPGiftBagResponse : public Response {
  public:
    KXVIPGiftBagResponse() : Response(0x5603) {}
    void read(NetDataPackage* package) override;

    std::vector<GiftBagDetaild> giftBags;
};
