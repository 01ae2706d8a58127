#include <gtest/gtest.h>

#include "Classes/growth/cube/change_num_action.h"
#include "Classes/growth/cube/kx_magic_cube.h"
#include "Classes/growth/fashion/fashion_preview.h"
#include "Classes/growth/spirit/fight_sprite_data.h"
#include "engine/nodes/digit_label.h"
#include "tests/classes/world/world_test.h"

namespace {

TEST(SpiritLevelTest, TheTenthStarBelongsToItsOwnStage) {
    const struct {
        int progress, stage, star;
    } kCases[] = {{0, 1, 0}, {10, 1, 10}, {11, 2, 1}, {15, 2, 5}, {20, 2, 10}};
    for (const auto& c : kCases) {
        const SpiritLevel level = SpiritLevel::ofProgress(c.progress);
        EXPECT_EQ(std::pair(level.stage, level.star), std::pair(c.stage, c.star)) << c.progress;
    }
}

TEST(CubeBarTest, ItRunsToTheEndAndStartsAgainAfterALevelUp) {
    std::vector<float> shown{94};
    while (shown.back() != 3 && shown.size() < 20) shown.push_back(CubeView::nextExpPercent(shown.back(), 3));
    EXPECT_EQ(shown, (std::vector<float>{94, 96, 98, 100, 0, 2, 3}));
    EXPECT_EQ(CubeView::nextExpPercent(3, 3), 3);
}

TEST(CubeBarTest, ItIsFullAtTheTopLevel) {
    MagicCubeData cube;
    cube.cubeMaxExp = 0;
    EXPECT_EQ(cube.expPercent(), 100);
}

TEST(CubeTimeTest, NoHourIsLost) {
    EXPECT_EQ(KXMagicCube::timeToString(59, false), "00:59");
    EXPECT_EQ(KXMagicCube::timeToString(59, true), "00:00:59");
    EXPECT_EQ(KXMagicCube::timeToString(3700, false), "01:01:40");
    EXPECT_EQ(KXMagicCube::timeToString(90000, true), "25:00:00");
}

TEST(FashionTallyTest, MarksCoverWholeStepsOnly) {
    const struct {
        s32 marked;
        int levels;
        s64 needed;
    } kCases[] = {{50, 0, 50}, {100, 1, 200}, {299, 1, 1}, {300, 2, 0}, {999, 2, 0}};
    for (const auto& c : kCases) {
        FashionCompResponse info;
        info.steps = {{100, 5}, {200, 10}};
        info.candidates.resize(2);
        info.candidates[0].exp = 1000;
        info.candidates[1].exp = c.marked;
        info.candidates[1].pending = true;
        EXPECT_EQ(fashionPreview::tally(info), c.needed) << c.marked;
        EXPECT_EQ(info.levelsGained, c.levels) << c.marked;
    }
}

using RollingNumberTest = WorldTest;

TEST_F(RollingNumberTest, ACopyCountsTowardsItsEndAndMeetsIt) {
    const struct {
        s64 from, to;
        float progress;
        const char* shown;
    } kCases[] = {
        {100, 500, 0.5f, "300"},
        {7, 10, 0.34f, "8"},
        {500, 100, 0.999f, "101"},
        {0, 16777217, 1, "16777217"},
        {2'000'000'000, 3'000'000'001, 1, "3000000001"},
    };
    const engine::Ref<engine::DigitLabel> digits = engine::DigitLabel::create("", "num/4.png", 20, 28, '0');
    for (const auto& c : kCases) {
        ChangeNumAction* const roll = ChangeNumAction::create(1.2f, c.from, c.to)->copy();
        roll->startWithTarget(digits.get());
        roll->update(c.progress);
        EXPECT_EQ(digits->getString(), c.shown);
    }
}

}  // namespace
