/*
 * Checks how the world map's text file becomes a flat list of entries, and which mark an NPC gets
 * from the bits of its functions. Both work on plain values, without a scene.
 */
#include "Classes/map/world_map/world_map.h"

#include <gtest/gtest.h>

#include <cstring>

#include "Classes/map/world_map/world_map_listener.h"
#include "kxtek/files/ini.h"

namespace {

TEST(WorldMapFile, ShortAndMissingLinesAreFilledUp) {
    constexpr char kText[] =
        "[num]\nnumber=3\n[1]\n0=3,Isles,7,isles,,isles.xml\n1=Town,101,,here,1,10\n2=Field\n[2]\n0=0\n";
    IniSimpleToolA file;
    file.LoadFromData(kText, static_cast<int>(std::strlen(kText)));
    // Section [1] announces 3 maps but has lines for two. The third entry is filled up with region
    // 7 and isles.xml, its own fields empty or 0. Section [2] announces 0 and adds nothing.
    const std::vector<WM> entries = WorldMapListener::readEntries(file);
    ASSERT_EQ(entries.size(), 3u);
    const auto line = [](const WM& map) {
        return kxStringFormat("{0%d} {1%s} {2%s} {3%d} {4%s} {5%d}", map.regionId, map.regionLayout, map.mapName,
                              map.mapId, map.markCanvas, map.maxLevel);
    };
    EXPECT_EQ(line(entries[0]), "7 isles.xml Town 101 here 10");
    EXPECT_EQ(line(entries[1]), "7 isles.xml Field 0  0");
    EXPECT_EQ(line(entries[2]), "7 isles.xml  0  0");
}

TEST(WorldMapMarks, OnlyTheFirstFunctionOfAnNpcCounts) {
    using enum WorldMap::NpcMark;
    // Neither the highest nor the lowest bit simply wins: bit 26 loses its Picture beside bit 27,
    // and 0x10 loses its Gate beside bit 7 as well as beside bit 0.
    const struct {
        u32 functions;
        WorldMap::NpcMark mark;
    } kCases[] = {
        {0, None},
        {1 << 26, Picture},
        {1 << 27 | 1 << 26, None},
        {1 << 29 | 1 << 11, Picture},
        {1 << 7 | 0x10, None},
        {0x10, Gate},
        {0x20 | 0x40, Gate},
        {0x11, None},
    };
    for (const auto& c : kCases) EXPECT_EQ(WorldMap::markOfNpc(c.functions), c.mark) << std::hex << c.functions;
}

}  // namespace
