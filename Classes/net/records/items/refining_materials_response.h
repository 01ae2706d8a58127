/*
 * Holds a reply with a list of material rows, each of which reads itself. The field types set how
 * many bytes are taken, so a changed width shifts whatever comes after it.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct RefiningMaterials {
    void read(NetDataPackage* package);

    u32 value1 = 0;
    u16 value2 = 0;
    u8 value3 = 0;
    ServerText text;
    u16 value4 = 0;
    u16 value5 = 0;
};

/// Only kept: nothing in the game uses it.
class RefiningMaterialsResponse : public Response {
  public:
    RefiningMaterialsResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u8 value1 = 0;
    u8 value2 = 0;
    std::vector<RefiningMaterials> materials;
    u32 value3 = 0;
};
