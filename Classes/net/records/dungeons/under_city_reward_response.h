/*
 * Holds a reply made of three numbers, a list of rewards and a last byte, where a reward takes its
 * own kind and value from the package.
 */
#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"

/// Only kept: nothing in the game uses it.
class UnderCityRewardResponse : public Response {
  public:
    struct Reward {
        void read(NetDataPackage* package);

        u8 kind = 0;
        u32 value = 0;
    };

    UnderCityRewardResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::array<u32, 3> values{};
    std::vector<Reward> rewards;
    u8 last = 0;
};
