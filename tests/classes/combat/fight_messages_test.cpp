/*
 * Checks what the fight messages do to the units, and whom the hero aims at. Most tests place
 * units around him, hand in a message as bytes and look at aims, casts, health or the nodes shown.
 * A message starts with the eight-byte id of the unit it is about, and sizes and values follow in
 * order. World tests that depend on age stop the clock and move it by hand.
 */
#include "Classes/settings/public_const.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/effects/num_effect_show.h"
#include "Classes/units/things/fly_skill.h"
#include "Classes/units/things/interact_metiral.h"
#include "tests/classes/combat/fight_test.h"
#include "tests/support/stopped_clock.h"

namespace {

struct FightMessagesTest : FightTest {
    // The setting belongs to the whole program and would otherwise reduce the effects in later
    // tests.
    ~FightMessagesTest() override { PublicConst::getInstance()->skillLimited = false; }

    static std::string id(const Unit* unit) { return word(8, unit->getUnitId()); }
    static void attack(const Unit* attacker, const Unit* target, u32 skill = 250) {
        tell(0x9104, id(attacker) + id(target) + word(4, skill) + "2=47 2=27 1=6");
    }
    // The 5 is the number under which the unit's state is found again later.
    static void buff(const Unit* unit) { tell(0x9108, id(unit) + "8=5 1=0 4=1 4=1 2=0 s 2=1 2=0 2=2009 2=0 4=0"); }
};

// Tiles are 32 wide, so three of them are 96: that range still reaches, and 95 doesn't. The
// monsters at 3 and -3 are equally far, and the one added first wins. The dead one and the npc are
// nearer but don't count.
TEST_F(FightMessagesTest, TheNearestEnemyIsTheFirstOfThoseWithinRange) {
    addNpc(1, 1, 0);
    Player* const ann = addPlayer(8, 0, 1, /*enemy=*/true);
    static_cast<Monster*>(addMonster(2, 0, -1))->setDead(true);
    Unit* const first = addMonster(3, 3, 0);
    addMonster(4, -3, 0);
    EXPECT_EQ(world().getTargetToNearEnemy(&hero(), 96, 2), first);
    EXPECT_EQ(world().getTargetToNearEnemy(&hero(), 95, 2), nullptr);
    EXPECT_EQ(world().getRandomTargetToNearEnemy(&hero(), 95, 2), ann);
    EXPECT_EQ(world().getTargetToNearEnemy(&hero(), 96, 1), ann);
    ann->setPVPFlag(Player::kProtected);
    EXPECT_EQ(world().getTargetToNearEnemy(&hero(), 96, 1), nullptr);
}

// Three nearer units are no targets: a monster of type 1, his own cart, and a player who has just
// ceased to be an enemy. The slime is farthest and is still the one chosen.
TEST_F(FightMessagesTest, TheAttackButtonPassesOverWhomItCannotStrike) {
    learn(User::kPlainAttackSlot, 11);
    static_cast<Monster*>(addMonster(1, 1, 0))->setType(1);
    addMonster(2, 0, 1)->relation = 1;  // his cart
    Player* const ann = addPlayer(8, 1, 1, /*enemy=*/true);
    tell(0x9400, id(ann) + "1=1 1=0 1=0 1=0");  // not any more
    Unit* const slime = addMonster(3, 3, 0);
    world().doOk(/*fromPortrait=*/false);
    EXPECT_EQ(hero().getAim(), slime);
    hero().removeAim();
    EXPECT_TRUE(world().changeTargetToNearEnemy(200, GameWorld::kMonstersAndMore));
    EXPECT_EQ(hero().getAim(), slime);

    hero().removeAim();
    // With fighting allowed on the map and the message's first byte back at 0, Ann becomes a
    // target again and is nearer than the slime.
    store().mapPkAllowed = true;
    tell(0x9400, id(ann) + "1=0 1=0 1=0 1=0");
    world().doOk(/*fromPortrait=*/false);
    EXPECT_EQ(hero().getAim(), ann);
}

TEST_F(FightMessagesTest, NoEnemyIsTakenForAnAimUntilHeHasStoppedGathering) {
    addMonster(3, 1, 0);
    const engine::Ref<InteractMetiral> vein = InteractMetiral::initInteractMetiral();
    vein->setUId(idOf(EntityId::kMaterial, 4));
    vein->setAniType(InteractMetiral::kStocked);
    // One piece takes half a second, so 0.7 seconds finish it; even then he counts as gathering.
    vein->setInteractTime(0.5f);
    world().addSp(vein.get(), /*listed=*/true, 3);
    const auto goesOn = [this] { run(0.7f); };  // with the next piece, once the server has told of this one
    const auto isRefused = [] { tell(0x910F, "s=Gone", 3); };
    const auto isBrokenOff = [&] { tell(0x910A, id(vein.get())); };
    const auto attacks = [] { hero().cancelSkill(); };
    const auto dies = [] { tell(0x9903, id(&hero()) + word(8, 0)); };
    const auto veinGoes = [&] { world().spRemove(vein->getUnitId()); };
    const struct {
        std::function<void()> event;
        bool stops;
    } kCases[] = {{goesOn, false}, {isRefused, true}, {isBrokenOff, true},
                  {attacks, true}, {dies, true},      {veinGoes, true}};
    for (const auto& c : kCases) {
        hero().removeAim();
        hero().setGathering(vein.get());
        c.event();
        // A new aim is found exactly when the event has ended the gathering. The difference of
        // addresses prints the row's number.
        EXPECT_EQ(world().changeTargetToNearEnemy(96, 2), c.stops) << &c - kCases;
        // Gets him up again after the row in which he dies, so the next one starts with a living
        // hero.
        hero().reborn();
    }
}

TEST_F(FightMessagesTest, TheDeadDoNothingMore) {
    for (UnitSprite* const unit : {static_cast<UnitSprite*>(&hero()), static_cast<UnitSprite*>(addPlayer(8, 1, 0)),
                                   dynamic_cast<UnitSprite*>(addMonster(3, 2, 0))}) {
        // Each unit dies in the middle of a charge, which must not go off afterwards.
        unit->doSkill({.chargeTime = 3, .castType = 1}, 11, nullptr);
        tell(0x9903, id(unit) + word(8, 0));
        run(1);
        EXPECT_TRUE(unit->getDead());
        EXPECT_FALSE(unit->cast().fired) << unit->getUnitId();
    }
}

// Of the three reports about himself only the hit, 1, breaks the channel; a drink, 3, or a dodge,
// 2, doesn't. The death of the aim ends it only if the skill was sent at an enemy, not at an area
// or himself.
TEST_F(FightMessagesTest, AChannelEndsByAHitAndByTheDeathOfWhomItWasSentAt) {
    const auto isHit = [] { tell(0x9105, id(&hero()) + "1=1 4=5 4=0"); };
    const auto drinks = [] { tell(0x9105, id(&hero()) + "1=3 4=5 4=0"); };
    const auto dodges = [] { tell(0x9105, id(&hero()) + "1=2 4=0"); };
    const auto aimDies = [] { tell(0x9903, id(hero().getAim()) + word(8, 0)); };
    const struct {
        u8 targetType;
        std::function<void()> event;
        bool ends;
    } kCases[] = {{SkillFast::kAtArea, isHit, true},    {SkillFast::kAtArea, drinks, false},
                  {SkillFast::kAtArea, dodges, false},  {SkillFast::kAtArea, aimDies, false},
                  {SkillFast::kAtSelf, aimDies, false}, {SkillFast::kAtEnemy, aimDies, true}};
    for (const auto& c : kCases) {
        SkillFast* const skill = learn(0, 11, c.targetType);
        // Long enough that the channel can't end by itself during a row.
        skill->display.channelTime = 30;
        hero().setAim(addMonster(1, 1, 0));
        EXPECT_EQ(hero().doSkillFast(skill), User::kCast);
        c.event();
        EXPECT_EQ(hero().isSkilling(), !c.ends) << &c - kCases;
        hero().cancelSkill();
    }
}

// Casting starts the cooldown at once, before the server has agreed. A refusal takes it back for a
// player who presses the skill himself, but leaves it running while he hunts.
TEST_F(FightMessagesTest, ARefusedCastLeavesItsSlotAsItWasUnlessHeHunts) {
    const StoppedClock clock;
    for (const bool hunts : {false, true}) {
        if (hunts) store().autoFightActionStart(/*testHp=*/false);
        SkillFast* const skill = learn(0, 11, SkillFast::kAtSelf);
        EXPECT_EQ(hero().doSkillFast(skill), User::kCast);
        tell(0x9103, "s=No", 1);
        EXPECT_EQ(skill->getCdNow() > 0, hunts);
        run(1);
    }
}

TEST_F(FightMessagesTest, BlowsThatCameWhileTheGameSleptShowNoNumbers) {
    // Needs a named function type because it calls itself for the children, down through the whole
    // tree.
    const std::function<int(const engine::Node&)> numbersIn = [&](const engine::Node& node) {
        int count = dynamic_cast<const NumEffectShow*>(&node) != nullptr;
        for (const auto& child : node.getChildren()) count += numbersIn(*child);
        return count;
    };
    const StoppedClock clock;
    for (const auto& [secondsAgo, numbers] : {std::pair{60, 0}, {1, 1}}) {
        const auto hit = receivedPackage(0x9105, 0, WireText(id(&hero()) + "1=1 4=5 4=0").bytes);
        // Stamped on arrival and handled only after the clock has moved on. At 60 seconds the
        // number is left out, at one it is shown; the hero is in battle either way.
        hit->receivedAt = engine::clock::steadyMilliseconds();
        engine::clock::advance(secondsAgo);
        GameScene::getInstance()->receive(*hit);
        frames(4);
        EXPECT_EQ(numbersIn(world()), numbers) << secondsAgo;
        EXPECT_TRUE(hero().isBattle());
    }
}

TEST_F(FightMessagesTest, WhoIsProtectedIsAskedBeforeHeAttacksAPlayer) {
    SkillFast* const skill = learn(0, 11);
    // Without a target the cast fails before the question about protection can come up.
    EXPECT_FALSE(world().doSkillFast(skill, true, false)) << "nobody is there";
    hero().setAim(addPlayer(8, 1, 0, /*enemy=*/true));
    hero().setPVPFlag(Player::kProtected | Player::kReviveProtection);
    EXPECT_FALSE(world().doSkillFast(skill, true, false));
    EXPECT_NE(YQPopUpShow::getInstance(), nullptr);
    hero().setPVPFlag(0);
    EXPECT_TRUE(world().doSkillFast(skill, true, false));
}

// The first attacker becomes the aim and a second monster doesn't change it, but a player does.
TEST_F(FightMessagesTest, HeTurnsAgainstHisAttackerAndAPlayerGoesFirst) {
    Unit* const slime = addMonster(1, 1, 0);
    Unit* const other = addMonster(2, 2, 0);
    Player* const ann = addPlayer(8, 0, 1, /*enemy=*/true);
    attack(slime, &hero());
    attack(other, &hero());
    EXPECT_EQ(hero().getAim(), slime);
    attack(ann, &hero());
    EXPECT_EQ(hero().getAim(), ann);
    attack(&hero(), ann);
    // The report of his own blow isn't queued to be played again.
    EXPECT_TRUE(hero().actList.empty());
}

// For others the flying effect is set to 0 while castType stays, so the act is still played. Ann's
// buff exists without anything to show; the hero's own keeps its one effect.
TEST_F(FightMessagesTest, ReducedEffectsSpareAllButHisOwnBuffs) {
    PublicConst::getInstance()->skillLimited = true;
    store().addSkillDisplayConfig(11, {.skillEffect1 = 2001, .flyEffect1 = 2003, .castType = 2});
    Player* const ann = addPlayer(8, 0, 1);
    attack(ann, ann, 11);
    EXPECT_EQ(ann->actList.front().display.flyEffect1, 0);
    EXPECT_EQ(ann->actList.front().display.castType, 2);
    buff(ann);
    buff(&hero());
    EXPECT_EQ(ann->getStateFromUID(5)->getChildrenCount(), 0u);
    EXPECT_EQ(hero().getStateFromUID(5)->getChildrenCount(), 1u);
}

TEST_F(FightMessagesTest, AProjectileBringsTheHitWhetherThatIsReportedBeforeOrDuringItsFlight) {
    store().addSkillDisplayConfig(11, {.flyEffect1 = 2003, .targetAnim = 2004});
    for (const bool before : {false, true}) {
        Unit* const slime = addMonster(before ? 1 : 2, 4, 0);
        // The hit shows as one more child of the target. Until the projectile is there the number
        // must not change, whichever came first, report or flight.
        const std::size_t children = slime->getChildrenCount();
        const auto report = [&] { tell(0x9109, id(&hero()) + id(slime) + "4=11 2=1"); };
        if (before) report();
        world().createFlySkill(&hero(), slime, 11, 2003, 0);
        if (!before) report();
        EXPECT_EQ(slime->getChildrenCount(), children);
        // Waits until nothing is aimed at the slime any more, for two seconds at most.
        for (int i = 0; i < 40 && !slime->getAimedBy().empty(); ++i) run(0.05f);
        EXPECT_EQ(slime->getChildrenCount(), children + 1) << before;
    }
}

TEST_F(FightMessagesTest, AProjectileGoesWithItsTarget) {
    Unit* const slime = addMonster(1, 8, 0);
    world().createFlySkill(&hero(), slime, 11, 0, 0);
    world().spRemove(slime->getUnitId());
    run(0.15f);
    // Only the hero is left: the projectile has gone along with the slime it was flying to.
    EXPECT_EQ(world().getAllSprite().size(), 1u);
}

// A blow of 20 leaves 30. Blows of 30 and 4000 would bring that to zero or below, so they are not
// taken off: death is for the server to tell.
TEST_F(FightMessagesTest, HpThatTheHunterCountsHimselfNeverReachZero) {
    auto* const slime = static_cast<Monster*>(addMonster(1, 1, 0));
    store().autoFightActionStart(/*testHp=*/true);
    for (const auto& [damage, left] : {std::pair{20u, 30u}, {30u, 30u}, {4000u, 30u}}) {
        tell(0x9106, id(slime) + "1=1 " + word(4, damage) + "4=0");
        EXPECT_EQ(slime->getHP(), left) << damage;
    }
}

TEST_F(FightMessagesTest, CutMessagesAndTilesOutsideTheMapChangeNothing) {
    // Two bytes are too few for these messages; each is still accepted without harm to what
    // follows.
    for (const u16 code : {0x9101, 0x9111, 0x9114, 0x9104, 0x9105, 0x9106, 0x9107, 0x9108, 0x9109, 0x2807})
        EXPECT_TRUE(tell(code, "2=1"));
    // Breaks off after the id, so no new health can be read and the 100 must stay.
    tell(0x9107, id(&hero()));
    EXPECT_EQ(hero().getHP(), 100u);
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX, kHomeY));
    // Claims four billion tiles but brings three. The first two lie outside the map and are
    // skipped, and the third, 48 and 27, is still blocked. The reading has to end with the bytes,
    // not with the count.
    tell(0x9014, "1=0 4=4000000000 2=65535 2=3 2=30000 2=3 2=48 2=27");
    EXPECT_TRUE(world().getGameMap()->isBlock(48, 27));
    tell(0x9014, "1=2 4=1 2=48 2=27");
    EXPECT_FALSE(world().getGameMap()->isBlock(48, 27));
}

}  // namespace
