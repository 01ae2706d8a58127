#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// What a cleared dungeon brings.
class UnderCityScoreResponse : public Response {
  public:
    struct Reward {
        void read(NetDataPackage* package);

        u8 kind = 0;
        u32 value = 0;
    };
    struct Item {
        void read(NetDataPackage* package);

        u32 extra = 0;
        u32 itemId = 0;  // also its icon
        u32 count = 0;
        u16 quality = 0;
    };

    UnderCityScoreResponse() : Response(0x4317) {}
    /// Keeps as many rows as the score panel has room for: two rewards and six items.
    void read(NetDataPackage* package) override;

    u32 value1 = 0;
    u32 value2 = 0;
    u32 value3 = 0;
    ServerText text;
    std::vector<Reward> rewards;
    std::vector<Item> items;
};
