/*
 * Holds two leading values and a list of entries that read themselves. The array type fixes three
 * numbers for an entry, however many entries arrive.
 */
#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"

/// Only kept: nothing in the game uses it.
class ExchangeListResponse : public Response {
  public:
    struct Entry {
        void read(NetDataPackage* package);

        u64 unitId = 0;
        std::array<u32, 3> values{};
        u8 last = 0;
    };

    ExchangeListResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u32 value1 = 0;
    u32 value2 = 0;
    std::vector<Entry> entries;
};
