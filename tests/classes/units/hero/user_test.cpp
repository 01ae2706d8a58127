/*
 * Plays the user's own hero in a running world and checks what he does and what he tells the
 * server. The cases start runs, chases, skills or gatherings, let time pass with run() or
 * frames(), and then read his state and the packages or requests that have gone out. Reading those
 * takes them away, so a case that expects exact reports first empties the queue. Restrictions are
 * set as bits through setARL(), and holds by different owners decide whether he can be controlled.
 */
#include "Classes/units/hero/user.h"

#include "Classes/store/team_info.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/actors/robot.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/team_battle.h"
#include "Classes/world/world_tools.h"
#include "tests/classes/combat/fight_test.h"
#include "tests/support/stopped_clock.h"

namespace {

struct UserTest : FightTest {
    /// The states of the moves that he has sent since the last call.
    static std::string sentMoves() {
        // Takes every waiting package, so those of other types are lost to later calls as well.
        std::string states;
        for (const auto& package : SocketController::takeWaitingPackages())
            if (package->getType() == 0x9100) states += std::to_string(package->getResult());
        return states;
    }
    static void runTo(int dx, int dy, bool show = false) {
        // The queue is new, so the single point makes two steps. The hero takes over the route,
        // and no search for a way is made here.
        auto route = std::make_unique<FollowTarget>();
        FollowTarget::createRoots(route->steps, tileCentre(kHomeX + dx, kHomeY + dy));
        hero().setAutoRun(std::move(route), show);
    }
    // Switches the name on first, so that there is a node to read, and packs its colour as
    // 0xRRGGBB to compare it with the unit_label values.
    static int nameColor(Player& player) {
        player.setShowName(true);
        const engine::Color3 color = static_cast<engine::Label*>(player.getNameNode())->getColor();
        return color.r << 16 | color.g << 8 | color.b;
    }
};

// ---- What the server hears ----

TEST_F(UserTest, ReportsTurnsAndStopsAtOnceAndHisPlaceTwiceASecond) {
    run(1);
    sentMoves();
    hero().moveData.setSpeed(20);
    hero().setMoveData(3, true, 0);
    run(2);
    // One 0 for setting out and then a 1 for each half second of the two.
    EXPECT_EQ(sentMoves(), "01111");
    for (const int facing : {0, 3}) {
        hero().setMoveData(facing, true, 0);
        frames(1);
        // The turn is followed by a moving report in the same frame, without waiting for the next
        // half second.
        EXPECT_EQ(sentMoves(), "01") << "others would see him stop";
    }
    hero().stopUserAction();
    frames(1);
    EXPECT_EQ(sentMoves(), "2");
}

TEST_F(UserTest, RestrictionsStopAWalkOrHoldItsReportsBack) {
    runTo(3, 0);
    run(0.15f);
    // Bit 0 ends the walk and the run at once, before another frame passes.
    hero().setARL(1);
    EXPECT_FALSE(hero().moveData.moving || hero().isAutoRunning());
    run(1);
    sentMoves();
    // Bit 8 lets him turn but keeps the report back. It isn't lost: clearing the bits sends it in
    // the next frame.
    hero().setARL(1 << 8);
    hero().changeDir(1);
    run(1);
    EXPECT_EQ(sentMoves(), "");
    hero().setARL(0);
    frames(1);
    EXPECT_EQ(sentMoves(), "02") << "the turn, and where he has stopped";
}

// ---- Skills ----

TEST_F(UserTest, RefusesASkillForTheFirstReasonThatApplies) {
    // All the obstacles are set up together and then taken away one at a time, so each answer
    // shows which check comes next: cooldown, mana, bit 2, bit 3, bit 8 and last the health cost.
    SkillFast* const skill = learn(0, 11);
    skill->setCdNow(1);
    skill->mp = 51;
    skill->hpCost = 101;
    hero().setARL(1 << 2 | 1 << 3 | 1 << 8);
    const auto refusedWith = [&](int text) { EXPECT_EQ(hero().isUsable(skill).text, TextId({6, text}).str()); };
    refusedWith(118);
    skill->setCdNow(0);
    refusedWith(116);
    skill->mp = 50;
    refusedWith(120);
    hero().setARL(1 << 3 | 1 << 8);
    refusedWith(121);
    hero().setARL(1 << 8);
    // Bit 8 gives no text. The cost of 101 is still too high here, as the 117 below shows, so the
    // bit is looked at before it.
    EXPECT_EQ(hero().isUsable(skill).text, "");
    hero().setARL(0);
    refusedWith(117);
    skill->hpCost = 100;
    EXPECT_TRUE(hero().isUsable(skill).flag);
}

TEST_F(UserTest, ACastHoldsTheOtherSkillsForAMoment) {
    // Without a clock that stands still, the cooldowns below couldn't be compared with exact
    // numbers.
    const StoppedClock clock;
    SkillFast* const other = learn(1, 12);
    SkillFast* const skill = learn(0, 11, SkillFast::kAtSelf);
    EXPECT_EQ(hero().doSkillFast(skill), User::kCast);
    EXPECT_FLOAT_EQ(skill->getCdNow(), 10.5f);
    EXPECT_FLOAT_EQ(other->getCdNow(), 0.1f);
    EXPECT_EQ(hero().doSkillFast(other), User::kRefused);
    run(0.2f);
    // The cast has sent its request and the refused skill none.
    EXPECT_EQ(countOf(takeRequests(), "9102"), 1);
    engine::clock::advance(10.5);  // with another app in front
    // No frame has run since the clock was moved, so the cooldown has to follow the clock and not
    // a count of frames.
    EXPECT_EQ(skill->getCdNow(), 0);
}

TEST_F(UserTest, AChargeTriedWhileWalkingCostsNothing) {
    SkillFast* const skill = learn(0, 11, SkillFast::kAtSelf);
    skill->display.chargeTime = 10;
    hero().setMoveData(3, true, 0);
    EXPECT_EQ(hero().doSkillFast(skill), User::kMustStand);
    // The answer has to come before the cooldown starts, or he would wait for a skill that he
    // never cast.
    EXPECT_EQ(skill->getCdNow(), 0);
}

TEST_F(UserTest, ChargesInAnyShape) {
    SkillFast* const skill = learn(0, 11, SkillFast::kAtSelf);
    skill->display.chargeTime = 10;
    hero().changeAvatar(1005);
    hero().setBattle(true);
    hero().toWait();
    EXPECT_EQ(hero().doSkillFast(skill), User::kCast);
}

TEST_F(UserTest, StopsForASkillThatTakesTime) {
    // One round with a charge and one with a channel. Both skills go into slot 0, so the first has
    // to be cancelled before the second is tried.
    for (const auto& [charge, channel] : {std::pair{20, 0}, {0, 20}}) {
        SkillFast* const skill = learn(0, 11, SkillFast::kAtArea);
        skill->display.chargeTime = static_cast<u16>(charge);
        skill->display.channelTime = static_cast<float>(channel);
        runTo(9, 0);
        run(0.15f);
        // Goes through the world, which halts the run and then casts, where a walking hero asked
        // directly for a charge answers kMustStand.
        EXPECT_TRUE(world().doSkillFast(skill, /*warns=*/true, /*faceAim=*/false));
        run(0.5f);
        EXPECT_TRUE(hero().isSkilling());
        EXPECT_FALSE(hero().moveData.moving || hero().isAutoRunning());
        hero().cancelSkill();
    }
}

TEST_F(UserTest, APassiveSkillDisturbsNothing) {
    hero().gather.start(5);
    SkillFast* const passive = learn(1, 12, SkillFast::kAtSelf);
    passive->castable = 0;
    // The refusal has to come before anything that would break off the gathering.
    EXPECT_FALSE(world().doSkillFast(passive, /*warns=*/true, /*faceAim=*/false));
    EXPECT_GT(hero().gather.left, 0);
}

// ---- Chases and runs ----

TEST_F(UserTest, TheEndOfAChaseDoesNotBreakTheChargeThatItWasFor) {
    SkillFast* const skill = learn(0, 11, SkillFast::kAtEnemy, 2);
    skill->display.chargeTime = 10;
    // Four tiles away with a reach of two, so he has to run before he can charge.
    addMonster(1, 4, 0);
    EXPECT_TRUE(world().doSkillFast(skill, true, false));
    run(3);
    const std::string requests = takeRequests();
    EXPECT_EQ(countOf(requests, "9102"), 1);
    // Arriving ends the chase and stops him, and that stop must not count as his breaking off the
    // charge that has just begun.
    EXPECT_EQ(countOf(requests, "9113"), 0);
    EXPECT_TRUE(hero().cast().fired);
}

TEST_F(UserTest, AChaseEndsWhenItsSkillOrItsTargetGoes) {
    // Keeps the id instead of the pointer, since the monster is removed further down.
    const u64 slime = addMonster(1, 4, 0)->getUnitId();
    world().doSkillFast(learn(0, 11, SkillFast::kAtEnemy, 1), true, false);
    // Emptying the slot takes away the skill that the chase was for.
    hero().changeFast(nullptr, 0);
    run(1);
    EXPECT_FALSE(hero().isFollowTarget());

    // Back to the start, so that the second chase again has four tiles to go and can't cast at
    // once.
    world().setPosition(&hero(), tileCentre(kHomeX, kHomeY));
    world().doSkillFast(learn(0, 11, SkillFast::kAtEnemy, 1), true, false);
    run(0.1f);
    world().spRemove(slime);
    // No frame runs after the removal, so it has to end the chase itself.
    EXPECT_FALSE(hero().isFollowTarget() || hero().moveData.moving);
    EXPECT_EQ(countOf(takeRequests(), "9102"), 0);
}

TEST_F(UserTest, CatchesUpWithWhoWalksAway) {
    const Unit* const slime = addMonster(1, 4, 0);
    // The monster walks on while he is under way, so the place that he first headed for is out of
    // date. The check on its position makes sure of that.
    world().spActAddMove(ActPack::kWalk, tileCentre(kHomeX + 4, kHomeY), 3, slime->getUnitId(), 120);
    world().doSkillFast(learn(0, 11, SkillFast::kAtEnemy, 1), true, false);
    run(2);
    EXPECT_GT(slime->getPosition().x, tileCentre(kHomeX + 5, kHomeY).x);
    EXPECT_EQ(countOf(takeRequests(), "9102"), 1);
}

TEST_F(UserTest, FindsAnotherWayWhenADoorClosesBeforeHim) {
    const auto close = [](int from, int to) {
        for (int y = from; y <= to; ++y) world().getGameMap()->setBlocked(kHomeX + 2, y, true);
    };
    const KXPoint goal = tileCentre(kHomeX + 4, kHomeY);
    runTo(4, 0);
    // The route exists already when these three tiles close, so he has to notice on the way and go
    // round them.
    close(kHomeY - 1, kHomeY + 1);
    run(4);
    EXPECT_EQ(hero().getPosition(), goal);

    world().setPosition(&hero(), tileCentre(kHomeX, kHomeY));
    runTo(4, 0);
    // Now the whole column is shut from the first row to the last. He has to give up instead of
    // trying for ever.
    close(0, tileOfPixel(world().getGameMap()->getMapHeight()) - 1);
    run(2);
    EXPECT_FALSE(hero().isAutoRunning() || hero().moveData.moving) << "there is none";
}

TEST_F(UserTest, RunsOnFromWhereTheServerPutsHimUnlessThatIsTheSamePlaceAgain) {
    const auto isPutBack = [] { tell(0x9114, word(2, kHomeX * 32) + word(2, kHomeY * 32) + "1=0", /*result=*/1); };
    runTo(4, 0);
    run(0.3f);
    isPutBack();
    // The second answer finds him where the first has put him, before he has set out again, and so
    // it doesn't count against the run.
    isPutBack();  // he had told of his place twice
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX, kHomeY));
    run(0.3f);
    EXPECT_TRUE(hero().isAutoRunning() && hero().moveData.moving);
    // This time he had run on for 0.3 seconds and is sent back to the same place, so trying again
    // would lead nowhere and the run ends.
    isPutBack();
    EXPECT_FALSE(hero().isAutoRunning() || hero().moveData.moving);
}

