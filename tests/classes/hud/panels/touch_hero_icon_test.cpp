/*
 * Checks the hero's portrait: the HP and mana gauges, the power counter, potion cool-downs, the PK
 * list and the timed buffs. Values reach it through direct calls, through the store or as server
 * messages. Many of its displays run over several frames, so a test lets a set number of frames or
 * seconds pass and then reads the gauge or label. The clock is held or tied to the frames where
 * exact times matter.
 */
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/ui/kit/rows.h"
#include "engine/nodes/census.h"
#include "engine/nodes/progress_timer.h"
#include "tests/classes/hud/panels/hud_panels_test.h"
#include "tests/support/stopped_clock.h"

namespace {

class PortraitTest : public HudPanelsTest {
  protected:
    // A bar has two timers, the lagging one at 0 and the true value at 1. A missing or different
    // child throws, so a changed layout fails the test at once.
    static engine::ProgressTimer& gauge(const char* widget, std::size_t index = 0) {
        return dynamic_cast<engine::ProgressTimer&>(*widgetOf(portrait(), widget).node()->getChildren().at(index));
    }
    static float lag() { return gauge("xuetiao", 0).getPercentage(); }
    static float front() { return gauge("xuetiao", 1).getPercentage(); }
};

TEST_F(PortraitTest, ALossDrainsAwayInTwentyFrames) {
    hero().setMaxHP(1000);
    portrait().updateHPEffect(1000, 500);
    // The loss is 50 percent, 2.5 a frame over twenty frames: 75 after ten. The fifteen frames
    // below go past the end, and the lag has to stop at 50.
    frames(10);
    EXPECT_FLOAT_EQ(front(), 50);
    EXPECT_FLOAT_EQ(lag(), 75);
    frames(15);
    EXPECT_FLOAT_EQ(lag(), 50);
    portrait().updateHPEffect(500, 900);
    EXPECT_FLOAT_EQ(lag(), 90) << "a gain shows at once";
    // Ten of 1000 is one percent, too little to be drained slowly.
    portrait().updateHPEffect(900, 890);
    EXPECT_FLOAT_EQ(lag(), 89) << "and so does a small loss";
}

TEST_F(PortraitTest, HugeAndEmptyValuesAreShownRight) {
    // Both values exceed a signed 32-bit number: 3 of 4 thousand million has to give 75, not a
    // negative share.
    hero().setMaxHP(4'000'000'000);
    hero().setHP(3'000'000'000);
    portrait().updateHPMP();
    store().setMoney(3'000'000'000);
    EXPECT_FLOAT_EQ(front(), 75);
    EXPECT_EQ(gauge("lantiao", 1).getPercentage(), 0);
    world().battleInfoUpdate(hero().getUnitId(), /*the highest HP*/ 2, 3'000'000'000, "");
    EXPECT_FLOAT_EQ(front(), 100) << "he has taken off his armour";
    EXPECT_EQ(widgetOf(portrait(), "jinbi").text(), "3000000000");
}

TEST_F(PortraitTest, ANewLevelBringsItsHp) {
    // 100 of 200 HP is 50 percent, and 50 of 200 mana is 25.
    hear(0x3502, "2=6 4=100 4=200 4=50 4=200 8=10 8=300");
    EXPECT_FLOAT_EQ(front(), 50);
    EXPECT_FLOAT_EQ(gauge("lantiao", 1).getPercentage(), 25);
}

TEST_F(PortraitTest, APotionsSweepLastsAsLongAsItsCoolDown) {
    const StoppedClock clock;
    // The cool-down is told in tenths of a second: 300 is 30 seconds, so the sweep is half done
    // after 15 and gone after 30.
    hear(0x2A07, "2=1 4=300");
    engine::clock::advance(15);
    frames(1);
    EXPECT_NEAR(gauge("xue2").getPercentage(), 50, 1);
    engine::clock::advance(15);
    frames(1);
    EXPECT_FALSE(gauge("xue2").isVisible());
    // A cool-down of zero must not start a sweep.
    hear(0x2A07, "2=1 4=0");
    frames(1);
    EXPECT_FALSE(gauge("xue2").isVisible());
}

TEST_F(PortraitTest, PowerCountsUpAndStopsAtItsValue) {
    store().fightPower = 1120;
    // Counts from 1000 in steps of 50; the last step is cut from 50 to 20 so as not to overshoot
    // 1120.
    portrait().updateHeroIconStrength(1000);
    std::vector<std::string> shown;
    for (int i = 0; i < 6; ++i) {
        frames(1);
        shown.push_back(portrait().getLabelAtlasStrength()->getString());
    }
    // The label may read 0 before the count begins, and repeat its last text after it.
    std::erase(shown, "0");
    shown.erase(std::unique(shown.begin(), shown.end()), shown.end());
    EXPECT_EQ(shown, (std::vector<std::string>{"1050", "1100", "1120"}));
}

TEST_F(PortraitTest, AGreatGainOfPowerIsCountedWithinSeconds) {
    store().fightPower = 300'000;
    portrait().updateHeroIconStrength(8000);
    // At 50 a frame the gain of 292000 would take 5840 frames, so the step has to grow with the
    // distance.
    frames(360);
    EXPECT_EQ(portrait().getLabelAtlasStrength()->getString(), "300000");
}

TEST_F(PortraitTest, PowerFollowsAlsoWhatIsNotAnnounced) {
    const auto* const digits = portrait().getLabelAtlasStrength();
    for (const u32 power : {30, 10}) {
        store().fightPower = power;
        frames(2);
        EXPECT_EQ(digits->getString(), std::to_string(power));
    }
}

TEST_F(PortraitTest, AnIdleMinuteRendersNoText) {
    portrait().visit();
    // Taken after the first visit, which renders the labels that a new portrait needs.
    const std::size_t rendered = engine::countRenderedLabels();
    for (int second = 0; second < 60; ++second) {
        portrait().update(1);
        portrait().visit();
    }
    EXPECT_EQ(engine::countRenderedLabels(), rendered);
    hero().setLevel(2);
    portrait().update(1);
    portrait().visit();
    EXPECT_EQ(engine::countRenderedLabels(), rendered + 1);
}

TEST_F(PortraitTest, ThePkListOpensOnlyWhereItMay) {
    const struct {
        const char* icon;
        u32 subKind;
        u8 kind;
        bool allowed;
        u16 level;
        TextId refusal;  // table -1: none
    } kCases[] = {
        {"pk", 50, 0, true, 20, {-1, 0}},     {"pk", 50, 0, true, 19, {1, 30002}},
        {"pk", 50, 0, false, 60, {1, 30003}}, {"pk", 0, 1, false, 60, {1, 30004}},
        {"pk", 103, 1, true, 60, {1, 2057}},  {"pk1", 104, 1, true, 60, {1, 2058}},
        {"pk2", 103, 1, true, 60, {1, 2055}}, {"pk2", 101, 0, true, 60, {24, 224}},
        {"pk3", 103, 1, false, 1, {-1, 0}},
    };
    for (const auto& c : kCases) {
        store().mapSubKind = c.subKind;
        store().mapKind = c.kind;
        store().mapPkAllowed = c.allowed;
        hero().setLevel(c.level);
        portrait().onTouchInUE(c.icon, nullptr);
        EXPECT_EQ(widgetOf(portrait(), "pklist").isShown(), c.refusal.table < 0) << c.icon << c.subKind;
        EXPECT_EQ(takeWarnings(), c.refusal.table < 0 ? "" : c.refusal.str());
        // A tap beside the list closes it again, so the next case does not find it open.
        portrait().onTouchInUE("totalcontainers", nullptr);
    }
}

TEST_F(PortraitTest, AnInstanceKeepsItsOwnPkModeAndTheProtectedKeepTheirs) {
    store().mapKind = 1;
    portrait().onTouchInUE("but3", nullptr);
    EXPECT_EQ(takeRequests(), "5200 ");
    // The wish is sent and remembered, but the mode in force inside an instance stays 0.
    EXPECT_EQ(store().pkModeRaw, 2);
    EXPECT_EQ(store().pkMode, 0);

    hero().setPVPFlag(Player::kProtected | Player::kReviveProtection);
    portrait().onTouchInUE("but4", nullptr);
    EXPECT_EQ(takeRequests(), "");
    EXPECT_EQ(store().pkModeRaw, 2);
}

TEST_F(PortraitTest, AMapOfPeaceShowsPeaceWhateverTheServerTells) {
    store().mapPkAllowed = false;
    hear(0x5202, "1=3");
    hear(0x5201, "");
    hear(0x5201, "s=No", /*result=*/1);
    EXPECT_TRUE(widgetOf(portrait(), "pk").isShown());
    EXPECT_FALSE(widgetOf(portrait(), "pk3").isShown());
    store().mapPkAllowed = true;
    // The 3 told by the server was kept all along and shows as soon as the map allows fighting.
    portrait().changePkMode();
    EXPECT_TRUE(widgetOf(portrait(), "pk3").isShown());
}

TEST_F(PortraitTest, EveryTimedBuffCountsDownAndExpiryAsksOnce) {
    const FrameClock clock;
    // One buff without a time, two of one second and seven of 3725 seconds, ten in all. After the
    // four seconds below 3721 are left, which is 01:02:01. The two that end together still cause a
    // single request.
    hear(0x2D16, "2=10 4=1 s 4=0 2x( 4=1 s 4=1 ) 7x( 4=1 s 4=3725 ) 1=0");
    takeRequests();
    std::string asked;
    for (int i = 0; i < 16; ++i) {
        frames(1, 0.25f);
        if (takeRequests().find("2D15") != std::string::npos) asked += "x";
    }
    EXPECT_EQ(asked, "x");
    EXPECT_EQ(rowsOf(widgetOf(portrait(), "content")).back()["time_number"].text(), "01:02:01");
}

}  // namespace
