/*
 * Feeds the player store with the messages that fill it: the role data after the login, the entry
 * into a map, and smaller ones. The texts for the two large messages are built by helpers whose
 * parameters replace the parts a test varies. Readers are run on complete messages, where they
 * must use up all bytes, and on cut ones, where the store has to stay consistent. Several tests
 * put old state into the store first, because what a message resets matters as much as what it
 * sets.
 */
#include <gtest/gtest.h>

#include "Classes/battlefield/contest/kx_compare_icon.h"
#include "Classes/map/teleport.h"
#include "Classes/net/records/items/equip_change_notify.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/team_info.h"
#include "Classes/store/tracker_state.h"
#include "engine/base/log.h"
#include "tests/classes/world/player_store.h"

namespace {

/// A skill as a quick slot has it, with this id.
std::string skill(int id) {
    return "1=1 4=" + std::to_string(id) +
           " 1=5 s=Slash 2=15 1 1 1 1 1=2 1=3 2 2 2 2 2 2 2=25 2=9 2 2 2=7 4=11 4=12 2 2 1 ";
}

std::string roleData(int level = 15, const std::string& weapons = "1=3 2=10 2=20 2=30 1=3 1=1 1=1 1=2 1=0 1=3 1=0",
                     const std::string& award = "1=1 2=20 4=5 4=6 4=66 1=2 s=Sword") {
    // The order of the words is the layout that fileProcess() expects. A value that is put in or
    // left out shifts all those behind it, so a change here has to go with one in the reader.
    return "s=Ann 1=1 1=2 1=3 2=" + std::to_string(level) +
           " 8=100 8=200 4=50 4=60 4=30 4=40 1=180 1=3 4=1000 4=5 4=6 4=7 4=8 8=77 s=Lotus 1=4 1=1 s 1 "
           // Three pieces of equipment; the store has no place for the last.
           "1=3 1=1 2=259 2 2=501 2 2 1=5 2 2 2=502 2 2 1=21 2 2 2=999 2 2 "
           // Quick slots: two at the end have positions of their own, the last has none.
           "1=7 1=0 1=9 " +
           skill(90) + "1=0 1=10 " + skill(100) + "1=0 1=11 " + skill(110) + "1=3 1=4 1 2 1=1 1=5 1=2 1=6 " +
           "1=0 1=200 " + skill(200) +  //
           "4=50 4=40 2 2 4=12 4 1=9 4=0 1=1 "
           // Unlocked functions: of the head and of the tool bar.
           "2=2 2=3 2=2 2=102 1=0 s 2=103 1=1 s 2=4 2=1 2=102 1=1 s 2=1 2=41 2=5 2=1 2=7 1=1 "
           "1=1 " +
           weapons + " " + award + " 4=25 1=1 4=8 1=1 1=2 4=99 4=3600 s=Shop 4=3 1=1 1=1 4=5 1=2 s=Sir 1";
}

struct RoleData : PlayerStore {
    bool read(const std::string& wire) {
        return readsAll(wire, [this](NetDataPackage* package) { player.fileProcess(package); });
    }
    // Gives 0 for an empty slot. It follows the pointer without a check, so each slot must have an
    // object, even if that object is a null one.
    [[nodiscard]] u32 idInSlot(std::size_t slot) const {
        const Fast& fast = *player.fastBar[slot];
        return fast.isNull() ? 0 : fast.id;
    }
};

TEST_F(RoleData, FillsTheStore) {
    // These four lines leave traces of an earlier state: a skill in slot 3, a comparison,
    // following the leader, and a piece of equipment in place 17. The message mentions none of
    // them, and they have to be gone afterwards.
    player.fastBar[3] = engine::Ref<Fast>::adopt(new SkillFast);
    player.compareRecord.emplace();
    player.isFollowLeader = true;
    player.equipArray[17] = 55;
    ASSERT_TRUE(read(roleData()));

    EXPECT_EQ(player.name, "Ann");
    EXPECT_EQ(player.nation, 2);
    EXPECT_EQ(player.level, 15);
    EXPECT_EQ(player.maxExp, 200);
    EXPECT_EQ(player.speed, 180);
    EXPECT_EQ(player.getMoney(), 1000u);
    EXPECT_EQ(player.getScore(), 8u);
    EXPECT_EQ(player.guildId, 77u);
    EXPECT_EQ(player.guildRights, 1);
    EXPECT_EQ(player.equipArray[1], 501u);
    EXPECT_EQ(player.equipArray[5], 502u);
    EXPECT_EQ(player.equipArray[17], 0u) << "he wears it no more";
    // The id is 259, which is 0x103, so the low byte is 3.
    EXPECT_EQ(player.weaponType, 3) << "the low byte of the weapon's id";
    // The message says 50 with a maximum of 40.
    EXPECT_EQ(player.power, 40u) << "never above the maximum";
    EXPECT_EQ(player.roleTimeValue, 20u);
    EXPECT_EQ(player.pkMode, 1);
    EXPECT_TRUE(player.clientPKMode);
    EXPECT_EQ(player.funcUnlockCache.toolBarFuncs.at(0).subFuncs.at(0).subFuncId, 7);
    EXPECT_EQ(player.equipEnhanceValue, 66u);
    EXPECT_EQ(player.nextAwardText, "Sword");
    EXPECT_EQ(player.stallName, "Shop");
    EXPECT_EQ(player.heroBusyState(), kHeroRunsStall) << "he runs a stall";
    EXPECT_TRUE(player.firstRechargeOffer);
    EXPECT_EQ(player.namePrefix, "Sir");

    EXPECT_TRUE(player.startAutoFightFlag);
    EXPECT_FALSE(player.isFollowLeader || player.compareRecord);
    // Reading the role data also sends two requests, in this order.
    EXPECT_EQ(takeRequests(), "5908 34CD ") << "the auto-fight settings, the joystick";
}

TEST_F(RoleData, LeavesWhatBelongsToTheMapOrTheLogin) {
    // One value for each span of time: the first ends with the map, the errand, the mission and
    // the team end with the login, and the reward flag outlasts both. The role data itself must
    // not touch any of them.
    player.flyActionActive = true;
    player.errand.map = 102;
    player.maintainRewardFlag = true;
    TrackerState::s_iAutoMissionID = 12;
    // The team list is global and not part of the player, so beginLogin() has to empty it
    // separately.
    team::put({.roleId = 5});
    ASSERT_TRUE(read(roleData()));
    EXPECT_TRUE(player.flyActionActive);

    player.beginMap();
    EXPECT_FALSE(player.flyActionActive);
    EXPECT_EQ(player.errand.map, 102) << "a run goes on from map to map";
    EXPECT_EQ(TrackerState::s_iAutoMissionID, 12);
    EXPECT_FALSE(g_vTeamInfo.empty());

    player.beginLogin();
    EXPECT_FALSE(player.errand);
    EXPECT_EQ(TrackerState::s_iAutoMissionID, 0);
    EXPECT_TRUE(g_vTeamInfo.empty()) << "the server names them again";
    EXPECT_TRUE(player.maintainRewardFlag);
}

TEST_F(RoleData, PutsSkillsIntoTheirQuickSlotsAndLeavesNoneWithoutAnObject) {
    player.fastBar[3] = engine::Ref<Fast>::adopt(new SkillFast);
    ASSERT_TRUE(read(roleData()));
    EXPECT_EQ(idInSlot(9), 90u);
    // skill() writes the same bytes for each id, so it is the slot that decides about the fight
    // sprite.
    EXPECT_TRUE(player.fastBar[9]->getIsFightSprite());
    // Positions 10 and 11 of the message don't lie next to 9 in the bar: they go to slots 23 and
    // 22. Position 200 has no slot, but its skill still has to be read, or the rest of the message
    // would be misread.
    EXPECT_EQ(idInSlot(23), 100u);
    EXPECT_FALSE(player.fastBar[23]->getIsFightSprite());
    EXPECT_EQ(idInSlot(22), 110u);
    // Slot 3 had a skill that the message doesn't name, and 4 to 6 are named with no skill. All of
    // them must end as null objects and not as null pointers, since callers follow the pointer.
    for (const std::size_t slot : {3u, 4u, 5u, 6u}) EXPECT_TRUE(player.fastBar[slot]->isNull()) << slot;
}

TEST_F(RoleData, KeepsBeginnersOutOfFights) {
    player.tempBagNew = true;
    // The message carries the same fighting mode as in the other tests, so the level of 1 alone
    // turns it into 0.
    ASSERT_TRUE(read(roleData(1)));
    EXPECT_EQ(player.pkMode, 0);
    EXPECT_FALSE(player.tempBagNew || player.clientPKMode || player.startAutoFightFlag);
}

TEST_F(RoleData, TellsWhichFunctionsAreUnlocked) {
    ASSERT_TRUE(read(roleData()));
    EXPECT_TRUE(player.isFuncUnlocked(3)) << "a function of the head";
    EXPECT_TRUE(player.isFuncUnlocked(103));
    // 102 occurs under two functions of the head. One unlocked entry is enough, so the search must
    // not stop at the first one that is locked.
    EXPECT_TRUE(player.isFuncUnlocked(102)) << "locked in the first function, unlocked in the second";
    EXPECT_TRUE(player.isFriendUnlocked());
    // 7 is a sub-function of the tool bar, and isFuncUnlocked() doesn't look there.
    EXPECT_FALSE(player.isFuncUnlocked(7));
}

TEST_F(RoleData, ChangesNothingWhenItIsCutShort) {
    ASSERT_TRUE(read(roleData()));
    // Drops the requests of the complete message, so that the check at the end sees those of the
    // cut ones.
    takeRequests();
    // Differs from what the message says, so that even a single field stored from a cut message
    // would show.
    player.name = "Bea";
    player.setMoney(7);
    player.isFollowLeader = true;
    player.namePrefix = "Lady";
    engine::setLogLevel(engine::LogLevel::Error);  // each cut has its warning
    const std::string whole = WireText(roleData()).bytes;
    for (std::size_t size = 0; size < whole.size(); size += 7) {
        const auto cut = receivedPackage(0x2101, 0, whole.substr(0, size));
        // The store may change only after the whole message has been read. If fields were stored
        // while reading, the name would be back to "Ann" as soon as a cut lies behind it.
        player.fileProcess(cut.get());
        EXPECT_TRUE(cut->failed());
    }
    engine::setLogLevel(engine::LogLevel::Info);
    EXPECT_EQ(player.name, "Bea");
    EXPECT_EQ(player.getMoney(), 7u);
    // The quick slots still hold what the complete message put there; a cut one must not clear
    // them first.
    EXPECT_EQ(idInSlot(9), 90u);
    EXPECT_EQ(player.namePrefix, "Lady");
    EXPECT_TRUE(player.isFollowLeader);
    EXPECT_EQ(takeRequests(), "");
}

TEST_F(RoleData, FindsTheNextWeapons) {
    const struct {
        const char* wire;
        int level, nextLevel;
        // 1 is unlocked, 0 is locked, and -1 is locked while the role's level is too low for the
        // next weapon. With level 15 and weapons at 10, 20 and 30, the next one needs 20, so both
        // locked ones get -1. With 12 in place of 20 the level is reached, and both get 0, even
        // the one at 30.
        std::array<int, 3> states;
    } kCases[] = {
        {"1=3 2=10 2=20 2=30 1=3 1=1 1=1 1=2 1=0 1=3 1=0", 20, 30, {1, -1, -1}},
        {"1=3 2=10 2=12 2=30 1=3 1=1 1=1 1=2 1=0 1=3 1=0", 12, 30, {1, 0, 0}},
        {"1=3 2=10 2=12 2=13 1=3 1=1 1=1 1=2 1=1 1=3 1=1", -1, -1, {1, 1, 1}},
        {"1=3 2=10 2=12 2=13 1=3 1=1 1=1 1=2 1=1 1=3 1=0", 13, -1, {1, 1, 0}},
        // Counted higher than there are weapons: no more than three follow.
        {"1=4 2=10 2=20 2=30 1=9 1=1 1=1 1=2 1=0 1=3 1=0", 20, 30, {1, -1, -1}},
        {"1=0 1=2 1=0 1=1 1=4 1=1", 0, 0, {0, 0, 0}},
    };
    for (const auto& c : kCases) {
        // Clears the states of the case before. The last case names the weapons 0 and 4, which
        // don't exist, so nothing would overwrite old states there.
        player.weaponUnlockStates = {};
        EXPECT_TRUE(read(roleData(15, c.wire))) << c.wire;
        // The level of the first weapon still locked, and below it that of the one after. Either
        // is -1 when there is no such weapon, and 0 when the message brought no levels.
        EXPECT_EQ(player.weaponUnlockLevel, c.level) << c.wire;
        EXPECT_EQ(player.weaponUnlockNextLevel, c.nextLevel) << c.wire;
        EXPECT_EQ(player.weaponUnlockStates, c.states) << c.wire;
    }
    ASSERT_TRUE(read(roleData(15, kCases[0].wire)));
    player.level = 20;
    // Without a package the states are worked out again from the levels already stored. Level 20
    // now reaches the second weapon, so -1 becomes 0.
    player.readWeaponUnlock(nullptr);
    EXPECT_EQ(player.weaponUnlockStates, (std::array{1, 0, 0})) << "after a level-up";
}

TEST_F(RoleData, BringsTheNextAwardInEachOfItsForms) {
    const struct {
        const char* head;
        // Kept apart from the head because the role data has another number, the 66, between the
        // two. In a message of its own the texts follow at once.
        const char* texts;
        u32 kind, level;
    } kCases[] = {
        {"1=0", "", 0, 7},
        {"1=1 2=20 4=5 4=6", "1=2 s=Sword", 1, 20},
        {"1=2 2=21 4=5 4=6", "", 2, 21},
        {"1=4 2=22 4=5 4=6", "s=a s=b s=c", 4, 22},
        {"1=5 2=23 4=5 4=6", "1=3 s=Shield", 5, 23},
    };
    for (const auto& c : kCases) {
        for (const bool withRole : {true, false}) {
            // Reading moves the old level to nextAwardPrevLevel, so it has to be 7 again before
            // each run. Kind 0 brings no level and leaves the 7 in both.
            player.nextAwardLevel = 7;
            const std::string parts[] = {c.head, c.texts};
            EXPECT_TRUE(withRole ? read(roleData(15, "1=0 1=0", parts[0] + " 4=66 " + parts[1]))
                                 : readsAll(parts[0] + " " + parts[1],
                                            [this](NetDataPackage* package) { player.readAward(package); }))
                << c.head;
            EXPECT_EQ(player.nextAwardKind, c.kind);
            EXPECT_EQ(player.nextAwardLevel, c.level);
            EXPECT_EQ(player.nextAwardPrevLevel, 7u);
        }
    }
    // Comes from kind 4, two cases earlier: kind 5 replaces the text but leaves the list of three
    // as it was.
    EXPECT_EQ(player.nextAwardItems[2], "c");
    EXPECT_EQ(player.nextAwardText, "Shield");
    // The head is complete and names level 30, but the texts are missing. The level must not be
    // stored before they have been read.
    player.readAward(package(0x5329, "1=1 2=30 4=5 4=6").get());
    EXPECT_EQ(player.nextAwardLevel, 23u) << "one that is cut short changes nothing";
    EXPECT_EQ(player.nextAwardText, "Shield");
}

// ---- The map ----

std::string mapEntry(int kind, const std::string& sitArea = "1=1 4=8 4=9 4=300 2 2", int resourceLevel = 0) {
    // sitArea is a parameter because its length varies: after the leading 1 come a place, a radius
    // and more, after another number nothing. The map's kind decides between an ordinary map, one
    // with a time limit and a battlefield.
    return "8=513 2=40 2=50 1 1=1 1=1 1=" + std::to_string(kind) +
           " 2=101 2=7 2=2 s=Lotus_lake "
           "2=2 2=1 2=11 2=2 2=12 2=1 2=3 2=13 "
           "2=2 2=102 1=1 s=Hill 2=2 2=1 2=2 2=3 2=4 2=103 1=0 s=Town 2=0 "
           // Two fly points on one tile, one beyond the widest map.
           "2=3 2=1 2=10 2=20 2=30 2=40 2=2 2=10 2=20 2=50 2=60 2=3 2=300 2=400 2=1 2=1 "
           "1=2 4=1 4=" +
           std::to_string(resourceLevel) +
           " 4=6 s=Line_6 "
           "2=2 2=5 2=6 4=70 4=71 1=2 8=72 2 2=74 1=0 1=0 2=7 2=8 4=80 4=81 1=2 8=82 2 2=84 1=1 4=60 1=1 "
           "1=103 4=601 " +
           sitArea + " 4=3 4=9 4=105 2=11 2=12";
}

struct MapEntry : PlayerStore {
    bool read(const std::string& wire) {
        // Keeps the answer of enterMapProcess() apart from the result of read(), which tells
        // whether the message was used up exactly.
        return readsAll(wire, [this](NetDataPackage* package) { canEnter = player.enterMapProcess(package); });
    }
    bool canEnter = false;
};

TEST_F(MapEntry, FillsTheStore) {
    // Set beforehand to show that a map of kind 1 leaves the running time alone.
    player.setCurUndercityTickCount(5);
    ASSERT_TRUE(read(mapEntry(1)));
    EXPECT_TRUE(canEnter);
    EXPECT_EQ(player.unitId, 513u);
    EXPECT_EQ(player.enterTile, (engine::Point{40, 50}));
    EXPECT_TRUE(player.getIsLowSynchro());
    EXPECT_EQ(player.mapId, 101);
    EXPECT_EQ(player.mapName, "Lotus_lake");
    // The message has pairs, 1 with 11 and 2 with 12. They are split into two lists that belong
    // together by index.
    EXPECT_EQ(player.monsterPreloadResIds, (std::vector<u16>{11, 12}));
    EXPECT_EQ(player.preloadList2First, std::vector<u16>{3});
    ASSERT_EQ(player.nextMaps.size(), 2u);
    EXPECT_EQ(player.nextMaps[0].exits.at(1), (engine::Point{3, 4}));
    EXPECT_EQ(player.flyPoints.size(), 3u);
    // Points 1 and 2 both start at tile 10, 20 and lead to 30, 40 and 50, 60. The later one wins,
    // though all three stay in the list.
    EXPECT_EQ(player.getFlyPoint(10, 20)->toX, 50) << "the last one on the tile";
    EXPECT_EQ(player.getFlyPoint(300, 400)->id, 3);
    // The same numbers the other way round are another tile, so a key made of x and y must keep
    // them apart.
    EXPECT_EQ(player.getFlyPoint(20, 10), nullptr);
    ASSERT_EQ(player.teleports.size(), 2u);
    EXPECT_EQ(player.teleports[0]->gateId, 72u);
    EXPECT_FALSE(player.teleports[0]->hasCountdown);
    EXPECT_EQ(player.teleports[1]->countdownSeconds, 60);
    EXPECT_EQ(player.teleports[1]->namePictureId, 84);
    EXPECT_EQ(player.mapSubKind, 103u);
    EXPECT_EQ(player.mapInstance, 601u);
    EXPECT_EQ(player.sitAreaRadius, 300u);
    EXPECT_EQ(player.outsideTileY, 12);
    EXPECT_FALSE(player.isInBattlefield());
    EXPECT_EQ(player.getCurUndercityTickCount(), 5);
}

TEST_F(MapEntry, ActsOnTheKindOfMap) {
    const struct {
        int kind;
        bool battlefield;
        int seconds;
    } kCases[] = {{0, false, -1}, {1, false, 5}, {2, true, 5}};
    for (const auto& c : kCases) {
        // Set again for each case, since kind 0 replaces it with -1.
        player.setCurUndercityTickCount(5);
        EXPECT_TRUE(read(mapEntry(c.kind, "1=0")));
        EXPECT_EQ(player.isInBattlefield(), c.battlefield) << c.kind;
        EXPECT_EQ(player.getCurUndercityTickCount(), c.seconds) << c.kind;
    }
    // Nothing follows the 2 here, so a reader that took it for an area would run past the end and
    // fail.
    EXPECT_TRUE(read(mapEntry(0, "1=2"))) << "only 1 announces an area";
}

TEST_F(MapEntry, TakesTheOldGatesOffTheMap) {
    KXNode map;
    ASSERT_TRUE(read(mapEntry(0)));
    // The gates now have a parent that also holds on to them. Dropping them from the store alone
    // would leave them visible on the map, so the next message has to remove them from their
    // parent, too.
    for (const auto& gate : player.teleports) map.addChild(gate.get());
    ASSERT_TRUE(read(mapEntry(0)));
    // The two gates of the second message exist in the store, but nobody has added them to a node
    // yet.
    EXPECT_EQ(map.getChildrenCount(), 0u);
    EXPECT_EQ(player.teleports.size(), 2u);
}

TEST_F(MapEntry, CanEndAnywhere) {
    engine::setLogLevel(engine::LogLevel::Error);
    const std::string whole = WireText(mapEntry(1)).bytes;
    // Tries each length short of the whole, so the end falls between values as well as within
    // them.
    for (std::size_t size = 0; size < whole.size(); ++size) {
        const auto cut = receivedPackage(0x9001, 0, whole.substr(0, size));
        player.enterMapProcess(cut.get());
        EXPECT_TRUE(cut->failed());
        // The lists are used by the same index. A cut between the two numbers of a pair must not
        // leave one of them longer.
        EXPECT_EQ(player.monsterPreloadResIds.size(), player.monsterPreloadTemplates.size());
    }
    engine::setLogLevel(engine::LogLevel::Info);
}

// ---- Smaller messages ----

TEST_F(PlayerStore, ReadsMeditationDataAnew) {
    const std::string item = " 4=200 4 1 1 s=Incense s 2 2 2 2 4 2=9";
    const auto read = [this](NetDataPackage* package) { player.dazuoSave(package); };
    EXPECT_TRUE(readsAll("1 1=30 2 4=3 2 1=4 4=2" + item + item + " 1=1", read));
    EXPECT_EQ(player.sitStoneMax, 30u);
    EXPECT_EQ(player.sitStoneUsed, 4u);
    EXPECT_EQ(player.sitTip, 1u);
    // The second message has one item where the first had two. One item in the store means that
    // the list was replaced; had it been appended to, there would be three.
    EXPECT_TRUE(readsAll("1 1=30 2 4=3 2 1=4 4=1" + item + " 1=1", read));
    ASSERT_EQ(player.sitItems.size(), 1u);
    EXPECT_EQ(player.sitItems[0].text1, "Incense");
    EXPECT_EQ(player.sitItems[0].value5, 9);
}

TEST_F(PlayerStore, ReadsChallengesAndChangedEquipment) {
    EXPECT_TRUE(readsAll("1=2 s=a s 1 4 4 4 4 1=1 4 4 1 2 1 s=gold s=b s 1 4 4 4 4 1=0",
                         [this](NetDataPackage* package) { player.challengeMissionProcess(package); }));
    EXPECT_TRUE(player.getChallengeButton());
    ASSERT_EQ(player.challengeMissions.size(), 2u);
    EXPECT_EQ(player.challengeMissions[0].rewards.at(0).text, "gold");
    // The number isn't in the message: it is the place in the list, counted from 0.
    EXPECT_EQ(player.challengeMissions[1].index, 1u);

    // There is no record until the first message has come, so callers have to expect null.
    EXPECT_EQ(player.getEquipChangeNotifyData(), nullptr);
    EXPECT_TRUE(
        readsAll("4=1 4=5 2 s 1", [this](NetDataPackage* package) { player.setEquipChangeNotifyData(package); }));
    EXPECT_EQ(player.getEquipChangeNotifyData()->equips.at(0).itemId, 5u);
}

TEST_F(PlayerStore, CountsWhatWaitsForThePlayer) {
    const struct {
        u16 code;
        const char* wire;
        // The place in the backlog data that the message changes. The cases build on one another
        // in word 16, so their order matters: the 9 of the first message is its low byte, 0x332C
        // sets the byte above and 0x742C the third. After 3 and 4 it is 0x40309, and a 1 from
        // 0x332C changes just its own byte, giving 0x40109.
        std::size_t word;
        u32 value;
    } kCases[] = {
        {0x611D, "4=70000 1=9", 0, 70000},
        {0x3316, "4=1", 1, 1},
        {0x7416, "4=2", 2, 2},
        {0x272E, "4=4", 4, 4},
        {0x5609, "4=5", 5, 5},
        {0xD06C, "4=6", 6, 6},
        {0xD06A, "4=7", 7, 7},
        {0xD06B, "4=8", 8, 8},
        {0x3871, "4=9", 9, 9},
        {0x3C10, "1=5", 13, 5},
        {0x332C, "1=3", 16, 0x309},
        {0x742C, "1=4", 16, 0x40309},
        {0x332C, "1=1", 16, 0x40109},
        {0x531D, "4=17", 17, 17},
    };
    for (const auto& c : kCases) {
        player.setBackLogData(package(c.code, c.wire).get());
        EXPECT_EQ(player.getBackLogData()[c.word], c.value) << std::hex << c.code;
    }
    const auto before = player.getBackLogData();
    // The last argument is the result of the message. Anything but success must leave the counts
    // alone, even though the code is one that was accepted above.
    player.setBackLogData(package(0x3C10, "1=8", 1).get());
    player.setBackLogData(package(0x3C11, "1=8").get());
    EXPECT_EQ(player.getBackLogData(), before) << "a refusal, and a message of somebody else";
}

}  // namespace
