#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/player_name.h"

/// The echo of a private message that the player has sent.
class SecreteResponse : public Response {
  public:
    SecreteResponse() : Response(0x8001) {}
    void read(NetDataPackage* package) override;

    u32 rid = 0;  // the partner
    u8 nation = 0;
    PlayerName name;
    PacketText content;  // as it was sent, voice and links included
    u8 pro = 0;
    s32 logicId = 0;
};
