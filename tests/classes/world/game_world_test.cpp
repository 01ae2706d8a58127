/*
 * Plays a running game world from the server's side: messages are fed in, time is run, and the
 * tests look at units, at the stored state and at the requests that went out. Message bodies are
 * written as text, a field's size in bytes before its value. Taking the requests also empties
 * them, so many tests do it once before the step that matters. The walking tests depend on the
 * order of asking for a way, getting it and arriving, and mix that order on purpose.
 */
#include "Classes/map/kx_a_star.h"

#include <cmath>
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/settings/game_config_parameter.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/role_file.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/appearances.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/memory_watch.h"
#include "Classes/world/popup_actions.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/world_touches.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "kxtek/base/random.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/world/world_test.h"
#include "tests/support/stopped_clock.h"

namespace {

class GameWorldTest : public WorldTest {
  protected:
    /// Without the hero's reports of where he is, and without pings.
    static std::string takeOtherRequests() {
        // The codes come back in the order sent, each followed by a space, which is why the
        // expected texts end in one.
        std::string others;
        std::istringstream codes(takeRequests());
        for (std::string code; codes >> code;)
            if (code != "9100" && code != kPing) others += code + ' ';
        return others;
    }
    // Sends a button's action through the world's own handler. The button may be null for actions
    // that don't look at their sender.
    static void press(const std::string& name, UIComponent* button = nullptr) {
        Action action(name);
        ActionEvent event{button, &action};
        world().itemAction(button, &event);
    }
    // The offset counts from the home tile and not from where the hero is, so walk(0, 0) leads him
    // home. He gets two seconds for it.
    void walk(int dx, int dy) {
        hero().setAutoRun(world().caculateAutoRun(hero().getPosition(), tileCentre(kHomeX + dx, kHomeY + dy)), false);
        run(2);
    }
    static constexpr char kPing[] = "1100";
};

TEST(WorldMessagesTest, NoCodeHasTwoHandlers) { EXPECT_EQ(WorldMessages::contestedCodes(), std::vector<u16>()); }

TEST_F(GameWorldTest, KnowsItsCodesExceptInThePrologue) {
    EXPECT_TRUE(tell(0xD069, ""));
    EXPECT_FALSE(tell(0x0001, ""));
    // In single mode even a code that has a handler is refused.
    store().setSingleMode(true);
    EXPECT_FALSE(tell(0xD069, ""));
}

TEST_F(GameWorldTest, CarriesTheHeroFromMapToMap) {
    UserData& player = store();
    player.name = "Ann";
    player.namePrefix = "Sir";
    player.hp = 50;
    // Clothes are set along with a weapon type, so that a weapon bringing its own look would be
    // noticed if it replaced 201.
    player.equipArray[PlayerSprite::kClothes] = 201;
    player.weaponType = 2;
    player.unitId = 99;
    User first;
    EXPECT_EQ(player.setUserData(&first), &first);
    EXPECT_EQ(first.getPlayerAllName(), "[Sir]Ann");
    EXPECT_EQ(first.getUnitId(), 99u);
    EXPECT_EQ(first.getEquipArray()[PlayerSprite::kClothes], 201u) << "not those that come with the weapon";
    EXPECT_EQ(first.getAllFast(), &player.fastBar) << "one array for both";

    // Changes the first map's hero, saves him and fills a new one: 20 must arrive, not the 50 he
    // began with. The fast bar needs no saving, since the hero points at the stored array.
    first.setHP(20);
    first.createParticleEffect(2002, 2);
    player.saveUserData(&first);
    EXPECT_EQ(player.hp, 20u);
    EXPECT_EQ(player.particleEffectIds, std::vector{2002});
    EXPECT_EQ(player.particleEffectParams, std::vector{2});

    User second;
    player.setUserData(&second);
    EXPECT_EQ(second.getHP(), 20u);
}

TEST_F(GameWorldTest, ScriptsHearOfTheFirstMapWhenTasksAndBagAreThere) {
    g_bIsFirst = true;
    world().initWorld();
    tell(0x2712, "4=0");
    tell(0x271B, "2=0");
    // Both task messages are in, but the bag is still lacking, so the scripts are not told yet.
    EXPECT_FALSE(world().enterMapTold);
    store().packsack = engine::Ref<PacksackResponse>::adopt(new PacksackResponse(/*packMode=*/true));
    // The bag was put into the store by hand and no message announced it, so the check has to be
    // called here.
    world().tellEnterMap();
    EXPECT_TRUE(world().enterMapTold);

    store().packsack = nullptr;
    world().initWorld();
    EXPECT_TRUE(world().enterMapTold) << "later maps don't wait";
    // The flag is global and would otherwise leak into the tests that follow.
    g_bIsFirst = true;
}

TEST_F(GameWorldTest, TheTasksAreAskedForUntilTheyAreKnown) {
    // Sends an empty bag and tells whether that made the game ask for the tasks. Earlier requests
    // are thrown away first so that they can't pass for the answer.
    const auto asks = [] {
        takeRequests();
        tell(0x2501, "2=40 2=20 2=0 4=0");  // an empty bag
        return takeRequests().find("271A") != std::string::npos;
    };
    EXPECT_TRUE(asks()) << "the tracker's empty list is no answer";
    tell(0x271B, "2=0");
    EXPECT_FALSE(asks());
    // A new login forgets that the tasks were known.
    store().beginLogin();
    EXPECT_TRUE(asks());
}

TEST_F(GameWorldTest, AContestResultWaitsForThePlotAndAScoreForItsPause) {
    std::string opened;
    // Makes an opener that notes its letter and opens no panel, so the text records which came and
    // in what order.
    const auto noting = [&opened](char which) {
        return [&opened, which]() -> MenuController* {
            opened += which;
            return nullptr;
        };
    };
    // The flag stands for a running plot.
    world().eventFlag = 1;
    WaitingPanels::showContestResult(noting('c'));
    world().part<WaitingPanels>().showDungeonScore(noting('s'));
    // After 1.8 s neither has opened. With a fourth frame the score's pause is over, and then the
    // plot ends. The contest result was asked for first but comes second.
    frames(3, 0.6f);
    EXPECT_EQ(opened, "");
    frames(1, 0.6f);
    world().eventFlag = 0;
    frames(2);
    EXPECT_EQ(opened, "sc");
}

TEST_F(GameWorldTest, ALongTouchTakesTheAimedPlayerForADrag) {
    Player* const ann = addPlayer(20, 2, 0);
    world().spriteTouched(ann, {});
    world().spriteTouched(ann, {});
    // Half a second is too short for a drag, and 0 means that nobody is dragged. After 1.25 s in
    // all the player is taken.
    frames(2, 0.25f);
    EXPECT_EQ(world().part<WorldTouches>().draggedRoleId, 0u);
    frames(3, 0.25f);
    EXPECT_EQ(world().part<WorldTouches>().draggedRoleId, 20u);
}

TEST_F(GameWorldTest, ListsUnitsByDistanceAndSortsOnePassATime) {
    Unit* const far = addNpc(1, 6, 0);
    Unit* const here = addNpc(2, 0, 0);
    Unit* const near = addNpc(3, 2, 0);
    Unit* const asNear = addNpc(4, -2, 0);
    // The units two tiles to the right and to the left are equally far, and they keep the order in
    // which they were added.
    EXPECT_EQ(world().getAllSprite(), (GameWorld::Units{&hero(), here, near, asNear, far}));
    EXPECT_EQ(world().getSpNearNpc(), here);
    here->setVisible(false);
    // A tile is 32 wide, so the unit two tiles off is exactly 64 away: the limit itself still
    // counts, 63 doesn't. The nearer one is skipped because it is hidden, though a search by its
    // id still finds it.
    EXPECT_EQ(world().getTargetToNearNPC(64), near);
    EXPECT_EQ(world().getTargetToNearNPC(63), nullptr);
    EXPECT_EQ(world().getSpFromTemId(2), here);

    // From here the distances in tiles are 0 for far, 4 for near, 6 for here and 8 for asNear. The
    // first pass swaps neighbours once along the list, so far climbs by one place only. Two more
    // passes bring it to the front.
    world().setPosition(&hero(), far->getPosition());
    frames(1, 0.5f);
    EXPECT_EQ(world().getAllSprite(), (GameWorld::Units{&hero(), near, here, far, asNear}));
    run(1.2f);
    EXPECT_EQ(world().getAllSprite(), (GameWorld::Units{&hero(), far, near, here, asNear}));
}

TEST_F(GameWorldTest, MakesNoUnitOfABodyWithoutAppearanceOrCutShort) {
    // The body comes before the 0x9002 message that describes the NPC, so there is nothing to
    // build it from.
    EXPECT_EQ(addBody(idOf(EntityId::kNpc, 1), 5, 5, "4=1 1=1"), nullptr);
    tell(0x9002, "4=1 2=0 2=3001 2=100 s=First s");
    // A second description for the same id does not replace the first.
    tell(0x9002, "4=1 2=0 2=3001 2=100 s=Second s");
    EXPECT_EQ(world().getNpcMode(1)->name, "First");
    // This time the description is known but the body breaks off after its first field. The
    // complete one below it makes a unit.
    EXPECT_EQ(addBody(idOf(EntityId::kNpc, 1), 5, 5, "4=1"), nullptr);
    EXPECT_EQ(addBody(idOf(EntityId::kNpc, 1), 5, 6, "4=1 1=1")->getPosition(), tileCentre(5, 6));
}

TEST_F(GameWorldTest, ASecondBodyLeavesNoGhostAndNeverTakesTheHero) {
    addPlayer(20, 1, 0);
    const Player* const second = addPlayer(20, 3, 0);
    // The hero and one player: the first body was replaced, not joined by a second.
    EXPECT_EQ(world().getAllSprite().size(), 2u);
    EXPECT_EQ(world().getPlayerFromRoleId(20), second);

    // A body with the hero's own role gives back the hero, and the message that takes units away
    // must leave him in the list too.
    EXPECT_EQ(addPlayer(kOwnRole, 3, 3), &hero());
    tell(0x9007, word(8, hero().getUnitId()) + "2 2 1");
    run(0.2f);
    EXPECT_EQ(world().getAllSprite().front(), &hero());
}

TEST_F(GameWorldTest, TheHeroGoesOnWithAUnitThatIsSentAnew) {
    // Holding the former unit keeps its memory in use. Otherwise the new one might get the same
    // address, and the check that they differ would mean nothing.
    const engine::Ref<Unit> former(addMonster(1, 8, 0));
    hero().setAim(former.get());
    hero().setFollow(std::make_unique<FollowTarget>(former.get(), 64));
    run(0.3f);
    // The same id is sent again while the hero is on his way. Aim and following must pass to the
    // new unit, which is farther than the 64 at which he stops.
    const Unit* const unit = addMonster(1, 8, 0);
    ASSERT_NE(unit, former.get());
    EXPECT_EQ(hero().getAim(), unit);
    EXPECT_TRUE(hero().moveData.moving);
    run(2);
    EXPECT_LT(worldTools::distance(hero().getPosition(), unit->getPosition()), 64);
}

TEST_F(GameWorldTest, NobodyKeepsAUnitThatHasGone) {
    const engine::Ref<Unit> slime(addMonster(1, 8, 0));
    // Puts the slime into four places that may hold it: the aim, the following, the joystick's
    // target and the camera.
    hero().setAim(slime.get());
    hero().setFollow(std::make_unique<FollowTarget>(slime.get(), 32));
    store().joystickAttackTarget = slime;
    world().getCameraFocus()->setFocusUnit(slime.get());
    tell(0x9007, word(8, slime->getUnitId()) + "2 2 1");
    EXPECT_EQ(world().getCameraFocus()->getFocusUnit(), nullptr);
    run(0.2f);
    EXPECT_EQ(hero().getAim(), nullptr);
    // The one reference left is the test's own, so none of the four still holds the unit.
    EXPECT_EQ(slime->retainCount(), 1u);
}

TEST_F(GameWorldTest, DropsEquipmentThatHasNoSlot) {
    Player* const ann = addPlayer(20, 1, 0);
    // The first of the two entries names slot 200, which has no place. Its remaining fields must
    // still be read, or the second entry, slot 4 with 101, and the legion's name would be read
    // from the wrong spot.
    tell(0x9008, "4=20 1=2  1=200 1 2 2=9 2 2  1=4 1=0 2 2=101 2 2  2=0 2=0 4=0 s=Herons 4=0 4=0 s 4=0 2=0 4=0 2=0");
    EXPECT_EQ(ann->getEquipArray()[PlayerSprite::kClothes], 101u);
    EXPECT_EQ(ann->getLegionName(), "Herons");
    // This message is much shorter than the one before, and the clothes already known must survive
    // it.
    tell(0x9008, "4=20 1=0 2=0");
    EXPECT_EQ(world().getPlayerModeByRoleId(20)->equipment[PlayerSprite::kClothes], 101);
    EXPECT_EQ(addPlayer(20, 1, 0)->getEquipArray()[PlayerSprite::kClothes], 101u) << "also when he comes again";
}

TEST_F(GameWorldTest, AFingerMeansTheUnitOfTheFirstOrder) {
    Unit* const slime = addMonster(1, 2, 0);
    Player* const foe = addPlayer(20, 2, 0, /*enemy=*/true);
    // Touches 20 above the slime's feet. All units of this test stand on the same tile, so the
    // place never decides, just the order for the given mode.
    const auto meant = [&](u8 mode) {
        return world().checkTouchUnit(mode, slime->getPosition() - KXPoint{0, 20}, {}, true);
    };
    EXPECT_EQ(meant(GameWorld::kFinger), slime);
    // An enemy player outranks the monster, but not before the map allows fighting and not while
    // he is protected.
    store().mapPkAllowed = true;
    EXPECT_EQ(meant(GameWorld::kFinger), foe);
    foe->setPVPFlag(Player::kProtected);
    EXPECT_EQ(meant(GameWorld::kFinger), slime);

    Unit* const elder = addNpc(1, 2, 0);
    EXPECT_EQ(meant(GameWorld::kFinger), elder);
    // For a finger the NPC comes first; the search for a target passes over it.
    EXPECT_EQ(meant(GameWorld::kTargetSearch), slime);
    elder->setUnitTouch(true, 0);  // a priority that the tables lack
    EXPECT_EQ(meant(GameWorld::kFinger), slime);
}

TEST_F(GameWorldTest, HeroDropsAFarAimUnlessThePlayerChoseIt) {
    Unit* const slime = addMonster(1, 15, 0);
    // Touching the slime marks the aim as the player's own choice. Clearing followSet below takes
    // that mark away, and then the 15 tiles are too far.
    world().spriteTouched(slime, {});
    world().changeMoveTarget();
    EXPECT_EQ(hero().getAim(), slime);
    hero().followSet = false;
    world().changeMoveTarget();
    EXPECT_EQ(hero().getAim(), nullptr);
}

TEST_F(GameWorldTest, SlidesPastACornerAndCapsALongFrame) {
    // The tile to the east is blocked while Ann walks down and to the right. She has to slide
    // south along its edge, and gets past it once she is in the next row.
    world().getGameMap()->setBlocked(kHomeX + 1, kHomeY, true);
    Player* const ann = addPlayer(20, 0, 0);
    ann->moveData.setSpeed(100);
    ann->setMoveData(3, /*moving=*/true, 0);
    for (int i = 0; i < 8; ++i) world().playerMove(5);
    EXPECT_EQ(tileOfPixel(ann->getPositionY()), kHomeY + 1);
    const float before = ann->getPositionX();
    EXPECT_GT(before, tileCorner(kHomeX + 1, 0).x);
    // The step is given as 5 s but moves her just 20 to the side, so one long frame can't carry
    // anybody through a wall.
    world().playerMove(5);
    EXPECT_FLOAT_EQ(ann->getPositionX() - before, 20);
}

TEST_F(GameWorldTest, EveryRouteEndsOnTheLastTileOfItsPath) {
    // Obstacles are scattered at random around the home tile, which gives bent paths of many
    // shapes. Some tiles may be hit twice.
    for (int i = 0; i < 60; ++i)
        world().getGameMap()->setBlocked(kHomeX + getRandomInt(1, 14), kHomeY + getRandomInt(-7, 7), true);
    for (int x = kHomeX; x < kHomeX + 14; ++x)
        for (int y = kHomeY - 7; y < kHomeY + 7; ++y) {
            const KXAStar::Route path = *KXAStar::getInstance()->Pathfinding(kHomeX, kHomeY, x, y);
            // Skips tiles that can't be reached: there the path is empty or ends somewhere else,
            // and no route could be held to the goal.
            if (path.empty() || path.back().x != x || path.back().y != y) continue;
            const auto route = world().caculateAutoRun(hero().getPosition(), tileCentre(x, y));
            EXPECT_EQ(route->steps.back().point, tileCentre(x, y)) << x << ", " << y;
        }
}

TEST_F(GameWorldTest, ARouteOfOnePointIsAnArrival) {
    // The first number is the count of points. The single point is the home tile, where the hero
    // stands already, so there is nowhere to run.
    tell(0x9301, "2=1 2=47 2=27 1=1");
    EXPECT_FALSE(hero().isAutoRunning());
    // During a plot the same way that works below is ignored.
    world().eventFlag = 1;
    tell(0x9301, "2=2 2=47 2=27 2=50 2=27 1=1");
    EXPECT_FALSE(hero().isAutoRunning());
    world().eventFlag = 0;
    tell(0x9301, "2=2 2=47 2=27 2=50 2=27 1=1");
    run(1);
    EXPECT_EQ(hero().getPosition(), tileCentre(50, 27));
}

TEST_F(GameWorldTest, AWayThatComesLateMovesOnlyWhoStillWantsToGo) {
    const auto wayComes = [] { tell(0x9301, "2=2 2=47 2=27 2=50 2=27 1=1"); };
    const auto asks = [](int dx) {
        world().setAutoRun(store().mapId, static_cast<u16>(kHomeX + dx), kHomeY, 0, "", 0);
    };
    asks(3);
    // The way asked for is still to come when he gives it up, so the first answer belongs to the
    // old wish and is dropped. The second answers nothing that was asked, which makes it an order
    // from the server.
    hero().cancelAutoRun();  // he is steered elsewhere
    wayComes();
    EXPECT_FALSE(hero().isAutoRunning());
    wayComes();
    EXPECT_TRUE(hero().isAutoRunning()) << "the server sends him";

    // The hero is still running to the earlier place. Getting there must not be taken for the
    // arrival on map 101.
    world().setAutoRun(101, 1, 2, 0, "", 0);
    run(1);
    EXPECT_EQ(store().errand.map, 101) << "he has come to where he was sent before";
    // Puts him at 1504, 864, which is 47 and 27 tiles of 32, the home tile. The errand outlives
    // such a correction.
    tell(0x9114, "2=1504 2=864 1=0", /*result=*/1);
    EXPECT_EQ(store().errand.map, 101) << "he is only put elsewhere";
}

TEST_F(GameWorldTest, TheEndOfAnEarlierWayIsNoArrival) {
    // With the clock stopped the first request can't grow too old, so its answer is still
    // expected.
    const StoppedClock clock;
    const auto asks = [](int dx, u32 owner) {
        world().setAutoRun(store().mapId, static_cast<u16>(kHomeX + dx), kHomeY, 0, "", owner);
    };
    asks(2, 0);
    asks(4, /*owner=*/99);
    takeOtherRequests();
    // The first answer belongs to the first errand. Getting to its end must not ask for the stall
    // of owner 99, who waits at the second place; the request goes out when the second way ends.
    tell(0x9301, "2=2 2=47 2=27 2=49 2=27 1=1");
    run(2);
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX + 2, kHomeY));
    tell(0x9301, "2=2 2=47 2=27 2=51 2=27 1=1");
    run(2);
    EXPECT_EQ(takeOtherRequests(), "1F1A ");
}

