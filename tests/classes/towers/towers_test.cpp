/*
 * Checks the figures, notices and messages of the two towers, the ling-long one and the war-god
 * one. Several tests pass server messages to tell() and then read what the handlers left in the
 * store or in static fields. WizardProgress is such a set of statics: the ex values are where the
 * display stands, the now values where it has to arrive, and step() moves the first towards the
 * second. Statics outlive a test, so a test has to set or send what it relies on.
 */
#include "Classes/hud/main_ui.h"
#include "Classes/towers/common/tower_rewards.h"
#include "Classes/towers/kx_dungeon_rank.h"
#include "Classes/towers/ling_long/ling_long_floors.h"
#include "Classes/towers/ling_long/ling_long_rank_ui.h"
#include "Classes/towers/ling_long/ling_long_re.h"
#include "Classes/towers/ling_long_count_down.h"
#include "Classes/towers/ling_long_friend_buff.h"
#include "Classes/towers/war_god/kx_wizard_countdown.h"
#include "Classes/towers/war_god/kx_wizard_match_ui.h"
#include "Classes/towers/war_god/results/kx_wizard_after_battle.h"
#include "kxtek/files/xml_node.h"
#include "tests/classes/world/world_test.h"

namespace {

class Towers : public WorldTest {
  protected:
    using Progress = WizardProgress;

