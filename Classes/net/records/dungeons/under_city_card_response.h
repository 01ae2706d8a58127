#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// Only kept: nothing in the game uses it.
class UnderCityCardResponse : public Response {
  public:
    UnderCityCardResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    ServerText text1;
    u8 value2 = 0;
    u8 value3 = 0;
    u16 value4 = 0;
    u32 value5 = 0;
    u16 value6 = 0;
    ServerText text7;
    u32 value8 = 0;
};