TEST_F(UserTest, WhoMayNotWalkChasesNobody) {
    const auto sits = [] { hero().changeToSitting(); };
    // Each event also ends the state before it, here the sitting and next the stall, so that every
    // round has one reason of its own.
    const auto keepsAStall = [] { hero().changeToWatting(), store().stallOpen = true; };
    const auto isStunned = [] { store().stallOpen = false, hero().setARL(1 << 3); };
    Unit* const elder = addNpc(2, 9, 0);
    for (const std::function<void()>& event : {std::function<void()>(sits), {keepsAStall}, {isStunned}}) {
        event();
        hero().setAim(elder);
        world().doOk(/*fromPortrait=*/false);
        run(0.5f);
        EXPECT_FALSE(hero().isFollowTarget());
        EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX, kHomeY));
    }
}

TEST_F(UserTest, ASkillWithoutReachIsCastFromTheNextTile) {
    addMonster(1, 4, 0);
    EXPECT_TRUE(world().doSkillFast(learn(0, 11, SkillFast::kAtEnemy, /*range=*/0), true, false));
    run(3);
    EXPECT_EQ(countOf(takeRequests(), "9102"), 1);
}

TEST_F(UserTest, ARunThatBeginsOnArrivalIsRun) {
    runTo(2, 0, true);
    // The new run starts from within the end of the old one. Whatever the old one still has to
    // clear must be cleared before arrive is called, or it would wipe out the new run and its
    // sign.
    store().errand = {.map = store().mapId, .arrive = [](GameWorld&) { runTo(0, 2, true); }};
    run(2);
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX, kHomeY + 2));
    EXPECT_FALSE(store().errand || hero().showsAutoRunSign());
}

