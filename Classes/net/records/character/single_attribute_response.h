#pragma once

#include <array>
#include <memory>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// The figures of the hero or of a monster in the offline prologue.
struct SingleAttribute {
    u32 templateId = 0;
    std::vector<u32> values;  // 10 of the hero, 8 of a monster
    u8 value3 = 0;
    std::array<u16, 4> values4To7{};
    u8 value8 = 0;
    u32 value9 = 0;
    u32 value10 = 0;
    u8 value11 = 0;
    u16 value12 = 0;
    u8 value13 = 0;
    ServerText text14;
    u16 value15 = 0;
    u16 value16 = 0;
    u16 value17 = 0;
    ServerText text18;
    u32 value19 = 0;  // of the hero only, like the next
    u32 value20 = 0;
    u8 value21 = 0;
    u8 value22 = 0;
};

class SingleAttributeResponse : public Response {
  public:
    SingleAttributeResponse() : Response(0) {}
    void readMonster(NetDataPackage* package);

    std::unique_ptr<SingleAttribute> attribute;  // null before a reading

    // Only kept: nothing in the game calls this.
    void readPlayer(NetDataPackage* package);
};
