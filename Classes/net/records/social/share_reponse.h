#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// Only kept: nothing in the game uses it.
class ShareReponse : public Response {
  public:
    ShareReponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u8 value1 = 0;
    u32 value2 = 0;
    u32 value3 = 0;
    ServerText shareKind;
};
