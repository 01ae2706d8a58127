#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// The titles that the hero can choose from.
class TitleListResponse : public Response {
  public:
    struct Title {
        void read(NetDataPackage* package);

        u32 id = 0;
        ServerText name;
        u8 state = 0;  // not 0: marked in the list
    };

    TitleListResponse() : Response(0x6401) {}
    void read(NetDataPackage* package) override;

    u32 headValue = 0;
    ServerText headText;
    std::vector<Title> titles;
};