    // Sets the start and the goal together, so that no value of an earlier test remains in either.
    static void setProgress(int exLevel, int exExp, int nowLevel, int nowExp) {
        Progress::exLevel = exLevel;
        Progress::exExp = exExp;
        Progress::nowLevel = nowLevel;
        Progress::nowExp = nowExp;
    }
};

TEST(WizardConfigFile, OnlyPlainEntriesAreFloors) {
    WizardConfig config;
    // Of the five groups a and e are floors 1 and 2, while b, c and d hold pvp, jump and
    // shoucitongguan data. b stays out although it has a qita entry just as e does.
    config.read(*XMLNode::parseFromBuffer(
        "<r><a><diaoluo><i><name>Ore</name><id>5</id><id>6</id></i></diaoluo></a>"
        "<b><qita><monsterid>9</monsterid></qita><pvp><jingyan>60</jingyan><x>1</x><jingyan>80</jingyan></pvp></b>"
        "<c><jump><from>1</from><to>10</to><zhanli>5000</zhanli><to>20</to><zhanli>9000</zhanli></jump></c>"
        "<d><shoucitongguan><i><num>3</num></i></shoucitongguan></d><e><qita><jifen>x</jifen></qita></e></r>"));
    ASSERT_EQ(config.getWizardTotal(), 2);
    // The drop has two ids, and the later one counts.
    EXPECT_EQ(config.firstDropOf(1)->id, 6);
    EXPECT_EQ(config.firstDropOf(2), nullptr);
    // Text that isn't a number reads as -1.
    EXPECT_EQ(config.getguanqiaItem(2)->jifen, -1);
    EXPECT_EQ(config.expList, (std::vector{60, 80}));
    ASSERT_EQ(config.jumpList.size(), 2u);
    // The file gives from once; it stays in force for the second pair of to and zhanli.
    EXPECT_EQ(config.jumpList[1].from, 1);
    EXPECT_EQ(config.jumpList[1].to, 20);
    EXPECT_EQ(config.getshoutong(1)->items.at(0).num, 3);
    EXPECT_EQ(config.getshoutong(0), nullptr);
    EXPECT_EQ(config.getshoutong(2), nullptr);
}

// The sample's floors from 31 on need 80, 100, 120 ...
TEST_F(Towers, ExperienceRunsPointByPointOverAllFloorsBetween) {
    // Going from 70 on floor 31 to 5 on floor 33 takes 10 points to fill the 80, 100 for floor 32
    // and 5 more: 115. The way back is the same number with a minus.
    const struct {
        int exLevel, exExp, nowLevel, nowExp, change;
    } kCases[] = {
        {31, 40, 31, 70, 30}, {31, 70, 32, 10, 20},  {31, 70, 33, 5, 115},
        {32, 5, 32, 3, -2},   {32, 10, 31, 75, -15}, {33, 5, 31, 70, -115},
    };
    for (const auto& c : kCases) {
        setProgress(c.exLevel, c.exExp, c.nowLevel, c.nowExp);
        EXPECT_EQ(Progress::experienceChange(), c.change);
        // The step that arrives returns false, so the loop doesn't count it and the count starts
        // at 1.
        int steps = 1;
        while (Progress::step(c.change > 0 ? Progress::kUp : Progress::kDown)) ++steps;
        EXPECT_EQ(steps, std::abs(c.change));
        EXPECT_EQ(std::pair(Progress::exLevel, Progress::exExp), std::pair(c.nowLevel, c.nowExp));
    }
}

TEST_F(Towers, TotalsOfTheServerBecomeExperienceWithinTheFloor) {
    tell(0x4D13, "1=29 1=30 4=7 4=50");
    EXPECT_EQ(std::pair(Progress::exExp, Progress::nowExp), std::pair(7, 50));
    // Reads the flag and lowers it in one go, as it is static and would otherwise stay raised.
    EXPECT_TRUE(std::exchange(Progress::hastoChangeExp, false));
    // The message says 32 and the progress shows 33. Floors 31 and 32 use up 80 + 100 = 180 of the
    // 200 points, which leaves 20.
    tell(0x4D22, "1=32 4=200 4=9");
    EXPECT_EQ(std::tuple(Progress::nowLevel, Progress::nowExp, Progress::nowjifen), std::tuple(33, 20, 9));
    tell(0x4D22, "1=250 4=1000 4=9");  // far beyond the data
    EXPECT_EQ(Progress::nowExp, 20);
}

TEST_F(Towers, AWinWithoutRewardsDoesNotAnnounceTheFormerOnes) {
    tell(0x4D0B, "1=1 1=0 4=10 1=0 1=36 4=0 1=1 4=5 4=6 2=2 2=3 s=Ore 1=0 1=0 4=12");
    EXPECT_EQ(KXWizardAfterBattle::reward_v.at(0).num, 2);
    EXPECT_EQ(Progress::nowLevel, 37);
    // reward_v is static, so the Ore of the first win would still be there unless this message
    // empties the list.
    tell(0x4D0B, "1=1 1=0 4=10 1=0 1=37 4=0 1=0 1=0 1=0 4=12");
    EXPECT_TRUE(KXWizardAfterBattle::reward_v.empty());
    EXPECT_EQ(Progress::nowLevel, 37);
}

TEST_F(Towers, ARewardsNameIsNoMarkup) {
    setProgress(31, 0, 31, 5);
    // The name becomes part of a markup string, where a raw tag would take effect; the source
    // mustn't contain it unchanged.
    EXPECT_EQ(KXWizardMatchUI::getCancelResultInfo(true, "<b>", 1).markup().source().find("<b>"), std::string::npos);
}

TEST_F(Towers, ANewSearchForgetsTheFormerOpponentAndCancellation) {
    tell(0x4D06, "1=0 1=1 4=9 s=Ann 1=1 4=5 1=1 4=0 4=0 2=3");
    tell(0x4D18, "1=0");
    // Ann is on record by now, so the empty side below is the work of beginSearch().
    KXWizardMatchUI::beginSearch();
    EXPECT_FALSE(WizardWatchInfo::reFrashPan);
    EXPECT_TRUE(store().wizardWatchInfo.secondSide.empty());
    tell(0x4D18, "1=1");
    EXPECT_TRUE(store().wizardMatching);
    KXWizardMatchUI::wizardMatchCancel();
}

TEST_F(Towers, TheServersFloorsReplaceThoseOfTheFile) {
    LingLongFloors& floors = LingLongFloors::ofGame();
    ASSERT_EQ(floors.count(), 6);
    floors.read(
        receivedPackage(0x4384, 0, WireText("1=2 1=2 4=11 4=0 1=1 4=5 4=6 2=1 2=3 1=1 4=22 4=0 1=0").bytes).get());
    EXPECT_EQ(floors.count(), 2);
    // bossOf() goes by an entry's place in the message, rewardOf() by the number the entry
    // carries. The first entry is numbered 2, so its boss 11 answers to 1 and its reward 5 to 2.
    EXPECT_EQ(floors.bossOf(1), 11u);
    EXPECT_EQ(floors.rewardOf(2)->itemId, 5u);
    EXPECT_EQ(floors.rewardOf(1), nullptr);
    // A floor past the end gives 0 instead of failing.
    EXPECT_EQ(floors.bossOf(3), 0u);
}

TEST_F(Towers, ASecondCountDownReplacesTheFirst) {
    // The Ref keeps the node alive after it has left its parent, so getParent() can still be
    // asked.
    const engine::Ref<engine::Node> first(LingLongCountDown::node(1, 3));
    MainUI::getInstance()->addChild(first.get());
    const engine::Ref<engine::Node> second(LingLongCountDown::node(1, 4));
    MainUI::getInstance()->addChild(second.get());
    EXPECT_FALSE(first->getParent());
    run(4);
    EXPECT_FALSE(second->getParent());
}

TEST_F(Towers, NoticesShowTheirFloorAndRemoveThemselves) {
    EXPECT_EQ(LingLongRE::node(7), nullptr);
    // Made before the message below, so it keeps the reward of its own tower, while a node made
    // afterwards reads the war-god data.
    const engine::Ref<LingLongRE> pagoda(LingLongRE::node(6));
    tell(0x4385, "1=1 1=0");  // a floor of the war-god tower begins
    EXPECT_EQ(LingLongRE::node(31)->widgets()["daoju"].text(), "Bronze Casket");
    EXPECT_EQ(pagoda->widgets()["daoju"].text(), "Amber Ring");
    const engine::Ref<engine::Node> seconds(KXWizardCountdown::node(2.5f));
    GameScene::getInstance()->put(pagoda.get(), kWorldLayer);
    GameScene::getInstance()->put(seconds.get(), kWorldLayer);
    // The countdown lasts 2.5 seconds: at 2.4 both nodes are still in place, at 3.6 both have
    // gone.
    run(2.4f);
    EXPECT_TRUE(pagoda->getParent() && seconds->getParent());
    run(1.2f);
    EXPECT_FALSE(pagoda->getParent() || seconds->getParent());
}

TEST_F(Towers, NumbersReadAsTheirSizeAsks) {
    EXPECT_EQ(KXDungeonRank::damageText(99'999), "99999");
    // The unit changes at 100000 itself: 100000 / 10000 = 10.0, with one decimal.
    EXPECT_EQ(KXDungeonRank::damageText(100'000), "10.0 x10k");
    EXPECT_EQ(KXDungeonRank::damageText(123'456'789), "1.2 x100M");
    EXPECT_EQ(LingLongFriendBuff::distanceText(999.99f), "999.99M");
    EXPECT_EQ(LingLongFriendBuff::distanceText(12'340), "12.34KM");
    // 3725 = 1 * 3600 + 2 * 60 + 5.
    EXPECT_EQ(KXWizardMatchUI::timeToString(3725), "01:02:05");
    // Ten places cost one percent, from 100 at rank 1 to 99 at rank 11, and ranks past 1000 stay
    // at 0 rather than going negative.
    for (const auto& [rank, share] : {std::pair{1, 100}, {11, 99}, {1000, 0}, {2000, 0}})
        EXPECT_EQ(LingLongRankUI::shareBehind(rank), share) << rank;
}

}  // namespace
