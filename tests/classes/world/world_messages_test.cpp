/*
 * Feeds messages to the world and checks what they change in the store, on units and in the
 * remembered look of players. Most tests send a code with a body written as wire text through
 * tell, whose result says whether the code was accepted, and then read the state back. Numbers in
 * the wire text are written as width in bytes and value, so 4=20 is a four-byte 20. The cases also
 * cover refused messages, bodies cut short and ids that nobody in view has.
 */
#include <gmock/gmock.h>

#include "Classes/combat/defend_self_ai.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/appearances.h"
#include "engine/nodes/label.h"
#include "tests/classes/world/world_test.h"

namespace {

using WorldNewsTest = WorldTest;

// The bodies are empty, so acceptance here hangs on the code and not on what the message carries.
TEST_F(WorldNewsTest, CodesThatOnlyPanelsHearAreAccepted) {
    for (const u16 code : {0x2430, 0x2730, 0x3C05, 0x3C0E, 0x4A06, 0x4C1E, 0x530A, 0x5316, 0x5317, 0x5327, 0x540B,
                           0x5411, 0x5601, 0x5608, 0x6012, 0x6203, 0x6404, 0x6809, 0x6A15, 0x7602, 0xD008})
        EXPECT_TRUE(tell(code, "")) << std::hex << code;
    for (const u16 code : {0x5602, 0x6001, 0x6B01, 0x9402, 0xFFFF}) EXPECT_FALSE(tell(code, "")) << std::hex << code;
}

TEST_F(WorldNewsTest, RefusedAndCutMessagesLeaveWhatIsKeptAsItWas) {
    const struct {
        u16 code;
        const char* wire;
        // A plain function pointer, so the lambdas in the table capture nothing and the unary plus
        // turns them into one. The braces in u64{...} allow no narrowing.
        u64 (*kept)();
        u64 value;
    } kCases[] = {
        {0x271F, "2=1 2=5 4 4 4 2=1 4 4=0", +[] { return u64{store().dailyTaskAward.extraAwardNumber}; }, 5},
        {0x34C2, "4=2 4=11 4=12", +[] { return u64{store().playedPlots.size()}; }, 2},
        {0x34C5, "4=2 4=11 4=12", +[] { return u64{store().playedGuides.size()}; }, 2},
        {0x4600, "1 1=30 2 4=3 2 1=4 4=0 1=1", +[] { return u64{store().sitStoneMax}; }, 30},
        {0x5909, "1=1 1 1 s=Busy 5x( 1=1 ) 1=1 1=40 1=1 1=1 1=60 1=2 1 1 1",
         +[] { return u64{store().getProtectionAI()->getAutoFightSetResponse()->items[0].proportion}; }, 40},
        {0x6A00, "1=1 1=1 1=0 1=3 1=0 1=3 2=1 1=3 2=0", +[] { return u64{store().getEscortConfigList()->escortMax}; },
         3},
    };
    for (const auto& c : kCases) {
        tell(c.code, c.wire);
        EXPECT_EQ(c.kept(), c.value) << std::hex << c.code;
        // First a refusal, with a non-zero result and a text as its body, then the good body
        // without its last byte. For 0x34C2 the cut leaves a count of 2 but one whole id, so a
        // list cleared and refilled while reading would end up with 1 entry and not 2.
        tell(c.code, "s=Not_now.", /*result=*/1);
        const std::string whole = WireText(c.wire).bytes;
        world().processMess(receivedPackage(c.code, 0, whole.substr(0, whole.size() - 1)).get());
        EXPECT_EQ(c.kept(), c.value) << std::hex << c.code;
    }
}

// The 90 is neither added to the stored 500 nor put in its place.
TEST_F(WorldNewsTest, AGainOfPowerIsNotThePower) {
    store().fightPower = 500;
    tell(0x3520, "4=90");
    EXPECT_EQ(store().fightPower, 500u);
}

TEST_F(WorldNewsTest, AMountIsRememberedForAPlayerOutOfSight) {
    // The unit leaves the world first, so what is read back comes from the record kept by role id.
    // The two-byte 65535 must come out as -1, and a role nobody knows is still an accepted
    // message.
    world().spRemove(addPlayer(20, 2, 0)->getUnitId());
    tell(0x6000, "4=20 2=32 2=65535");
    EXPECT_EQ(world().getPlayerModeByRoleId(20)->horseId, 32);
    EXPECT_EQ(world().getPlayerModeByRoleId(20)->horseGrade, -1);
    EXPECT_TRUE(tell(0x6000, "4=99 2=32 2=5"));
}

TEST_F(WorldNewsTest, UnitsChangeSides) {
    const Player* const player = addPlayer(20, 2, 0);
    const Unit* const monster = addMonster(21, -2, 0);
    // A player's message needs a fourth byte after the unit id. Without it nothing may be applied,
    // so the relation stays at 1; the monster below does with three.
    tell(0x9400, word(8, player->getUnitId()) + "1=0 1=3 1=9");
    EXPECT_EQ(player->relation, 1) << "cut short";

    tell(0x9400, word(8, player->getUnitId()) + "1=0 1=3 1=9 1=1");
    EXPECT_EQ(player->relation, 0);
    EXPECT_EQ(player->getplayercolor(), 3);
    EXPECT_TRUE(player->isInSameGroup());

    tell(0x9400, word(8, monster->getUnitId()) + "1=1 1=3 1=9");
    EXPECT_FALSE(monster->isEnemy());
    EXPECT_TRUE(tell(0x9400, "8=99 1=0 1=0 1=0"));
}

TEST_F(WorldNewsTest, NamesFollowTheArenasRosterAndThePkMode) {
    const auto colourOf = [](const Player& player) {
        return static_cast<engine::Label*>(player.getNameNode())->getColor();
    };
    Player& ann = *addPlayer(20, 2, 0);
    ann.setShowName(true);
    // Taken before the group and the mode change, as the colour to compare with afterwards.
    const engine::Color3 beige = colourOf(ann);
    ann.setIsSameGroup(true);
    hero().setAim(&ann);
    tell(0x5202, "1=2");
    EXPECT_NE(colourOf(ann), beige) << "one of his group";

    store().mapSubKind = map_sub_kind::kArena;
    // The roster lists two entries, the hero's own role and role 20, and both names must get a
    // side flag.
    tell(0x43DC, "1=0 1=1 1=1 1=1 1=2 " + word(4, kOwnRole) + "1=0 1=1 s=Rowan 1=1 4=20 1=0 1=1 s=Ann 1=2");
    EXPECT_TRUE(hero().getNameNode()->getChildByTag(unit_tag::kSideFlag));
    EXPECT_TRUE(ann.getNameNode()->getChildByTag(unit_tag::kSideFlag));
}

// The title is addressed by role id and the fashion by unit id, yet both must land in the one
// record kept for role 20.
TEST_F(WorldNewsTest, WhoComesBackIntoViewLooksAsHeHasChanged) {
    Player* const ann = addPlayer(20, 2, 0);
    tell(0x6405, "4=20 4=3");
    tell(0x6818, word(8, ann->getUnitId()) + "1=0");
    EXPECT_EQ(world().getPlayerModeByRoleId(20)->titleId, 3u);
    EXPECT_FALSE(world().getPlayerModeByRoleId(20)->showFashion);
}

TEST_F(WorldNewsTest, AWeaponOfAnotherTypeIsHeldOtherwise) {
    Player* const ann = addPlayer(20, 2, 0);
    tell(0x9008, "4=20 1=1  1=1 1=2 2 2=9 4  2=0 2=0 4=0 s=Herons 4=0 4=0 s 4=0 2=0 4=0 2=0");
    EXPECT_EQ(ann->getWeaponType(), 2);
}

TEST_F(WorldNewsTest, TheStoreKeepsOnlyTheHerosPkState) {
    // The other player's flag changes on his unit alone and the store stays at 0. The hero's own
    // flag goes to both.
    const Player* const other = addPlayer(20, 2, 0);
    tell(0xAC00, "4=20 2=1");
    EXPECT_EQ(other->getPVPFlag(), 1);
    EXPECT_EQ(store().pvpFlag, 0);
    tell(0xAC00, word(4, kOwnRole) + "2=2");
    EXPECT_EQ(hero().getPVPFlag(), 2);
    EXPECT_EQ(store().pvpFlag, 2);

    tell(0x9401, "1=2");
    EXPECT_EQ(hero().getNameColor(), 2);
    // A fresh user stands in for the hero on the next map. The name colour 2 was set on the old
    // one, so the new one can have it only from the store.
    const engine::Ref<User> onTheNextMap = User::initUser();
    EXPECT_EQ(store().setUserData(onTheNextMap.get())->getNameColor(), 2);
    tell(0x5202, "1=3");
    tell(0x5202, "s=No", /*result=*/1);
    EXPECT_EQ(store().pkMode, 3);
}

// The first result has zero for both scores and is dropped. The second is kept as 7 and 2 + 3 = 5.
TEST_F(WorldNewsTest, AGuildBattleResultCountsWhenSomebodyScored) {
    tell(0x6B02, "s=Lotus 4=0 4=0 4=9 4 4");
    tell(0x6B02, "s=Lotus 4=2 4=3 4=7 4 4");
    EXPECT_THAT(store().legionBattleResults, testing::ElementsAre(testing::FieldsAre(7u, 5u)));
}

// With the question off no popup opens, and the answer goes out as a request at once.
TEST_F(WorldNewsTest, AnOfferOfFriendshipIsTakenUnaskedWhenTheQuestionIsOff) {
    GameSetData::getInstance()->setVisibleFriendInviteUI(false);
    tell(0xD00D, "4=20");
    GameSetData::getInstance()->setVisibleFriendInviteUI(true);
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
    EXPECT_THAT(takeRequests(), testing::HasSubstr("2200"));
}

}  // namespace