TEST_F(GameWorldTest, AFollowerArrivesThoughHeHasBeenSentAnew) {
    store().setIsFollowLeader(true);
    // Asks twice for the same place, and one answer comes. That arrival must still end the errand.
    for (int second = 0; second < 2; ++second) world().setAutoRun(store().mapId, kHomeX + 2, kHomeY, 0, "", 0);
    tell(0x9301, "2=2 2=47 2=27 2=49 2=27 1=1");
    run(2);
    EXPECT_FALSE(store().errand);
}

TEST_F(GameWorldTest, AWayThatNeverCameSpoilsNoLaterErrand) {
    const StoppedClock clock;
    world().setAutoRun(store().mapId, kHomeX + 2, kHomeY, 0, "", 0);
    // Eleven seconds without an answer are enough to give the first request up. The next way
    // therefore counts for the second errand, and its end asks for the stall.
    engine::clock::advance(11);
    world().setAutoRun(store().mapId, kHomeX + 4, kHomeY, 0, "", /*stallOwner=*/99);
    takeOtherRequests();
    tell(0x9301, "2=2 2=47 2=27 2=51 2=27 1=1");
    run(2);
    EXPECT_EQ(takeOtherRequests(), "1F1A ");
}

TEST_F(GameWorldTest, ASecondTapThatIsNeverAnsweredSpoilsNoErrand) {
    // Two taps on the same goal get one answer between them, which has to serve the errand and ask
    // for the stall once.
    for (int tap = 0; tap < 2; ++tap) world().setAutoRun(store().mapId, kHomeX + 2, kHomeY, 0, "", /*stallOwner=*/99);
    takeOtherRequests();
    tell(0x9301, "2=2 2=47 2=27 2=49 2=27 1=1");
    run(2);
    EXPECT_EQ(takeOtherRequests(), "1F1A ");
}

