#pragma once

#include "Classes/net/message.h"

class KXVIPGetGiftRequest : public Request {
  public:
    KXVIPGetGiftRequest() : Request(0) {}
    void write(NetDataPackage* package) override;

    u32 value = 0;
};
