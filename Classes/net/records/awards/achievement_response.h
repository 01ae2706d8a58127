/*
 * Holds a list of achievement entries behind one leading value; the response's read() fills both.
 */
#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct AchievementItem {
    void read(NetDataPackage* package);

    u32 value1 = 0;
    u32 value2 = 0;
    ServerText text;
    // A fixed four, unlike the items of the response, whose number comes with the message.
    std::array<u32, 4> values{};
};

/// Only kept: nothing in the game uses it.
class AchievementResponse : public Response {
  public:
    AchievementResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u32 value = 0;
    std::vector<AchievementItem> items;
};
