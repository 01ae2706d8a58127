#pragma once

#include <string>

#include "Classes/net/message.h"

class ShareReponse : public Response {
  public:
    ShareReponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u8 value1 = 0;
    u32 value2 = 0;
    u32 value3 = 0;
    std::string shareKind;
};
