/*
 * Holds four values and four lists, declared in the order in which they are read. The texts are
 * plain strings, while the rows of the other lists are structs that read themselves.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

// Has the same field types as VipGiftBagDetailed, 2 + 1 + 4 + 1 = 8 bytes a row, but as a separate
// type the two lists can't be exchanged by mistake.
struct NextPrivilegeDetailed {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    u8 value4 = 0;
};

struct VipGiftBagDetailed {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    u8 value4 = 0;
};

/// Only kept: nothing in the game uses it.
class KXVIPLevelResponse : public Response {
  public:
    struct Entry {
        void read(NetDataPackage* package);

        ServerText text;
        u8 value = 0;
    };

    KXVIPLevelResponse() : Response(0x5601) {}
    void read(NetDataPackage* package) override;

    u8 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    u32 value4 = 0;
    std::vector<ServerText> texts;
    std::vector<Entry> entries;
    std::vector<NextPrivilegeDetailed> nextPrivileges;
    std::vector<VipGiftBagDetailed> giftBags;
};
