#pragma once

#include "Classes/net/message.h"

/// Only kept: nothing in the game uses it.
class KXVIPGetGiftRequest : public Request {
  public:
    KXVIPGetGiftRequest() : Request(0) {}
    void write(NetDataPackage* package) override;

    u32 value = 0;
};