TEST_F(GameWorldTest, AWayThatAPlotSwallowsEndsTheErrand) {
    world().setAutoRun(store().mapId, kHomeX + 3, kHomeY, 0, "", 0);
    // The plot starts between the request and its answer. The way is not walked, and the errand
    // must not linger waiting for it.
    world().eventFlag = 1;
    tell(0x9301, "2=2 2=47 2=27 2=50 2=27 1=1");
    EXPECT_FALSE(store().errand);
}

TEST_F(GameWorldTest, WhoCannotBeLedHasNotArrived) {
    world().setAutoRun(store().mapId, kHomeX + 3, kHomeY, 0, "", /*stallOwner=*/99);
    // A script holds the hero when his way comes. He can't go, and standing still must not count
    // as having reached the stall, so no request for it leaves.
    hero().hold(User::kScript);
    takeOtherRequests();
    tell(0x9301, "2=2 2=47 2=27 2=50 2=27 1=1");
    EXPECT_EQ(takeOtherRequests(), "");
    EXPECT_FALSE(hero().isAutoRunning());
}

TEST_F(GameWorldTest, AFlyPointActsOnlyAfterTheHeroWasAway) {
    store().flyPoints = {{.id = 4, .x = kHomeX, .y = kHomeY}};
    // The fly point lies under the hero from the start. A step to the next tile doesn't set it
    // off; four tiles away and back again does.
    walk(-1, 0);
    EXPECT_EQ(takeOtherRequests(), "");
    walk(4, 0);
    walk(0, 0);
    EXPECT_EQ(takeOtherRequests(), "9015 ");
    // A refusal ends the flight, and tell() gives false for it.
    EXPECT_FALSE(tell(0x9016, word(8, hero().getUnitId()), /*result=*/1));
    EXPECT_FALSE(hero().inFlight);
}

