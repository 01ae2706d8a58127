/*
 * Runs the readers of a team member over their different layouts and checks that each fills the
 * same fields. Then it sends updates of single attributes that are unknown or incomplete.
 */
#include "Classes/store/team_info.h"

#include <gtest/gtest.h>

#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

TEST(TeamInfo, EachReaderTakesItsOwnLayout) {
    const struct {
        void (TeamInfo::*read)(NetDataPackage*);
        const char* wire;  // the words of a WireText
        u32 level;
    } kCases[] = {
        {&TeamInfo::read, "1=1 4=9 s=Ann 2=65535 4 4 4 4 1=2 4=500 1 1", 65535},
        {&TeamInfo::readOffline, "4=9 s=Ann 2=12 1=2 4=500 1", 12},
        {&TeamInfo::readNear, "4=9 s=Ann 2=12 4=500 1 1=2", 12},
        {&TeamInfo::readRequest, "4=9 s=Ann 2=12 4=500 1=2", 12},
        {&TeamInfo::readNearPlayer, "4=9 s=Ann 4=70000 4=500 1=2", 70000},
    };
    for (const auto& c : kCases) {
        // The extra byte 77 has to be the next one after reading, which proves that the reader
        // took its own layout and no more.
        const auto package = receivedPackage(0x2401, 0, WireText(std::string(c.wire) + " 1=77").bytes);
        TeamInfo info;
        (info.*c.read)(package.get());
        EXPECT_EQ(std::tie(info.roleId, info.name, info.level, info.power, info.portrait),
                  std::make_tuple(9u, "Ann", c.level, 500u, 2))
            << c.wire;
        EXPECT_EQ(package->popAnByte(), 77) << c.wire;
    }
}

TEST(TeamInfo, UnknownAndCutAttributesChangeNothing) {
    const auto package = receivedPackage(0x2402, 0, WireText("2=9 4=1 2 2=300 4=65 2 2=300 2=1").bytes);
    TeamInfo info;
    // An update has 2 + 4 + 2 bytes. Attribute 9 is unknown, 300 sets the level to 65, and the
    // third ends within its value, so the level doesn't become 1.
    for (int i = 0; i < 3; ++i) info.update(package.get());
    EXPECT_EQ(info.level, 65u);
    EXPECT_EQ(info.hp, 0u);
}

}  // namespace
