#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct UnderCityInfo {
    void read(NetDataPackage* package);

    u16 value1 = 0;
    ServerText text2;
    u32 value3 = 0;
    std::array<u32, 11> values4{};
    bool flag5 = false;
    bool flag6 = false;
    u32 value7 = 0;
    ServerText text8;
    std::array<u8, 2> tail{};  // with the long form of the reply only
};

/// Only kept: nothing in the game uses it.
class UnderCitiesResponse : public Response {
  public:
    UnderCitiesResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<UnderCityInfo> cities;
    std::array<u32, 4> values{};
    bool flag1 = false;
    bool flag2 = false;
    ServerText text;
    u32 form = 0;  // 1: the long one
    std::array<u8, 4> tail{};
    u8 last = 0;
    u32 limit1 = 0;  // 300 and 10 after a reading
    u32 limit2 = 0;
};
