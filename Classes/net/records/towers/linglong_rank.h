/*
 * Holds a ranking whose rows are replaced on each read; the declared width of every integer member
 * decides how many bytes are popped for it.
 */
#pragma once

#include <string>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/player_name.h"

struct LingLong_Rank {
    void read(NetDataPackage* package);

    u16 rank = 0;
    u8 floor = 0;
    u32 value = 0;
    u32 seconds = 0;
    PlayerName name;
};

class LinglongRank : public Response {
  public:
    LinglongRank() : Response(0x4368) {}
    void read(NetDataPackage* package) override;

    std::vector<LingLong_Rank> rows;  // by rank; the last one is the player's own
};
