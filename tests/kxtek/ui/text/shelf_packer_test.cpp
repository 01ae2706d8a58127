/*
 * Takes and gives back rectangles of random size in a ShelfPacker of 200 by 200, shadowed by a map
 * with one flag per cell. A place may set only free cells and clear only taken ones, so an overlap
 * shows at once. In the end the emptied packer must offer its whole area as one place.
 */
#include "kxtek/ui/text/shelf_packer.h"

#include <gtest/gtest.h>

#include <random>

namespace {

using Place = ShelfPacker::Place;

TEST(ShelfPackerTest, PlacesNeverOverlapAndAllComeBack) {
    constexpr int kSide = 200;
    std::mt19937 random(5);
    // Gives 1 to most, not 0, so no side is empty.
    const auto upTo = [&random](int most) { return static_cast<int>(random() % static_cast<unsigned>(most)) + 1; };
    ShelfPacker packer(kSide, kSide);
    std::vector<Place> taken;
    std::vector<bool> used(kSide * kSide);
    const auto mark = [&used](const Place& place, bool on) {
        for (int y = place.y; y < place.y + place.height; ++y) {
            for (int x = place.x; x < place.x + place.width; ++x) {
                ASSERT_TRUE(x < kSide && y < kSide && used[static_cast<std::size_t>(y * kSide + x)] != on);
                used[static_cast<std::size_t>(y * kSide + x)] = on;
            }
        }
    };
    for (int round = 0; round < 20000; ++round) {
        // Rounds 0 to 4999 and 10000 to 14999 ask for sides up to 40, the others for sides up to
        // 12.
        const int largest = round / 5000 % 2 ? 12 : 40;  // the fashion in sizes changes
        if (const auto place = packer.take(upTo(largest), upTo(largest))) {
            mark(*place, true);
            taken.push_back(*place);
            // Three in four successes go straight on. Otherwise, and whenever nothing fits, one to
            // four places go back.
            if (upTo(4) > 1) continue;
        }
        for (int i = upTo(4); i > 0 && !taken.empty(); --i) {
            std::swap(taken[random() % taken.size()], taken.back());
            mark(taken.back(), false);
            packer.giveBack(taken.back());
            taken.pop_back();
        }
        // A failed ASSERT_TRUE in mark only leaves the lambda, so the loop has to stop the test
        // itself.
        ASSERT_FALSE(HasFatalFailure()) << "round " << round;
    }
    EXPECT_FALSE(packer.isEmpty());
    for (const Place& place : taken) packer.giveBack(place);
    EXPECT_TRUE(packer.isEmpty());
    EXPECT_TRUE(packer.take(kSide, kSide));
    EXPECT_FALSE(packer.take(1, 1));
}

}  // namespace
