#pragma once

#include "Classes/net/message.h"

/// Asks for the goods of an NPC.
class NpcPackRequest : public Request {
  public:
    NpcPackRequest() : Request(0x2600) {}
    void write(NetDataPackage* package) override;

    u64 unitId = 0;
};
