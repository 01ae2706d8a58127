/*
 * Feeds skills in wire form to the two readers, the one for a quick slot and the one for the look
 * of a skill, and checks the fields and the cool-down. In the wire texts the number before "=" is
 * the size of a value in bytes, and "s" is a string.
 */
#include "Classes/store/skill_fast.h"

#include <gtest/gtest.h>

#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"
#include "tests/support/stopped_clock.h"

namespace {

// Catches a reader that takes too much, which fails the package, as well as one that leaves bytes
// behind.
template <class Read>
void readAll(const WireText& body, const Read& read) {
    const auto package = receivedPackage(0, 0, body.bytes);
    read(package.get());
    EXPECT_FALSE(package->failed());
    EXPECT_EQ(package->bytesLeft(), 0u);
}

TEST(SkillFast, ReadsASlot) {
    const StoppedClock clock;
    SkillFast skill;
    readAll("1=2 4=77 1=5 s=Slash 2=15 1=1 1=4 1=6 1 1=2 1=3 2 2 2 2=15 2 2 2=25 2=9 2 2 2=7 4=11 4=12 2=8 2=9 1=4",
            [&](NetDataPackage* package) { skill.readFast(package); });
    EXPECT_TRUE(skill.isAvailable() && skill.isSkillFast() && skill.isSkillAndSoulFast());
    EXPECT_EQ(skill.id, 77u);
    EXPECT_EQ(skill.show.name, "Slash");
    EXPECT_EQ(skill.targetType, 4);
    EXPECT_EQ(skill.size.h, 3);
    EXPECT_EQ(skill.display.channelTime, 15) << "as it comes";
    // The 25 on the wire are tenths of a second, and the half second is dropped.
    EXPECT_EQ(skill.getTotalCD(), 2) << "whole seconds";
    EXPECT_EQ(skill.getCdNow(), 0);
    EXPECT_EQ(skill.getNum(), 7);
    EXPECT_EQ(skill.hpCost, 12u);
    EXPECT_EQ(skill.display.castType, 4);

    // A shorter cool-down leaves the total at 2, a longer one raises it to 12.
    skill.upDateCd(1);
    EXPECT_EQ(skill.getTotalCD(), 2);
    skill.upDateCd(12);
    EXPECT_EQ(skill.getTotalCD(), 12);
    EXPECT_EQ(skill.getCdNow(), 12);
}

TEST(SkillDisplay, TakesOverAllButTheCoolDown) {
    SkillDisplay look;
    readAll("2 2 2 2=19 2 2 1 2 2 2=8 2=9 1=4 1 1 2 2=6",
            [&](NetDataPackage* package) { look.readSkillEffect(package); });
    // This reader turns 19 tenths into 1 second, unlike readFast() above.
    EXPECT_EQ(look.channelTime, 1);
    EXPECT_EQ(look.targetAnim, 6);
    SkillDisplay slot;
    slot.coolDownTime = 10;
    slot.effectDirection = 3;
    look.coolDownTime = 4;
    slot.copySkillEffect(&look);
    EXPECT_EQ(slot.flyEffect1, 9);
    // Keeps its own 10, not the 4 of the look.
    EXPECT_EQ(slot.coolDownTime, 10);
    EXPECT_EQ(slot.effectDirection, 3);
}

}  // namespace
