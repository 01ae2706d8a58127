#pragma once

#include "Classes/net/message.h"

/// The cart that a refresh offers.
class EscortRefreashInfo : public Response {
  public:
    EscortRefreashInfo() : Response(0x6A0C) {}
    void read(NetDataPackage* package) override;

    u8 level = 0;
    u32 extra = 0;
    u32 value1 = 0;
    u32 value2 = 0;
    u32 multiplier = 0;  // hundredths
    u32 value3 = 0;
};
