#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct RetailerCardDay {
    void read(NetDataPackage* package);

    u8 day = 0;
    u8 status = 0;  // 2: claimed
    u32 iconId = 0;
    u32 itemId = 0;
    ServerText name;
    u8 level = 0;
    u8 quality = 0;
};

/// The gift card with its daily rewards.
class RetailerCard : public Response {
  public:
    RetailerCard() : Response(0x3C19) {}
    /// Only a full card tells how to buy it; otherwise these values stay.
    void read(NetDataPackage* package, bool full);
    using Response::read;

    std::vector<RetailerCardDay> days;
    u8 state = 0;  // 1 recharge needed, 2 a reward can be claimed, 3 and 4 explain something
    u16 rechargeId = 0;
    u8 rechargeCardId = 0;
    u32 rechargePrice = 0;
    u32 rechargeAmount = 0;
};
