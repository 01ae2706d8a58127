/*
 * Lets a hero meet people, veins and herbs in a test world and checks which requests go out and
 * where he walks. A test places bodies around his home tile, acts through the world, feeds the
 * server's answers in with tell and lets time pass with run. Request codes are read by taking
 * them, so a count covers just what was sent since the last taking. The later tests use the same
 * means for spoils, level celebrations and floor jumps.
 */
#include <iterator>
#include <sstream>

#include "Classes/combat/combat_hooks.h"
#include "Classes/combat/drops.h"
#include "Classes/combat/get_item_lock.h"
#include "Classes/combat/level_ups.h"
#include "Classes/combat/panels/jump_ui.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/tower_flags.h"
#include "tests/classes/world/world_test.h"
#include "tests/support/stopped_clock.h"

namespace {

class InteractionTest : public WorldTest {
  protected:
    InteractionTest() { menus.clear(); }
    // Both are reached without an object, so what one test leaves in them would otherwise meet the
    // next.
    ~InteractionTest() override {
        GetItemLock::release();
        JumpToNextFlags::clearJump();
    }

    /// How often this request went out since the last look.
    static int takeCount(const std::string& code) {
        // Compares whole words, not parts of them. Taking empties the log, so codes other than the
        // one asked for are lost as well.
        std::istringstream codes(takeRequests());
        return static_cast<int>(std::count(std::istream_iterator<std::string>(codes), {}, code));
    }
    /// With ten of item 5.
    static Unit* addVein(int dx) {
        return addBody(idOf(EntityId::kMaterial, 1), kHomeX + dx, kHomeY,
                       "s=Vein 2 2=4002 1=1 s=Mining 2=10 4 4 1=2 1=1 4=5 2=10 2=10");
    }
    static Unit* addHerb(u32 number, int dx) {
        return addBody(idOf(EntityId::kMaterial, number), kHomeX + dx, kHomeY,
                       "s=Herb 2 2=4001 1=1 s=Picking 2=10 4 4 1=0");
    }
    static bool isScreenDark() { return GameScene::getInstance()->getChildByTag(5960); }