TEST_F(GameWorldTest, WhoHasFlownIsNotFlownBackWhereHisWayBrushesAWall) {
    // Each point leads to the other, so one wrongly set off at his landing would send the hero
    // straight back.
    store().flyPoints = {{.id = 1, .x = 60, .y = 12, .toX = 69, .toY = 12},
                         {.id = 2, .x = 69, .y = 12, .toX = 60, .toY = 12}};
    world().setPosition(&hero(), tileCentre(69, 12));
    // The state right after a landing: the point under him stays quiet until he has been away from
    // it.
    hero().flyPointArmed = false;
    takeOtherRequests();
    hero().setAutoRun(world().caculateAutoRun(hero().getPosition(), tileCentre(77, 20)), /*show=*/false);
    run(1);
    EXPECT_EQ(takeOtherRequests(), "");
}

TEST_F(GameWorldTest, WhatHoldsTheHeroEndsThoughNobodyTellsOfIt) {
    store().flyPoints = {{.id = 4, .x = kHomeX, .y = kHomeY}};
    walk(4, 0);
    walk(0, 0);
    EXPECT_TRUE(hero().inFlight);
    // Ten seconds of silence are enough to end the flight that the server never confirmed.
    run(10);
    EXPECT_FALSE(hero().inFlight) << "the server has said nothing";

    hero().setGathering(InteractMetiral::initInteractMetiral());
    walk(1, 0);
    EXPECT_EQ(hero().getGatherTarget(), nullptr);

    // There is no panel that would hear of it.
    const auto dies = [] {
        tell(0x9903, word(8, hero().getUnitId()) + word(8, 0));
        // Sitting down again after death must not bring the meditation back.
        hero().changeToSitting();  // for a cycle that was under way
    };
    const auto isGranted = [] { tell(0x4604, ""); };
    const auto roleDataComes = [] {
        std::string wire;  // all numbers 0, all texts empty
        for (int i = 0; i < 60; ++i) wire += word(8, 0);
        tell(0x2101, wire);
    };
    // Three different messages have to end the meditation. Each round first revives the hero,
    // because the first of them kills him.
    for (const std::function<void()>& end : {std::function<void()>(dies), {isGranted}, {roleDataComes}}) {
        hero().reborn();
        hero().changeToSitting();
        EXPECT_EQ(store().heroBusyState(), kHeroMeditates);
        // Set by hand so that its being cleared shows.
        store().haveSitRequested = true;
        end();
        EXPECT_EQ(store().heroBusyState(), kHeroIsFree);
        EXPECT_FALSE(store().haveSitRequested);
    }
}

