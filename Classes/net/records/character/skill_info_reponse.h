#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// The full text and figures of one skill.
struct KXSKILL_INFO {
    ServerText name;
    ServerText text2;
    ServerText text3;
    u8 value4 = 0;
    u8 value5 = 0;
    ServerText text6;
    u8 value7 = 0;
    u8 value8 = 0;
    std::array<u16, 3> values9{};
    u8 value10 = 0;
    u8 skillType = 0;
    std::array<u8, 3> values11{};
    std::array<std::vector<ServerText>, 3> texts12;
    std::array<u8, 3> values13{};
    bool value14 = false;
    u32 skillId = 0;
    u16 icon = 0;
    u8 value15 = 0;
    u32 value16 = 0;  // of the soul tree only
    u8 value17 = 0;
    u8 hasNext = 0;  // 1: the next three follow
    ServerText text18;
    u8 value19 = 0;
    u8 hasCost = 0;  // 1: the last three follow
    u32 value20 = 0;
    ServerText text21;
    u8 value22 = 0;
};

/// Only kept: nothing in the game uses it.
class SkillInfoReponse : public Response {
  public:
    SkillInfoReponse() : Response(0x3311) {}
    void read(NetDataPackage* package) override;
    /// The shorter form of the soul tree; what it doesn't carry is 0.
    void soulTreeRead(NetDataPackage* package);

    KXSKILL_INFO skill;
};
