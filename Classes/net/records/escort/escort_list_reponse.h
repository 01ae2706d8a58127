#pragma once

#include <vector>

#include "Classes/net/message.h"

/// One cart of the escort panel.
struct YQ_BIAOCHE_INFO {
    void read(NetDataPackage* package);

    u8 level = 0;
    u32 value1 = 0;
    u32 value2 = 0;
    u32 extra = 0;
};

class EscortListReponse : public Response {
  public:
    EscortListReponse() : Response(0x6A02) {}
    void read(NetDataPackage* package) override;

    u8 escorting = 0;     // not 0: an escort is under way
    u8 currentLevel = 0;  // of the cart that the hero has
    u32 extra1 = 0;
    u32 refreshCost = 0;  // 0: the next refresh is free
    u32 extra2 = 0;
    u8 timesUsed = 0;  // today; never above timesMax
    u8 timesMax = 0;
    std::vector<YQ_BIAOCHE_INFO> carts;
};
