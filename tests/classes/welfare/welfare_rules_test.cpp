/*
 * Tests rules of the welfare screens that need no screen: the order of activities, reading
 * achievements and rank titles, and how a reel comes to rest. Lists and texts go straight into the
 * functions, and the reel is stepped by hand until it reports that it stands still.
 */
#include <gtest/gtest.h>

#include "Classes/store/achievement_records.h"
#include "Classes/welfare/achievements/achievement_reader.h"
#include "Classes/welfare/activites_ui.h"
#include "Classes/welfare/luck/reel.h"
#include "Classes/welfare/rankings/rank_records.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

TEST(ActivityList, ReordersInOnePass) {
    // One pass is no full sort: keys 0 1 2 end as 1 2 0. The expected orders agree with a pass in
    // which each place swaps with the first larger key behind it, so 1 1 2 0 gives 2 1 0 3, and
    // equal keys stay put.
    const struct {
        std::vector<int> keys;
        std::vector<std::size_t> order;
    } kCases[] = {{{}, {}}, {{0}, {0}}, {{0, 1, 2}, {1, 2, 0}}, {{1, 1, 2, 0}, {2, 1, 0, 3}}, {{2, 2, 1}, {0, 1, 2}}};
    for (const auto& c : kCases) EXPECT_EQ(ActivitesUI::reorder(c.keys), c.order);
}

TEST(Achievements, AListThatIsCutShortChangesNothing) {
    const std::string row = "4=9 4 2 s=Hunter s 4 4 1 4 4 4 1";
    sAchievementData data;
    readAchievementList(receivedPackage(0, 0, WireText("4=1 2=1 " + row).bytes).get(), data);
    // Announces three rows and brings two. Nothing of it may stick, not even the new type 2 that
    // was read before the rows ran out.
    readAchievementList(receivedPackage(0, 0, WireText("4=2 2=3 " + row + " " + row).bytes).get(), data);
    EXPECT_EQ(data.curTypeId, 1u);
    ASSERT_EQ(data.subInfos.size(), 1u);
    EXPECT_EQ(data.subInfos[0].subName, "Hunter");
}

// Counts the steps that still moved. The limit of 10000 turns a spin that never rests into a
// failed expectation and not a hang.
int framesToRest(ReelSpin& spin) {
    int frames = 0;
    while (frames < 10000 && spin.step()) ++frames;
    return frames;
}

// With some heights the steps never meet the target exactly.
TEST(Reel, RestsOnItsTargetWhateverTheHeightOfACell) {
    for (const int height : {1, 60, 64, 75, 80, 81}) {
        for (int cell = 0; cell < 8; ++cell) {
            // The strip is eight cells long, and each of them serves as target once.
            ReelSpin spin{.cellHeight = height, .length = 8 * height, .target = cell * height};
            EXPECT_LT(framesToRest(spin), 240) << height;
            EXPECT_EQ(spin.offset, cell * height) << height;
        }
    }
}

TEST(Reel, RestsAfterSixFramesWithoutATarget) {
    ReelSpin empty;
    EXPECT_EQ(framesToRest(empty), 6);
}

TEST(RankTitles, KeepTheirDefaultsForWhatIsMissingOrOfAnotherType) {
    const auto titles = parseRankTitles(R"([{"id":4,"title":"A","childTitle":[{"id":0,"title":"a"},{"id":"x"}]},
                                            {"title":7,"childTitle":"none"}, 3])");
    // The bare 3 is no object but still takes a place with default values, so the positions match
    // those in the text.
    ASSERT_EQ(titles.size(), 3u);
    ASSERT_EQ(titles[0].childTitle.size(), 2u);
    EXPECT_EQ(titles[0].id, 4);
    EXPECT_EQ(titles[0].childTitle[0].title, "a");
    EXPECT_EQ(titles[0].childTitle[1].id, -1);
    EXPECT_EQ(titles[1].title, "");
    EXPECT_TRUE(titles[1].childTitle.empty());
    EXPECT_EQ(titles[2].id, -1);
    // An object in place of the outer list gives no titles at all.
    EXPECT_TRUE(parseRankTitles(R"({"id":1})").empty());
}

}  // namespace
