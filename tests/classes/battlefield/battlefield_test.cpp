/*
 * Checks the sums behind a summon bar, the order of a shop's goods, the times of a merchant and
 * the handling of challenges. The first two call plain code. The others run in the world fixture:
 * tell hands in a message as the server would send it, run lets time pass, and the test then reads
 * the world's state or the requests that went out.
 */
#include <gtest/gtest.h>

#include "Classes/battlefield/big_world/big_world_black_market.h"
#include "Classes/battlefield/big_world/hatred.h"
#include "Classes/battlefield/contest/kx_compare_icon.h"
#include "Classes/battlefield/contest/kx_compare_start.h"
#include "Classes/units/actors/npc.h"
#include "Classes/world/big_world_shop_time.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/world/world_test.h"

namespace {

// The next summon is (200 - 50) / 2 = 75 seconds off, and each further slot that holds 2 adds 200
// / 2 = 100: three of them give 275, while {3, 1, 2} stays at 75. The percentage is held to 100. A
// zero size, a zero rate or an empty slot list gives times of 0. The last row's sum needs 64 bits.
TEST(HatredTest, TimesAndBarSurviveAnyNumbers) {
    const struct {
        s32 current, perSummon, gainRate;
        std::vector<u8> slots;
        int percent;
        s64 next, boss;
    } kCases[] = {
        {50, 200, 2, {2, 2, 2}, 25, 75, 275},
        {50, 200, 2, {3, 1, 2}, 25, 75, 75},
        {300, 200, 2, {2, 2}, 100, 0, 100},
        {50, 0, 2, {2, 2}, 0, 0, 0},
        {50, 200, 0, {2, 2}, 25, 0, 0},
        {50, 200, 2, {}, 25, 0, 0},
        {0, 2'000'000'000, 1, {2, 2, 2}, 0, 2'000'000'000, 6'000'000'000},
    };
    for (const auto& c : kCases) {
        const Hatred hatred{c.current, c.perSummon, -1, c.slots, c.gainRate, ""};
        EXPECT_EQ(std::tuple(hatred.percent(), hatred.secondsToNext(), hatred.secondsToBoss()),
                  std::tuple(c.percent, c.next, c.boss));
    }
}

TEST(BigWorldBlackMarketTest, CheapestComeFirstAndEqualOnesMayChangePlaces) {
    std::vector<bigworldshopitems> goods(3);
    for (u32 id = 0; const u32 price : {5, 5, 3}) {
        goods[id].id = id;
        goods[id++].price = price;
    }
    BigWorldBlackMarket::sortShopItem(goods);
    // Ids 0 and 1 both cost 5 and come out swapped, so callers can't rely on equals keeping their
    // order.
    EXPECT_EQ(std::tuple(goods[0].id, goods[1].id, goods[2].id), std::tuple(2u, 1u, 0u));
}

using BattlefieldTest = WorldTest;

// Both numbers must be above zero for him to be still coming; a zero in either means that he is
// there. The last row spells out an empty name, length 0 and the end mark E (69), and that alone
// makes him gone.
TEST_F(BattlefieldTest, MerchantsTimesSayWhereHeIs) {
    const std::pair<const char*, BigWorldShopTime::Phase> kSteps[] = {
        {"s=soon 4=5 4=60", BigWorldShopTime::kComing}, {"s=now 4=0 4=60", BigWorldShopTime::kPresent},
        {"s=odd 4=5 4=0", BigWorldShopTime::kPresent},  {"s=later 4=0 4=0", BigWorldShopTime::kPresent},
        {"2=0 1=69 4=0 4=0", BigWorldShopTime::kGone},
    };
    for (const auto& [wire, phase] : kSteps) {
        tell(0x5427, wire);
        EXPECT_EQ(world().part<BigWorldShopTime>().state, phase) << wire;
    }
}

TEST_F(BattlefieldTest, AMerchantAsksForHisTimesOnceHeIsThere) {
    constexpr u32 kMerchant = 1 << 20;
    dynamic_cast<Npc&>(*addNpc(1, 2, 0)).setUse(kMerchant);
    takeRequests();
    run(10);
    const std::string asked = takeRequests();
    EXPECT_NE(asked.find("5426"), std::string::npos);
    // The first and the last find being the same means that he asked just once in ten seconds.
    EXPECT_EQ(asked.find("5426"), asked.rfind("5426"));
}

TEST_F(BattlefieldTest, ChallengesWaitOutAPlotAndShareOneIcon) {
    world().eventFlag = 1;
    tell(0x3A00, "1=0 s=Yan 8=1 4=100 1=1 1=1");
    tell(0x3A00, "1=0 s=Mei 8=2 4=7200 1=1 1=1");
    run(0.2f);
    EXPECT_EQ(KXCompareStart::getInstance(), nullptr);
    ASSERT_NE(KXCompareIcon::getInstance(), nullptr);
    // Compares the length alone, 8 characters without the closing zero, because the time left runs
    // on.
    EXPECT_EQ(KXCompareIcon::getInstance()->getTimeString().size(), std::size("02:00:00") - 1);

    world().eventFlag = 0;
    run(0.2f);
    const KXCompareStart* const popup = KXCompareStart::getInstance();
    ASSERT_NE(popup, nullptr);
    EXPECT_TRUE(popup->isVisible());
    EXPECT_EQ(shownTexts(popup), std::vector<std::string>{"Mei"}) << "the first may be long over";
}

}  // namespace
