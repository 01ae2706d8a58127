#pragma once

#include <vector>

#include "Classes/net/message.h"

/// One card that the player can buy.
struct YQ_RECHARGE_ITEM {
    void read(NetDataPackage* package);

    u16 id = 0;
    u8 cardType = 0;  // bit 0: month card; 6: gift; above 150: bought as a month card
    u8 recommended = 0;
    u32 price = 0;
    u32 amount = 0;
    u32 bonus = 0;
    u8 bonusKind = 0;
    u8 limitMark = 0;
    u32 iconIndex = 0;
};

class RechargeReponse : public Response {
  public:
    RechargeReponse() : Response(0x4C01) {}
    void read(NetDataPackage* package) override;

    s16 monthCardState = 0;  // -1: no running month card
    u16 monthCardDays = 0;
    std::vector<YQ_RECHARGE_ITEM> items;
};
