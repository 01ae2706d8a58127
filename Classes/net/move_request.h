#pragma once

#include "Classes/net/message.h"

/// A unit's new place, for the listeners that take messages.
class MoveRequest : public Request {
  public:
    MoveRequest() : Request(1) {}
    void read(NetDataPackage* package) override;

    u32 unitId = 0;
    u16 x = 0;
    u16 y = 0;
};