TEST_F(UserTest, OpensTheStallThatHeRanToUnlessItIsOnAnotherLine) {
    const struct {
        u32 line, owner;
        const char* request;
    } kCases[] = {{0, 99, "1F1A"}, {0, kOwnRole, "1F22"}, {5, 99, nullptr}};
    for (const auto& c : kCases) {
        world().setAutoRun(store().mapId, kHomeX + 1, kHomeY, c.line, "<b>Ann", c.owner);
        tell(0x9301, "2=2 2=47 2=27 2=48 2=27 1=1");
        run(0.5f);
        // The null request stands for silence: the search is then for "1F", with which both of the
        // other requests begin, and none may be found.
        EXPECT_EQ(countOf(takeRequests(), c.request ? c.request : "1F"), c.request ? 1 : 0) << c.owner;
    }
    EXPECT_NE(YQPopUpShow::getInstance(), nullptr);
}

TEST_F(UserTest, WhoRunsAStallStaysWhereHeIs) {
    store().stallOpen = true;
    runTo(1, 0);
    EXPECT_FALSE(hero().isAutoRunning());
}

TEST_F(UserTest, WalkingAwayBreaksAGatheringUnlessItHoldsHim) {
    const auto gather = [](s8 kind) {
        InteractMetiral* const herb = InteractMetiral::initInteractMetiral();
        herb->setAniType(kind);
        herb->setInteractTime(0.5f);
        hero().setGathering(herb);
    };
    // Left unfinished on purpose: the plain gathering that replaces it has to give up its lock, or
    // canControl() would be false in the first round.
    gather(InteractMetiral::kLocking);
    for (const s8 kind : {InteractMetiral::kPlain, InteractMetiral::kLocking}) {
        gather(kind);
        EXPECT_EQ(hero().canControl(), kind == InteractMetiral::kPlain);
        hero().setMoveData(3, true, 0);
        // Longer than the 0.5 that gathering takes. In the plain round the walk has broken it off,
        // so it isn't done even now; in the locking round it finishes and lets him go.
        run(0.7f);
        EXPECT_EQ(hero().gatherDone, kind == InteractMetiral::kLocking);
        EXPECT_TRUE(hero().canControl());
        hero().stopUserAction();
    }
}

