/*
 * Holds a reply made of one list, whose rows read themselves. A row takes 2 + 2 + 1 + 2 = 7 bytes,
 * as value3 is a single byte.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"

struct PrivilegeFunctionDetaild {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    u16 value2 = 0;
    u8 value3 = 0;
    u16 value4 = 0;
};

/// Only kept: nothing in the game uses it.
class KXVIPPrivilegeResponse : public Response {
  public:
    KXVIPPrivilegeResponse() : Response(0x5605) {}
    void read(NetDataPackage* package) override;

    std::vector<PrivilegeFunctionDetaild> privileges;
};
