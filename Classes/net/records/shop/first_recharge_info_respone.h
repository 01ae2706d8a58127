/*
 * Holds two lists of one row type, which reads itself. By its field types a row takes 2 + 2 + 4 +
 * 1 = 9 bytes, without the padding that the struct has in memory.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"

struct FirstRechargeRewardItem {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    u16 value2 = 0;
    u32 value3 = 0;
    u8 value4 = 0;
};

/// Only kept: nothing in the game uses it.
class FirstRechargeInfoRespone : public Response {
  public:
    FirstRechargeInfoRespone() : Response(0x7604) {}
    void read(NetDataPackage* package) override;

    std::vector<FirstRechargeRewardItem> rewards;
    std::vector<FirstRechargeRewardItem> moreRewards;
};
