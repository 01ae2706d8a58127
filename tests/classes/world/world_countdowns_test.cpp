/*
 * Checks the countdown on the quit button and the text lines in the world for dungeon time, doors
 * and gates, and the edge of the meditation area. The fixture stops the clock, and each test moves
 * it by hand with pass, then compares the button's digits and the world's labels. Both helpers
 * return the label texts joined, each closed by a bar, so an empty string means nothing is shown.
 */
#include "Classes/world/world_countdowns.h"

#include "Classes/world/world_gates.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/base/clock.h"
#include "engine/run/director.h"
#include "tests/classes/hud/hud_test.h"
#include "tests/support/stopped_clock.h"

namespace {

class WorldCountdownsTest : public HudTest {
  protected:
    WorldCountdownsTest() {
        engine::clock::stopAt(1'000'000);
        setLevel(30);
        enterDungeon(1, 5);
    }
    // The clock is shared by the whole process, so it has to run again for the tests that follow.
    ~WorldCountdownsTest() override { engine::clock::followSystem(); }

    static WorldCountdowns& countdowns() { return world().part<WorldCountdowns>(); }
    // However many seconds go by, the world is updated once. The countdowns must therefore work
    // from the clock and not from the number of updates.
    static void pass(double seconds) {
        engine::clock::advance(seconds);
        world().updateLeftTime(1);
    }
    static std::string digits() { return labelsIn(hud().getQuitDungeonBtn()); }
    static std::string lines() {
        std::string shown;
        for (const auto& child : world().getChildren())
            if (dynamic_cast<engine::Label*>(child.get())) shown += labelsIn(child.get());
        return shown;
    }
};

// Both countdowns start together. After 5 seconds the limit shows 40 - 5 = 35, after 10 the
// warning shows 30, and at 40 it has run out. One second later the other shows 100 - 41 = 59, not
// 99.
TEST_F(WorldCountdownsTest, TheSecondTakesOverWithAllTheTimeThatHasPassed) {
    countdowns().startDungeonLimit(40);
    countdowns().startDungeonLeftTime(100);
    pass(5);
    EXPECT_EQ(digits(), "00:35|");
    EXPECT_EQ(lines(), "");
    pass(5);
    EXPECT_TRUE(lines().ends_with("|30|"));
    pass(30);
    EXPECT_EQ(digits() + lines(), "");
    pass(1);
    EXPECT_EQ(digits(), "00:59|");
}

TEST_F(WorldCountdownsTest, TheWarningMakesWayForDoorAndGate) {
    const FrameClock clock;
    countdowns().startDungeonLimit(25);
    countdowns().startDoorOpen(3, 0);
    pass(1);
    EXPECT_EQ(lines(), "The door opens in 3|");
    run(3.2f);
    WorldGates& gates = world().part<WorldGates>();
    gates.addNextTeleport(kHomeX, kHomeY);
    gates.m_dNextTeleportLeftTime = 5;
    // The tick is in whole seconds, hence the division, and the 5 seconds left count from it:
    // 00:04 after one second, open after five.
    gates.m_lNextTeleportTick = engine::clock::steadyMilliseconds() / 1000;
    pass(1);
    EXPECT_EQ(lines(), "The next gate opens in 00:04|The way on|");
    EXPECT_EQ(gates.m_pNextTeleportLabel->getString(), "Gate 00:04");
    pass(4);
    EXPECT_EQ(gates.m_pNextTeleportLabel->getString(), "") << "it is open";
    pass(1);
    // The frames run above count as well: 25 - (1 + 3.2 + 1 + 4 + 1) = 14.8 seconds, shown as 15.
    EXPECT_TRUE(lines().ends_with("|15|"));
}

TEST_F(WorldCountdownsTest, TheLinesOfTheGateLieApartOnSquareScreensToo) {
    engine::Director& director = engine::Director::get();
    WorldGates& gates = world().part<WorldGates>();
    for (const float height : {800.0f, 720.0f, 640.0f}) {
        director.setSurfaceSize({960, height});
        director.setViewPort({960, height}, 2, 1);
        // Set anew for each height, because the 6 seconds passed in each round outlast the gate's
        // 5.
        gates.m_dNextTeleportLeftTime = 5;
        gates.m_lNextTeleportTick = engine::clock::steadyMilliseconds() / 1000;
        pass(1);
        std::vector<float> heights;
        for (const auto& child : world().getChildren())
            if (dynamic_cast<engine::Label*>(child.get())) heights.push_back(child->getPosition().y);
        ASSERT_EQ(heights.size(), 2u);
        EXPECT_GE(std::abs(heights[0] - heights[1]), 22) << height;
        pass(5);
    }
}

TEST_F(WorldCountdownsTest, TheTowerNeverWarns) {
    store().mapSubKind = 100;
    countdowns().startDungeonLeftTime(10);
    pass(1);
    EXPECT_EQ(digits() + lines(), "00:09|");
    // 8 of the 10 seconds are still left here, so it is the lost tower that clears the digits.
    countdowns().setTowerLost(true);
    pass(1);
    EXPECT_EQ(digits(), "");
}

// The area's centre lies two tiles to the side, which comes to a distance of 64: a radius of 64
// still includes it, 63 does not.
TEST_F(WorldCountdownsTest, ThePlaceToMeditateIncludesItsEdge) {
    store().sitAreaFlag = true;
    store().sitAreaTileX = kHomeX + 2;
    store().sitAreaTileY = kHomeY;
    store().sitAreaRadius = 64;
    EXPECT_TRUE(GameWorld::CheckIsInArea());
    store().sitAreaRadius = 63;
    EXPECT_FALSE(GameWorld::CheckIsInArea());
}

}  // namespace