TEST_F(UserTest, WhoeverLetsHimGoLeavesTheOthersTheirHold) {
    // Holds are kept by owner. The vein adds a second one, and its end releases that one alone, so
    // the script still has him.
    hero().hold(User::kScript);
    InteractMetiral* const vein = InteractMetiral::initInteractMetiral();
    vein->setAniType(InteractMetiral::kLocking);
    vein->setInteractTime(0.5f);
    hero().setGathering(vein);
    run(0.7f);
    EXPECT_TRUE(hero().gatherDone);
    EXPECT_FALSE(hero().canControl());
    // While the flag is set, takeFromScript() keeps the script's hold; with the flag at 0 it gives
    // it up.
    world().eventFlag = 1;
    worldTools::takeFromScript(world());
    EXPECT_FALSE(hero().canControl());
    world().eventFlag = 0;
    worldTools::takeFromScript(world());
    EXPECT_TRUE(hero().canControl());

    worldTools::dropHero(hero(), tileCentre(kHomeX + 2, kHomeY));
    // Dying cuts the drop short, so the landing that would have let him go never comes. Coming
    // back to life must not leave him held by it.
    hero().toDeath();
    EXPECT_FALSE(hero().canControl());
    hero().reborn();
    EXPECT_TRUE(hero().canControl()) << "he never lands";
}

TEST_F(UserTest, AHoldEndsAChaseAndNoRun) {
    addMonster(1, 8, 0);
    world().doSkillFast(learn(0, 11, SkillFast::kAtEnemy, 1), true, false);
    run(0.1f);
    hero().hold(User::kScript);
    // A chase ends as soon as he is held. A run goes on below, even with the hold and a ban on
    // skills together.
    EXPECT_FALSE(hero().isFollowTarget() || hero().moveData.moving);
    hero().release(User::kScript);
    runTo(3, 0);
    hero().hold(User::kScript);
    hero().setARL(1 << 2);  // no skills
    run(1);
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX + 3, kHomeY));
}

