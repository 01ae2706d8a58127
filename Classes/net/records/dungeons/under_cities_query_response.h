/*
 * Holds the items and skills of one reply. Skill entries have a read() of their own; the shared
 * SimpleItem is filled by the response instead.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/simple_item.h"
#include "Classes/net/records/server_text.h"

struct KXSimpleSoulSkillItem {
    void read(NetDataPackage* package);

    u32 value1 = 0;
    u16 value2 = 0;
    u16 value3 = 0;
    u32 value4 = 0;
    ServerText text5;
    ServerText text6;
};

/// Only kept: nothing in the game uses it.
class UnderCitiesQueryResponse : public Response {
  public:
    UnderCitiesQueryResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<SimpleItem> items;
    std::vector<KXSimpleSoulSkillItem> skills;
};
