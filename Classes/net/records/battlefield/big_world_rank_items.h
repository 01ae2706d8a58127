/*
 * Holds the hero's own standing, the ranked players and the rewards of one ranking, all filled by
 * one read().
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/awards/reward_items.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"

struct bigworldrankitems {
    // Counted from 1 while reading, not taken from the message.
    u32 place = 0;
    PlayerName name;
    u16 number = 0;
    ServerText text;
    u32 value = 0;
};

/// A merit ranking of the big-world battlefield.
class BigWorldRankItems : public Response {
  public:
    BigWorldRankItems() : Response(0x5418) {}
    void read(NetDataPackage* package) override;

    u32 ownPlace = 0;
    u32 ownMerit = 0;
    std::vector<bigworldrankitems> rows;
    // Their count is set to 1, as this message has none.
    std::vector<RewardItems> rewards;
};