TEST_F(GameWorldTest, AnExitLetsTheHeroGoWhenItIsRefusedOrSilent) {
    // One exit, four tiles to the right of home, leads to map 101.
    store().nextMaps = {{101, 0, "Town", {{kHomeX + 4, kHomeY}}}};
    const auto isRefused = [] { tell(0x9005, "s=No", /*result=*/1); };
    const auto staysSilent = [this] { run(10); };
    for (const std::function<void()>& answer : {std::function<void()>(isRefused), {staysSilent}}) {
        walk(4, 0);
        EXPECT_EQ(takeOtherRequests(), "9004 ");
        // He counts as running while the answer is out, which keeps him at the exit. Both a
        // refusal and ten seconds without an answer must release him.
        EXPECT_TRUE(hero().isAutoRunning()) << "he waits";
        answer();
        EXPECT_FALSE(hero().isAutoRunning());
        // One tile back and then home again must not repeat the request. Having been home makes
        // the next round a new visit, which may ask again.
        walk(3, 0);
        EXPECT_EQ(tileOfPixel(hero().getPositionX()), kHomeX + 3) << "he may walk there";
        walk(0, 0);
        EXPECT_EQ(tileOfPixel(hero().getPositionX()), kHomeX);
        EXPECT_EQ(takeOtherRequests().find("9004"), std::string::npos) << "once a visit";
    }
    walk(3, 0);
    isRefused();
    takeOtherRequests();
    // An errand to the map behind the exit counts as a new wish, so the request goes out in spite
    // of the refusal just before.
    world().setAutoRun(101, 1, 1, 0, "", 0);
    tell(0x9301, "2=2 2=50 2=27 2=51 2=27 1=0");
    run(1);
    EXPECT_NE(takeOtherRequests().find("9004"), std::string::npos) << "unless he is sent there anew";
}

