/*
 * Asks for one item by its id, which is 0 unless the caller gives one.
 */
#pragma once

#include "Classes/net/message.h"

class FirstRechargeItemDetailRequest : public Request {
  public:
    explicit FirstRechargeItemDetailRequest(u32 rewardItemId = 0) : Request(0x7605), itemId(rewardItemId) {}
    void write(NetDataPackage* package) override;

    u32 itemId;
};