    // Static because the hook's function captures nothing, which is why the constructor has to
    // empty it for each test.
    inline static std::vector<PlayerMenu> menus;
    const HookFilling<void(const PlayerMenu&)> menuHook{combatHooks::openPlayerMenu,
                                                        [](const PlayerMenu& menu) { menus.push_back(menu); }};
};

TEST_F(InteractionTest, TheHeroWalksUpToAnNpcButNotToAPlayer) {
    hero().setAim(addNpc(1, 4, 0));
    world().doOk(false);
    EXPECT_TRUE(hero().isFollowTarget());

    // At 19 tiles he is far out of reach, yet from the portrait his menu opens without a step
    // towards him.
    hero().setAim(addPlayer(2, 19, 0));
    world().doOk(/*fromPortrait=*/true);
    EXPECT_FALSE(hero().isFollowTarget());
    ASSERT_EQ(menus.size(), 1u);
    EXPECT_EQ(menus[0].roleId, 2u);
    EXPECT_EQ(menus[0].entries, (std::vector{0, 1, 4})) << "neither teams nor friends are unlocked";
}

TEST_F(InteractionTest, NobodyIsLookedAtInTheSecretRealms) {
    hero().setAim(addPlayer(2, 1, 0));
    store().mapInstance = 602;
    world().doOk(false);
    world().doOk(true);
    EXPECT_TRUE(menus.empty());
    EXPECT_EQ(takeCount("2206"), 0);
    // Shows that the player was within reach all along: the same call now sends its request, so
    // the silence before came from the map instance.
    store().mapInstance = 0;
    world().doOk(false);
    EXPECT_EQ(takeCount("2206"), 1);
}

TEST_F(InteractionTest, HeRunsToATappedVeinFromUnderARestingThumb) {
    Unit* const vein = addVein(8);
    // The thumb points left while the vein lies eight tiles to the right, so following it means
    // that the tap has won over the wheel.
    MainUI::getInstance()->getTouchWheel()->moveLeft();
    world().spriteTouched(vein, {});
    run(0.5f);
    EXPECT_EQ(hero().getAim(), vein);
    EXPECT_TRUE(hero().isFollowTarget());
}

TEST_F(InteractionTest, OneRequestToGatherWaitsForItsAnswer) {
    Unit* const vein = addVein(1);
    world().doInteract(&hero(), vein);
    world().doInteract(&hero(), vein);
    EXPECT_EQ(takeCount("910E"), 1);
    // A refusal is an answer too and frees the next request. The first one was already taken by
    // the count above, so one is expected again.
    tell(0x910F, "s=No", 1);
    world().doInteract(&hero(), vein);
    EXPECT_EQ(takeCount("910E"), 1);
}

TEST_F(InteractionTest, WhoGathersByHimselfRestsAfterARefusal) {
    const StoppedClock clock;
    world().doInteract(&hero(), addVein(1));
    hero().setAim(addVein(1));
    // Drops the request that doInteract has just sent, or the zero below could not hold.
    takeRequests();
    tell(0x910F, "s=Full", 1);
    run(2);
    EXPECT_EQ(takeCount("910E"), 0);
    engine::clock::advance(3);
    run(1);
    EXPECT_EQ(takeCount("910E"), 1);
}

// He stands still for three seconds after the answer and obeys the thumb by the fifth, though no
// word of a yield ever arrives.
TEST_F(InteractionTest, AThumbIsHeardAgainWhenNothingComesOfAGathering) {
    const u64 vein = addVein(1)->getUnitId();
    MainUI::getInstance()->getTouchWheel()->moveDown();
    tell(0x910F, word(8, vein) + "s 1=0");  // he has gone before it came
    run(3);
    EXPECT_FALSE(hero().moveData.moving) << "what he has gathered may be late";
    run(2);
    EXPECT_TRUE(hero().moveData.moving);
}

/// The server has both his bar and what comes of it some time before he does.
TEST_F(InteractionTest, WhoHasPickedAHerbWaitsUntilItIsGone) {
    const StoppedClock clock;
    // Ids are kept instead of pointers, since the herb is to vanish during the test and is looked
    // up afresh for each use.
    const u64 herb = addHerb(1, 1)->getUnitId();
    const u64 next = addHerb(2, 2)->getUnitId();
    const auto taps = [herb] {  // the first one aims, and each lifted finger stops what he does by himself
        for (int i = 0; i < 2; ++i) {
            world().touchEnd({});
            world().spriteTouched(world().getSpFromId(herb), {});
        }
    };
    // Begins a gathering and has it granted, then empties the log so that the counts below see
    // only what the taps bring about.
    const auto picks = [&] {
        world().doInteract(&hero(), world().getSpFromId(herb));
        tell(0x910F, word(8, herb) + "s 1=0");
        takeRequests();
    };
    picks();
    taps();
    run(1.5f);
    EXPECT_LE(hero().gather.left, 0);
    taps();
    run(0.5f);
    tell(0x9010, word(8, herb) + "2 1=0");
    taps();
    run(0.5f);
    EXPECT_EQ(takeCount("910E"), 0) << "it may still be there, but he has it";
    // Now the herb itself goes. His aim passes to the second one, and the single request counted
    // below is the first since the picking began.
    tell(0x9007, word(8, herb) + "2 2 1");
    run(0.5f);
    EXPECT_EQ(hero().getAim(), world().getSpFromId(next));
    EXPECT_EQ(takeCount("910E"), 1);
}

TEST_F(InteractionTest, WhatNeverComesOfAGatheringIsAskedForAgain) {
    const StoppedClock clock;
    const u64 herb = addHerb(1, 1)->getUnitId();
    world().doInteract(&hero(), world().getSpFromId(herb));
    tell(0x910F, word(8, herb) + "s 1=0");
    takeRequests();
    run(3.5f);
    EXPECT_EQ(takeCount("910E"), 0);
    run(1.5f);
    EXPECT_EQ(takeCount("910E"), 1);
}

TEST_F(InteractionTest, WhoIsSentElsewhereBeforeAGatheringBeginsGoesThereUnlessItHoldsHim) {
    const KXPoint elsewhere = tileCentre(kHomeX - 3, kHomeY);
    // The locking kind has to come first: after the plain one he has reached the other tile, and a
    // hero already standing there could not show that he was held back.
    for (const s8 kind : {InteractMetiral::kLocking, InteractMetiral::kPlain}) {
        auto* const herb = dynamic_cast<InteractMetiral*>(addHerb(1, 1));
        herb->setAniType(kind);
        world().doInteract(&hero(), herb);
        errands::send(world(), {.map = store().mapId, .tileX = kHomeX - 3, .tileY = kHomeY}, errands::Way::Own);
        tell(0x910F, word(8, herb->getUnitId()) + "s 1=0");
        run(2);
        EXPECT_EQ(hero().getPosition() == elsewhere, kind == InteractMetiral::kPlain);
    }
}

// Each answer takes three of item 5, so the count runs 10, 7, 4, 1 and then stays at 0 for the
// last two, where plain subtraction would give -2 and -5.
TEST_F(InteractionTest, GatheringRepeatsFourTimesAndNeverCountsBelowZero) {
    auto* const vein = dynamic_cast<InteractMetiral*>(addVein(1));
    for (int i = 0; i < 6; ++i) tell(0x9010, word(8, vein->getUnitId()) + "2 1=2 1=1 1=0 4=5 s=Ore 2=3");
    EXPECT_EQ(takeCount("910E"), 4);
    EXPECT_EQ(vein->entries.at(0).count, 0);
}

// 40000 is above 32767, so an id squeezed through a signed 16-bit value would come out as -25536.
// The second message breaks off after its string and must leave the list with its one item.
TEST_F(InteractionTest, SpoilsKeepAllBitsOfTheirIds) {
    tell(0x43B0, "4=1 s=Ring 2=5 4=9 2=2 4=40000 1=1");
    tell(0x43B0, "4=1 s=Cut");
    const auto& items = world().part<TempBag>().items;
    ASSERT_EQ(items.size(), 1u);
    EXPECT_EQ(items[0].itemId, 40000u);
    EXPECT_TRUE(items[0].special);
}

TEST_F(InteractionTest, ALevelFromATaskWaitsForItsDots) {
    world().part<LevelUps>().taskFinished = store().levelUpEffectPlaying = true;
    tell(0x3505, "8=100 8=100");
    tell(0x3502, "2=2 4=200 4=200 4=50 4=50 8=0 8=300");
    world().celebrateLevel();
    // The celebration is held back for more than 1.5 seconds but starts before 2.2, and it is
    // over, with its flag cleared, by 6.2.
    run(1.5f);
    EXPECT_FALSE(isScreenDark());
    run(0.7f);
    EXPECT_TRUE(isScreenDark());
    run(4);
    EXPECT_FALSE(isScreenDark());
    EXPECT_FALSE(store().levelUpEffectPlaying);
}

TEST_F(InteractionTest, ATaskWithoutALevelHoldsNoLaterOneBack) {
    world().part<LevelUps>().taskFinished = store().levelUpEffectPlaying = true;
    tell(0x3505, "8=10 8=10");
    // Longer than the 2.2 seconds within which a waiting level would have shown. The celebration
    // after it must darken the screen at once, without another run.
    run(2.5f);
    world().celebrateLevel();
    EXPECT_TRUE(isScreenDark());
}

TEST_F(InteractionTest, AFloorJumpEndsInAChangeOfTheMap) {
    store().mapInstance = 601;
    JumpToNextFlags::jumpToHigh = JumpToNextFlags::isExist = true;
    ASSERT_TRUE(openPanel("JumpUI"));
    // The jump is held until canLeave is set, then 4D03 goes out within a tenth of a second. The
    // map request 9004 follows between 2.5 and 4 seconds after the experience has come.
    run(1.7f);
    JumpUI::canLeave = true;
    run(0.1f);
    EXPECT_EQ(takeCount("4D03"), 1);
    tell(0x3505, "8=10 8=10");
    run(2.5f);
    EXPECT_EQ(takeCount("9004"), 0);
    run(1.5f);
    EXPECT_EQ(takeCount("9004"), 1);
}

}  // namespace
