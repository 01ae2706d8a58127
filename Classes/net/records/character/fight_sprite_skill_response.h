/*
 * Holds four leading values and a list of skill entries. The member types set how each value is
 * read, so changing a width here changes the parsing too.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct FightSpriteTData {
    void read(NetDataPackage* package);

    u8 value1 = 0;
    u8 value2 = 0;
    u32 value3 = 0;
    ServerText text;
    u16 value4 = 0;
    u8 value5 = 0;
    u8 value6 = 0;
    u32 value7 = 0;
    u8 value8 = 0;
};

/// Only kept: nothing in the game uses it.
class FightSpriteSkillResponse : public Response {
  public:
    FightSpriteSkillResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u32 value1 = 0;
    u32 value2 = 0;
    u8 value3 = 0;
    u8 value4 = 0;
    std::vector<FightSpriteTData> skills;
};