TEST_F(UserTest, HisRunGoesOnAfterTheLandingWhateverHeLooksLike) {
    hero().changeAvatar(1005);
    // No run is started here. The errand alone tells where to go on to: he lands at +2 and has to
    // walk the other two tiles.
    store().errand = {.map = store().mapId, .tileX = kHomeX + 4, .tileY = kHomeY};
    hero().playerFlyAction(hero().getPosition(), tileCentre(kHomeX + 2, kHomeY));
    run(5);
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX + 4, kHomeY));
}

TEST_F(UserTest, HuntsOnlyWhenHeHasComeToWhereAFlightLed) {
    learn(User::kPlainAttackSlot, 11);
    // Stands close to the landing place while the errand leads to +9. If the hunt began on
    // landing, the monster would draw him away and arrive would not be called.
    addMonster(1, 2, 2);
    store().autoFightActionStart(/*testHp=*/false);
    bool arrived = false;
    const auto arrive = [&arrived](GameWorld&) { arrived = true; };
    store().errand = {.map = store().mapId, .tileX = kHomeX + 9, .tileY = kHomeY, .arrive = arrive};
    hero().inFlight = true;
    hero().playerFlyAction(hero().getPosition(), tileCentre(kHomeX + 2, kHomeY));
    run(6);
    EXPECT_TRUE(arrived);
}

// ---- Labels ----

TEST_F(UserTest, OthersNamesTellHowHeStandsToThem) {
    Player& ann = *addPlayer(8, 1, 0);
    // In mode 1 the country decides against the group: a player of his country is yellow without
    // sharing his group, and one of another country is red although he shares it. In mode 0 the
    // mark makes the difference between beige and pink.
    const struct {
        u8 mode, mark;
        bool sameCountry, sameGroup;
        int color;
    } kCases[] = {{0, 0, true, true, unit_label::kBeige},   {0, 2, false, false, unit_label::kPink},
                  {1, 3, true, false, unit_label::kYellow}, {1, 3, false, true, unit_label::kRed},
                  {2, 3, false, true, unit_label::kBlue},   {3, 0, true, true, unit_label::kBeige},
                  {4, 3, false, false, unit_label::kBlue}};
    for (const auto& c : kCases) {
        store().pkMode = c.mode;
        ann.setplayercolor(c.mark);
        ann.setIsSameCountry(c.sameCountry);
        ann.setIsSameGroup(c.sameGroup);
        EXPECT_EQ(nameColor(ann), c.color) << int{c.mode};
    }
    TeamInfo member;
    member.roleId = 8;
    // Being in his team goes before the mode: the last case left her blue, and now she is green.
    // The list is global, so it has to be emptied at the end or later tests would find her in it.
    g_vTeamInfo.push_back(member);
    EXPECT_EQ(nameColor(ann), unit_label::kGreen);

    store().mapSubKind = 104;
    world().part<TeamBattle>().players[8].side = 1;
    world().part<TeamBattle>().players[kOwnRole].side = 2;
    // On this kind of map the sides go before the team, so she is red while still in the list. His
    // own name stays beige.
    EXPECT_EQ(nameColor(ann), unit_label::kRed);
    EXPECT_EQ(nameColor(hero()), unit_label::kBeige);
    EXPECT_TRUE(ann.getNameNode()->getChildByTag(unit_tag::kSideFlag));
    g_vTeamInfo.clear();
}

TEST_F(UserTest, LabelsStackOverMountAndGuild) {
    Player& ann = *addPlayer(8, 1, 0);
    ann.setGender(0);
    ann.setHorseData(1, 20);
    ann.setShowName(true);
    EXPECT_EQ(ann.getNameNode()->getPosition().y, -168);
    // The guild's name lies 25 beyond her own name.
    EXPECT_EQ(ann.getLegionNode()->getPosition().y, -193);

    Robot* const robot = Robot::initRobot();
    robot->setHorseData(1, 10);
    EXPECT_EQ(nameColor(*robot), unit_label::kRed);
    EXPECT_EQ(robot->getChildByTag(unit_tag::kTitle)->getPosition().y, -223);
    // The flag is set on the hero and yet changes the robot's colour, because the colour tells how
    // the two stand to each other.
    hero().setPVPFlag(Player::kProtected);
    EXPECT_EQ(nameColor(*robot), 0xFFFF00);
}

}  // namespace
