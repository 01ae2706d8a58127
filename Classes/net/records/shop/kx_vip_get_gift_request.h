#pragma once

#include "Classes/net/message.h"

class KXVIPGetGiftRequest : public Request {
  public:
    explicit KXVIPGetGiftRequest(u16 code) : Request(code) {}
    void write(NetDataPackage* package) override;

    u32 value = 0;
};
