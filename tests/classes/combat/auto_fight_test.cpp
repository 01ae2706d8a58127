/*
 * Checks the automatic hunter: which skills he tries, what makes him pause, whom he aims at, and
 * when he drinks potions. Tests set up monsters, players and skills around the hero and let time
 * pass by run, for the whole world, or by update, for the hunter alone. The results show in the
 * hero's aim, in a skill's cooldown, which is above zero once used, or in the requests sent.
 */
#include "Classes/combat/auto_fight.h"

#include "Classes/combat/defend_self_ai.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "tests/classes/combat/fight_test.h"
#include "tests/support/stopped_clock.h"

namespace {

// Every test begins with the hunt already on and with skills allowed, so an idle hero is the
// result of what the test itself did.
struct AutoFightTest : FightTest {
    AutoFightTest() {
        store().getProtectionAI()->setCanUseSkill(true);
        store().autoFightActionStart(false);
    }
    static AutoFight& fight() { return *store().getAutoFightkAI(); }
    static std::vector<u32> order() {
        std::vector<u32> ids;
        for (const auto& skill : fight().getSkills()) ids.push_back(skill->id);
        return ids;
    }
};

TEST_F(AutoFightTest, TriesTheHighestSlotsFirstAsFarAsTheStoryHasOpenedThem) {
    // Ids are 100 plus the slot, so the order reads as slots. Slot 23 comes last in spite of its
    // number, and 22 is not tried at all.
    for (const unsigned slot : {0, 1, 5, 9, 22, 23}) learn(slot, 100 + slot)->setIsFightSprite(slot == 9);
    EXPECT_EQ(order(), (std::vector<u32>{105, 123}));
    fight().setSoulSkill(true);
    // Before the story has opened it, switching the soul skill on has no effect.
    EXPECT_FALSE(fight().getSoulSkill());
    store().playedPlots = {4, 81, 120};
    // The list is built anew with the plots played: 109, the sprite's skill, now leads, and it
    // drops out again when the soul skill is switched off.
    fight().initFast();
    EXPECT_EQ(order(), (std::vector<u32>{109, 105, 101, 100, 123}));
    fight().setSoulSkill(false);
    EXPECT_EQ(order(), (std::vector<u32>{105, 101, 100, 123}));
}

TEST_F(AutoFightTest, StandsStillWhileAnyReasonHolds) {
    addMonster(1, 2, 0);
    fight().stop(AutoFight::kMapChange);
    fight().stop(AutoFight::kJoystick);
    // Reasons are remembered, not counted: two stops for the joystick need one start. Neither the
    // other reason's start nor resumeAI lifts it.
    fight().stop(AutoFight::kJoystick);
    fight().start(AutoFight::kMapChange);
    fight().resumeAI();
    run(1);
    EXPECT_EQ(hero().getAim(), nullptr);
    fight().start(AutoFight::kJoystick);
    run(1);
    EXPECT_NE(hero().getAim(), nullptr);
}

TEST_F(AutoFightTest, WhoCannotBeLedNeitherHuntsNorAnswersTheAttackButton) {
    addMonster(1, 2, 0);
    learn(User::kPlainAttackSlot, 11);
    hero().inFlight = true;
    run(1);
    // While he is in flight, the attack button must not choose an aim for him either.
    world().doOk(/*fromPortrait=*/false);
    EXPECT_EQ(hero().getAim(), nullptr);
    hero().inFlight = false;
    run(1);
    EXPECT_NE(hero().getAim(), nullptr);
}

TEST_F(AutoFightTest, WhoIsSentAwayHuntsNoMoreUntilHeIsThere) {
    addMonster(1, 2, 0);
    learn(User::kPlainAttackSlot, 11);
    // With the clock stopped, the eleven seconds added below decide when the unanswered errand is
    // given up.
    const StoppedClock clock;
    world().setAutoRun(101, 1, 2, 0, "", 0);
    run(1);
    EXPECT_EQ(store().errand.map, 101);
    engine::clock::advance(11);  // without an answer
    run(1);
    EXPECT_EQ(store().errand.map, 0);
}

TEST_F(AutoFightTest, WhoGoesToTalkGetsThere) {
    addMonster(1, 2, 0);
    Unit* const elder = addNpc(2, -9, 0);
    hero().setAim(elder);
    world().doOk(/*fromPortrait=*/false);
    run(1);
    EXPECT_EQ(hero().getAim(), elder);
    // The elder stands to the left and the monster to the right, so being more than two tiles left
    // shows that he walked to the talk.
    EXPECT_LT(hero().getPositionX(), tileCentre(kHomeX - 2, 0).x);
}

TEST_F(AutoFightTest, WhoCantGetToATalkGoesOnHunting) {
    Unit* const slime = addMonster(1, 2, 0);
    hero().setAim(addNpc(2, -9, 0));
    GameMap& map = *world().getGameMap();
    // Closes a whole column between him and the one he wants to talk to, leaving no way round.
    for (u32 y = 0; y < map.getMapTileHeightNum(); ++y) map.setBlocked(kHomeX - 4, static_cast<int>(y), true);
    world().doOk(/*fromPortrait=*/false);
    run(3);
    EXPECT_EQ(hero().getAim(), slime);
}

// Role 20 is no enemy and role 21 is a protected one; from either the hunt has to pass on to the
// slime.
TEST_F(AutoFightTest, AChosenPlayerWhoCannotBeAttackedDoesNotHoldTheHunt) {
    Unit* const slime = addMonster(1, 2, 0);
    Player* const sheltered = addPlayer(21, 1, 0, /*enemy=*/true);
    sheltered->setPVPFlag(Player::kProtected);
    for (Player* const other : {addPlayer(20, 1, 0), sheltered}) {
        hero().setAim(other);
        hero().followSet = true;
        run(1);
        EXPECT_EQ(hero().getAim(), slime) << other->getRoleId();
    }
}

TEST_F(AutoFightTest, NeverAsksAProtectedHeroAboutThePlayerWhoKilledHim) {
    learn(User::kPlainAttackSlot, 11);
    hero().setAim(addPlayer(20, 1, 0, /*enemy=*/true));
    hero().followSet = true;
    hero().setPVPFlag(Player::kProtected | Player::kReviveProtection);
    run(1);
    // A protected hero who attacks a player by hand is asked first; the hunter must not open that
    // question by himself.
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
    const Unit* const slime = addMonster(1, 2, 0);
    run(1);
    EXPECT_EQ(hero().getAim(), slime);
}

// Slot 21 holds a skill for anybody and slot 20 a soul skill still cooling down. Both are passed
// over, and the cooldown of the plain attack shows that its turn came.
TEST_F(AutoFightTest, PassesOverSkillsThatWouldStrikeNobody) {
    const StoppedClock clock;
    hero().setAim(addMonster(1, 1, 0));
    SkillFast* const attack = learn(User::kPlainAttackSlot, 11);
    learn(21, 12, SkillFast::kAtAnybody);
    SkillFast* const soul = learn(20, 13);
    soul->setType(Fast::kSoulSkill);
    soul->setCdNow(5);
    fight().update(0.3f);
    run(0.1f);
    EXPECT_GT(attack->getCdNow(), 0);
}

TEST_F(AutoFightTest, RestsWhileHeSits) {
    addMonster(1, 2, 0);
    hero().changeToSitting();
    run(1);
    EXPECT_EQ(hero().getAim(), nullptr);
}

TEST_F(AutoFightTest, WhoKeepsOutOfWarsGivesUpAtOnce) {
    for (const bool warFree : {false, true}) {
        store().getProtectionAI()->setWarfreeFunction(warFree);
        tell(0x3702, "");
        // The flag serves as the expected number: no request when it is off, one when it is on.
        EXPECT_EQ(countOf(takeRequests(), "3701"), warFree);
    }
}

TEST_F(AutoFightTest, APauseEndsFiveSecondsAfterTheStory) {
    fight().pauseAI();
    world().eventFlag = 1;
    // A minute during the story doesn't count. The five seconds start after it, and at exactly
    // five the pause still holds.
    fight().update(60);
    world().eventFlag = 0;
    fight().update(5);
    EXPECT_TRUE(fight().isPaused());
    fight().update(0.3f);
    EXPECT_FALSE(fight().isPaused());
}

TEST_F(AutoFightTest, APressedSkillComesFirstUnlessItHasLeftTheSlots) {
    fight().setCanUseSkill(false);
    fight().setFast(learn(5, 11, SkillFast::kAtSelf));
    // Takes the pressed skill out of its slot before it is used. The new skill in that slot must
    // not inherit the press, so its cooldown stays 0 until it is pressed itself.
    hero().changeFast(nullptr, 5);
    fight().update(0.3f);
    SkillFast* const skill = learn(5, 11, SkillFast::kAtSelf);
    fight().update(0.3f);
    EXPECT_EQ(skill->getCdNow(), 0);
    fight().setFast(skill);
    fight().update(0.3f);
    EXPECT_GT(skill->getCdNow(), 0);
}

TEST_F(AutoFightTest, WalksBackOnlyInInstancesThatAreNoDungeons) {
    for (const auto& [kind, asks] : {std::pair{0, 0}, {1, 0}, {2, 1}}) {
        store().mapKind = static_cast<u8>(kind);
        fight().setOrigin(10, 10);
        // Two updates bring a single request, so he doesn't ask again while on his way.
        for (int i = 0; i < 2; ++i) fight().update(1);
        EXPECT_EQ(countOf(takeRequests(), "9300"), asks) << kind;
    }
}

// The left edge itself is outside: 289 is covered and 288 is not. A range moves the area away from
// the hero, so that 384 is in and 340 is out. The height runs forward, which is why 3 by 7 reaches
// 460 and 7 by 3 doesn't.
TEST(AutoFightArea, LiesInFrontOfTheHero) {
    const struct {
        float width, height;
        u8 range;
        KXPoint aim;
        bool covered;
    } kCases[] = {{3, 3, 0, {289, 330}, true},  {3, 3, 0, {288, 330}, false}, {3, 3, 0, {352, 330}, false},
                  {1, 3, 0, {330, 330}, false}, {3, 3, 2, {384, 330}, true},  {3, 3, 2, {340, 330}, false},
                  {3, 7, 2, {460, 330}, true},  {7, 3, 2, {460, 330}, false}};
    for (const auto& c : kCases) {
        SkillFast skill;
        skill.size = {c.width, c.height};
        skill.targetRange = c.range;
        EXPECT_EQ(AutoFight::isInArea(skill, {330, 330}, c.aim), c.covered) << c.aim.x << " in " << c.width;
    }
}

// 509 of 1000 is low enough and 510 isn't. Six updates make 1.8 seconds, enough for one potion at
// once and another a second later. A maximum of 0 must not be divided by, and 43,000,000 times 100
// no longer fits into 32 bits, where it would wrap to a tiny share.
TEST_F(AutoFightTest, DrinksAtTheThresholdAndThenWaitsASecond) {
    store().packsack = engine::Ref<PacksackResponse>::adopt(new PacksackResponse(true));
    DefendSelfAI& defence = *store().getProtectionAI();
    defence.getItem(0)->on = true;
    const struct {
        u32 hp, maxHp;
        int potions;
    } kCases[] = {{510, 1000, 0}, {509, 1000, 2}, {0, 0, 0}, {43000000, 50000000, 0}};
    for (const auto& c : kCases) {
        hero().setHP(c.hp);
        hero().setMaxHP(c.maxHp);
        // Clears the wait that the row before may have left.
        defence.setItemCD(0);
        for (int i = 0; i < 6; ++i) defence.update(0.3f);
        EXPECT_EQ(countOf(takeRequests(), "2A02"), c.potions) << c.hp;
    }
}

}  // namespace