TEST_F(GameWorldTest, AFollowerIsNotAskedEachSecondToGiveUpHisMatch) {
    store().setIsFollowLeader(true);
    // Following and being matched together would raise the question whenever the leader's place
    // comes in, which is about once a second.
    store().wizardMatching = true;
    tell(0x240A, "4=2 4=102 4=50 4=27");  // on another line
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

TEST_F(GameWorldTest, AnotherPlayersLandingCarriesNobodyOff) {
    addPlayer(20, 1, 0)->flyPointId = 3;
    tell(0x9018, word(8, idOf(EntityId::kPlayer, 20)));
    // The landing names player 20 and his fly point. The hero must not answer for him with a
    // request of his own.
    EXPECT_EQ(takeOtherRequests(), "");
}

TEST_F(GameWorldTest, ADungeonGateActsOnceEachEntryAndNotUnderWhoArrives) {
    // Static because the lambda captures nothing, and a static local can be used without a
    // capture. It is set to 0 apart from its definition so that a repeated run starts anew.
    static int opened;
    opened = 0;
    const HookFilling choice{worldHooks::openUnderCityChoice, [](Teleport*) { ++opened; }};
    const std::string gate = "1=1 2=47 2=27 4=103 4=1 1=0 8=1 2=0 2=1 1=0 1=1";
    tell(0x901B, gate);
    // The same gate told twice is stored once.
    tell(0x901B, gate);
    ASSERT_EQ(store().teleports.size(), 1u);
    const struct {
        KXPoint fromGate;
        // The gate reaches 64 to the side and 32 up or down, borders included. At (10, 0) he is
        // inside but was there from the start; (65, 0) is out; (64, 32) is the first entry. (-96,
        // -96) and (0, 33) are out again, so (0, 0) is the second.
        int opened;
    } kSteps[] = {{{10, 0}, 0}, {{65, 0}, 0}, {{64, 32}, 1}, {{-96, -96}, 1}, {{0, 33}, 1}, {{0, 0}, 2}};
    for (const auto& step : kSteps) {
        world().setPosition(&hero(), tileCentre(kHomeX, kHomeY) + step.fromGate);
        world().part<WorldGates>().checkDungeonGates();
        EXPECT_EQ(opened, step.opened) << step.fromGate.x << ", " << step.fromGate.y;
    }
    // A leading 0 takes the gate away.
    tell(0x901B, "1=0 2=47 2=27 4=103");
    EXPECT_EQ(world().checkUndercityTeleport(), nullptr);
}

TEST_F(GameWorldTest, WhoFliesOrDashesToTheSouthPassesOverWhatStandsThere) {
    // Drawing order is the height on the map in pixels: the farther south, the later drawn.
    const auto south = [](int tiles) { return static_cast<int>(tileCentre(kHomeX, kHomeY + tiles).y); };
    Player& ann = *addPlayer(8, 0, 1);
    ann.actList.push_back({.kind = ActPack::kDash, .point = tileCentre(kHomeX, kHomeY + 3)});
    run(0.1f);
    // On the way south he takes the order of his goal at once, or the things he passes over would
    // cover him.
    EXPECT_EQ(ann.getZOrder(), south(3));
    hero().playerFlyAction(hero().getPosition(), tileCentre(kHomeX, kHomeY + 4));
    EXPECT_EQ(hero().getZOrder(), south(4));
    run(5);
    // On the way back north he keeps the order of his start for the same reason: the goal's
    // smaller number would put him behind what he has yet to cross.
    hero().playerFlyAction(hero().getPosition(), tileCentre(kHomeX, kHomeY));
    EXPECT_EQ(hero().getZOrder(), south(4)) << "he still stands before it";
}

TEST_F(GameWorldTest, AGraveThatMovesTakesItsPlaceAmongThePeople) {
    tell(0x43A3, "2=1 4=1 2=" + std::to_string(kHomeX) + " 2=" + std::to_string(kHomeY) + " 2=60");
    const KXPoint place = tileCentre(kHomeX + 2, kHomeY + 3);
    // The id is the same, so the grave is moved and not added.
    tell(0x43A3, "2=1 4=1 2=" + std::to_string(kHomeX + 2) + " 2=" + std::to_string(kHomeY + 3) + " 2=60");
    std::vector<int> orders;
    // Searches the whole tree below the map for nodes at the new place, whatever layer they hang
    // in. One must be found, ordered 30 above its feet's height like something standing there.
    const std::function<void(const engine::Node*)> look = [&](const engine::Node* node) {
        if (node->getPosition() == place) orders.push_back(node->getZOrder());
        node->eachChild(look);
    };
    look(world().getGameMap());
    EXPECT_EQ(orders, std::vector<int>{static_cast<int>(place.y) - 30});
}

TEST_F(GameWorldTest, ADungeonGateLetsPassWhoRunsToAPlaceOfThisMap) {
    tell(0x901B, "1=1 2=51 2=27 4=103 4=1 1=0 8=1 2=0 2=1 1=0 1=1");
    takeOtherRequests();
    // The goal is nine tiles to the right and the gate four, so the straight way leads over it. An
    // errand on the same map must pass without a request.
    errands::send(world(), {.map = store().mapId, .tileX = kHomeX + 9, .tileY = kHomeY}, errands::Way::Own);
    run(3);
    EXPECT_EQ(hero().getPosition(), tileCentre(kHomeX + 9, kHomeY));
    EXPECT_EQ(takeOtherRequests(), "");
}

TEST_F(GameWorldTest, TheFirstOfTwoJumpGatesAsksOnlyOnce) {
    store().mapSubKind = 100;
    store().guideArrowEnabled = true;
    // One gate is five tiles to the right, the other nine to the left. The hero stops on the
    // first, and it may send its request once although he stays there.
    for (const int dx : {5, -9}) {
        engine::Node* const gate = engine::Node::create();
        gate->setPosition(tileCentre(kHomeX + dx, kHomeY));
        world().part<WorldGates>().m_vJumpTeleports.emplace_back(gate);
    }
    walk(5, 0);
    EXPECT_EQ(takeOtherRequests(), "9004 ");
}

TEST_F(GameWorldTest, OverlappingStallBoardsAreListedAndALoneOneOpens) {
    Player* const ann = addPlayer(20, 1, 0);
    addPlayer(21, 12, 0);
    world().AddShopName("Mine", 0);
    tell(0x9020, "4=20 1=2 1=1 s=Peaches");
    tell(0x9020, "4=21 1=2 1=0 s=Ore");
    // Three boards exist: the hero's own, Ann's beside him and one twelve tiles off. His own is
    // not listed and the far one is out of reach, so Ann's is alone and opens directly.
    press("openStall", dynamic_cast<UIComponent*>(ann->getChildByTag(1234)));
    EXPECT_EQ(takeOtherRequests(), "1F1A ");
    EXPECT_EQ(store().stallTargetId, 20u);
    ASSERT_EQ(world().part<StallsInReach>().stalls.size(), 1u);
    EXPECT_EQ(world().part<StallsInReach>().stalls[0].name, "Peaches");
    // A name of 220 letters and two line breaks is cut to 32 letters, which keeps the board small
    // and stops it from overlapping the distant one.
    tell(0x9020, "4=20 1=2 1=1 s=" + std::string(220, 'W') + "\n\n");
    press("openStall", dynamic_cast<UIComponent*>(ann->getChildByTag(1234)));
    EXPECT_EQ(world().part<StallsInReach>().stalls.at(0).name, std::string(32, 'W')) << "nobody covers the map";
    // The state 0 closes the stall, and its board goes from the player.
    tell(0x9020, "4=20 1=0 1=0 s");
    EXPECT_EQ(ann->getChildByTag(1234), nullptr);
}

TEST_F(GameWorldTest, AVoteThatIsOverSaysSoAndDoesNotSpoilTheNext) {
    const FrameClock clock;
    // Presses the first button of the vote's dialog, wherever in the popups it is.
    const auto agree = [&] {
        YQPopUpShow::getInstance()->getPopUIByEvent(DialogEvent::EntryVote)->onTouchInUE("but1", nullptr);
    };
    const std::string id = "4=5 ", oneSecond = "4=1 ", oneMinute = "4=60 ";
    tell(0x4303, id + oneSecond + "s=Enter?");
    run(2);
    // The vote ran for one second and two have passed, so agreeing sends nothing.
    agree();
    run(1);
    EXPECT_EQ(takeOtherRequests(), "");

    tell(0x4303, id + oneSecond + "s=Enter?");
    run(2);
    // The new vote arrives while the dialog of the expired one may still be up. Its text must be
    // shown, and agreeing must count for it, with its own sixty seconds.
    tell(0x4303, id + oneMinute + "s=Again?");
    run(1);
    EXPECT_EQ(shownTexts(YQPopUpShow::getInstance()).at(0), "Again?");
    agree();
    EXPECT_EQ(takeOtherRequests(), "4304 ");
}

TEST_F(GameWorldTest, FetchesThePacksThatItAskedAbout) {
    store().downloadResList = {"res50"};
    offerDownload("", "Fetch it?");
    // The stored list changes while the dialog is open. Pressing the button has to bring back the
    // one the question was about.
    store().downloadResList = {"res80"};
    auto* const dialog = childOfClass<YQPopComponent>(YQPopUpShow::getInstance());
    press("slicedDownload", dialog);
    EXPECT_EQ(store().downloadResList, std::vector<std::string>{"res50"});
}

TEST_F(GameWorldTest, APendingMatchIsAskedAboutInPlaceOfLeaving) {
    store().wizardMatched = true;
    for (const int question : {53, 54}) {
        question == 53 ? KXSenderHandler::enterDungeon(5, 0, 0) : KXSenderHandler::selectPelkLine(5);
        run(0.5f);
        EXPECT_EQ(shownTexts(YQPopUpShow::getInstance()), std::vector{(TextId{35, question}.str())});
        // Closes the first question, so that the second round doesn't read its text.
        YQPopUpShow::release();
    }
}

TEST_F(GameWorldTest, FollowsTheLeaderOnceASecond) {
    world().upDataFollowLeader(true);
    // Switching it on twice must not double the requests: 2.2 s bring two of them, not four.
    world().upDataFollowLeader(true);
    EXPECT_TRUE(hero().showsAutoRunSign()) << "its button ends it";
    run(2.2f);
    EXPECT_EQ(takeOtherRequests(), "2409 2409 ");
    // Covers both at once, as the requests are looked at just once at the end: none may go out
    // while he sits, and none after the button was pressed.
    hero().changeToSitting();
    run(2);
    hero().changeToWatting();
    press("cancelFollowLeader");
    run(2);
    EXPECT_EQ(takeOtherRequests(), "");
    EXPECT_FALSE(hero().showsAutoRunSign());
}

TEST_F(GameWorldTest, TheCameraLooksAtTheHerosChestHoweverHeCameThere) {
    run(1);
    const KXPoint rest = world().getGameMap()->getCameraMiddle();
    // Putting the hero where he already stands goes another way than following him. Both have to
    // aim at the same point of his body, or the picture would jump.
    world().setPosition(&hero(), KXPoint(hero().getPosition()));
    EXPECT_EQ(world().getGameMap()->getCameraMiddle(), rest);
}

TEST_F(GameWorldTest, ASlowCameraIsAsFastAsEverOnceItHasArrived) {
    run(1);
    CameraFocusData& camera = *world().getCameraFocus();
    const auto middle = [] { return world().getGameMap()->getCameraMiddle(); };
    const KXPoint rest = middle();
    camera.setCameraBackSpeed(0.1f);
    // The slow speed must not be used up while there is nothing to catch up with.
    run(1);  // at rest: the way is still to come
    for (const float side : {-300.0f, 300.0f}) {
        world().setPosition(&hero(), hero().getPosition() + KXPoint{side, 0});
        // Puts the camera back to where the hero was, so that it has the whole 300 to go. A tenth
        // of it is 30 in the first frame, and a hundred frames are enough to arrive.
        camera.setMapScalePoint(1, rest);
        frames(1);
        EXPECT_NEAR(middle().x - rest.x, side / 10, 2);
        frames(100);
        EXPECT_NEAR(middle().x - rest.x, side, 2);
        // The way back is made without setting the speed again. Arriving has ended the slowness,
        // so a single frame covers the full distance.
        world().setPosition(&hero(), hero().getPosition() - KXPoint{side, 0});
        camera.setMapScalePoint(1, rest + KXPoint{side, 0});
        frames(1);
        EXPECT_NEAR(middle().x, rest.x, 2) << "he is followed at once";
        // Slow again for the other direction, since the arrival took the setting away.
        camera.setCameraBackSpeed(0.1f);
    }
}

TEST_F(GameWorldTest, WhoStandsAndIsPutElsewhereIsSeenThere) {
    const Player* const ann = addPlayer(20, 1, 0);
    const KXPoint place = tileCentre(kHomeX + 5, kHomeY);
    // The place is given in pixels. A standing player is put there without walking, and takes the
    // direction sent with it.
    tell(0x9111, word(2, static_cast<u64>(place.x)) + word(2, static_cast<u64>(place.y)) + "1=1 2=180 4=20 2=0",
         ActPack::kArrive);
    run(0.1f);
    EXPECT_EQ(ann->getPosition(), place);
    EXPECT_EQ(ann->getDirection(), 1);
}

TEST_F(GameWorldTest, AShakeFlipsAndDecaysToRest) {
    const KXPoint rest = world().getGameMap()->getCameraMiddle();
    const auto offset = [&] { return world().getGameMap()->getCameraMiddle() - rest; };
    world().getCameraFocus()->setEarthQuick(false, 100);
    frames(1);
    const KXPoint first = offset();
    // The first frame moves the camera by the full strength of 100. The next turns both parts
    // round and multiplies them by the damping, and 80 more leave next to nothing.
    EXPECT_NEAR(std::hypot(first.x, first.y), 100, 2);
    frames(1);
    const float damping = GameConfigParameter::getInstance()->getVirateDamping();
    EXPECT_NEAR(offset().x, -first.x * damping, 2);
    EXPECT_NEAR(offset().y, -first.y * damping, 2);
    frames(80);
    EXPECT_NEAR(std::hypot(offset().x, offset().y), 0, 1.5);
}

TEST_F(GameWorldTest, GivesUpMoreAsMemoryRunsShort) {
    PublicConst& limits = *PublicConst::getInstance();
    // The rows build on each other, because what was given up comes back later than it went. At 30
    // nothing is limited yet, 29 limits equipment, 24 pets as well. At 100 both limits still hold,
    // and 101 lifts them. The delay is shorter while memory is low.
    const struct {
        int free;
        bool equip, pet;
        float delay;
    } kInTurn[] = {{101, false, false, 30}, {30, false, false, 30}, {29, true, false, 10},
                   {24, true, true, 10},    {100, true, true, 30},  {101, false, false, 30}};
    for (const auto& c : kInTurn) {
        EXPECT_EQ(world().part<MemoryWatch>().relieve(c.free), c.delay) << c.free;
        EXPECT_EQ(std::pair(limits.equipLimited, limits.petLimited), std::pair(c.equip, c.pet)) << c.free;
    }
}

TEST_F(GameWorldTest, ARoleHearsOneLineAMapAndRemembersItsFirstTimes) {
    // Adds up the counts of both lines, because either may be chosen. Two calls giving a sum of 1
    // show that the first one used up the pending voice.
    const auto heard = [] {
        const RoleFile file("DungeonSound.ini");
        return file.getInt("ENTERDUNGEON", "SOUND1") + file.getInt("ENTERDUNGEON", "SOUND2");
    };
    store().dungeonVoicePending = true;
    GameWorld::PlayDungeonSound("ENTERDUNGEON");
    GameWorld::PlayDungeonSound("ENTERDUNGEON");
    EXPECT_EQ(heard(), 1);

    GameWorld::saveFirstAction("laba", true);
    EXPECT_TRUE(GameWorld::loadFirstAction("laba"));
    // The notes belong to a role: another role on the same device has not done this yet.
    MainController::loginData->roleId = kOwnRole + 1;
    EXPECT_FALSE(GameWorld::loadFirstAction("laba"));
}

}  // namespace
