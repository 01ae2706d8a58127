#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"
#include "Classes/store/pack.h"

/// The contents of the bag or the fashion bag.
class PacksackResponse : public Response {
  public:
    /// Without `packMode` the reply is a text only.
    explicit PacksackResponse(bool packMode) : Response(0x2501), packMode_(packMode) {}
    void read(NetDataPackage* package, char packKind);
    using Response::read;
    void openMoreCells(int count);

    u16 maxCells = 0;        // locked ones included
    u16 openCells = 0;       // grows when the player unlocks more
    engine::Ref<Pack> pack;  // null when no cell is open
    ServerText message;

  private:
    bool packMode_;
};
