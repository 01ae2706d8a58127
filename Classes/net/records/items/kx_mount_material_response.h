/*
 * Holds a reply made of a short head and two lists that share one item record. An entry of the
 * first list is a Place, which puts one byte before the record; an entry of the second is the
 * record alone. Each type decodes its own part.
 */
#pragma once

#include <array>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct KXContainerItemData {
    void read(NetDataPackage* package);

    u32 value1 = 0;
    u64 unitId = 0;
    u16 value2 = 0;
    ServerText name;
    std::array<u8, 3> bytes{};
    std::array<u16, 3> shorts{};
    std::array<u32, 2> values{};
    u16 value3 = 0;
    u32 value4 = 0;
    u16 value5 = 0;
    u8 value6 = 0;
};

/// Only kept: nothing in the game uses it.
class KXMountMaterialResponse : public Response {
  public:
    struct Place {
        void read(NetDataPackage* package);

        u8 place = 0;
        KXContainerItemData item;
    };

    KXMountMaterialResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    u16 value1 = 0;
    ServerText text;
    u16 value2 = 0;
    u8 value3 = 0;
    std::vector<Place> places;
    std::vector<KXContainerItemData> items;
};
