/*
 * Models a response of skill trees, each with its own list of items. The three types read
 * themselves from the package, the outer one calling on the inner through its list.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct SKILLTREEITEM {
    void read(NetDataPackage* package);

    u8 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    ServerText name;
    u16 value4 = 0;
    u8 value5 = 0;
    u8 value6 = 0;
    u8 value7 = 0;
    u8 value8 = 0;
    u32 value9 = 0;
    u8 value10 = 0;
};

struct SKILLTREE {
    void read(NetDataPackage* package);

    u8 value1 = 0;
    ServerText name;
    u16 value2 = 0;
    u8 value3 = 0;
    u8 value4 = 0;
    // Closes the tree on the wire, after its own five fields.
    std::vector<SKILLTREEITEM> items;
};

/// Only kept: nothing in the game uses it.
class SkillListReponse : public Response {
  public:
    SkillListReponse() : Response(0x3301) {}
    void read(NetDataPackage* package) override;

    u16 value1 = 0;
    std::vector<SKILLTREE> trees;
    // This and the next come after all the trees, not beside value1.
    u16 value2 = 0;
    u16 value3 = 0;
};
