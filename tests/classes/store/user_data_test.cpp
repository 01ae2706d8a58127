/*
 * Puts the player's store through its rules by way of the PlayerStore fixture: a test calls
 * setters, hands over records or ticks the scheduler, then reads the outcome from getters, from
 * public fields or from the requests that takeRequests() returns. The store has side effects that
 * the tests watch as closely as its values, such as listeners told of a balance, a request sent by
 * a mere lookup or options passed on to a fight under way. Packs changes ResourceData, which is
 * shared beyond the player, and therefore puts its entries back when it goes.
 */
#include "Classes/store/user_data.h"

#include <gtest/gtest.h>

#include "Classes/combat/auto_fight.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/fast.h"
#include "Classes/store/resource_data.h"
#include "Classes/store/user_update_listener.h"
#include "Classes/units/hero/user.h"
#include "engine/run/director.h"
#include "kxtek/files/ini.h"
#include "tests/classes/world/player_store.h"

namespace {

TEST_F(PlayerStore, TellsEachBalanceInTheOrderOfRegistration) {
    struct Panel final : UserUpdateListener {
        Panel(std::string& all, const char* letter) : heard(all), name(letter) {}
        void updateMoney(int value) override {
            heard += name + std::to_string(value) + ' ';
            // Calling an empty std::function throws, so panels without a hook stop at the text.
            if (onMoney) onMoney();
        }
        void updateScore(int value) override { heard += name + "s" + std::to_string(value) + ' '; }
        // A reference to one string for all panels, so that the order among them can be read from
        // it.
        std::string& heard;
        std::string name;
        std::function<void()> onMoney;
    };
    std::string heard;
    Panel b(heard, "b"), a(heard, "a"), c(heard, "c");
    // b comes twice, yet it is heard once per change and in first place: a second registration
    // neither doubles a listener nor moves it. The diamond and coupon setters below reach neither
    // callback.
    for (Panel* const panel : {&b, &a, &c, &b}) player.registeredListener(panel);
    player.setMoney(7);
    player.setScore(8);
    player.setDiamond(9);
    player.setCoupon(10);
    EXPECT_EQ(heard, "b7 a7 c7 bs8 as8 cs8 ");

    heard.clear();
    // The cancellation happens while the store is still going through its listeners. In the order
    // b, a, c the first round has to skip a and still reach c; the second round cancels a listener
    // that is already gone.
    b.onMoney = [&] { player.cancellationListener(&a); };  // a panel that closes another one
    player.setMoney(1);
    player.setMoney(2);
    EXPECT_EQ(heard, "b1 c1 b2 c2 ");

    player.initGame();
    player.setMoney(3);
    EXPECT_EQ(heard, "b1 c1 b2 c2 ") << "a new game forgets its listeners";
    EXPECT_EQ(player.getMoney(), 3u);
}

TEST_F(PlayerStore, StartsAnewAsOftenAsAsked) {
    player.setTeamInvite(1, "Bo", 2, 3);
    player.setSingleRoleData(1, 2, 3);
    player.autoFightActionStart(true);
    player.setPacksack(engine::Ref<PacksackResponse>::adopt(new PacksackResponse(true)).get());
    player.getTaskList(true);
    player.equipArray[2] = 5;
    player.money = 9;
    // The second round resets a store that has just been reset, so initGame() has to cope with a
    // bag, a task list and a fight that no longer exist.
    for (int i = 0; i < 2; ++i) {
        player.initGame();
        // Asking with false only looks; true would make the list and hide whether the reset had
        // dropped it.
        EXPECT_FALSE(!player.teamInvites.empty() || player.haveSingleData() || player.isAutoFighting() ||
                     player.getTaskList(false));
        EXPECT_EQ(player.getPacksack(), nullptr);
        EXPECT_NE(player.getProtectionAI(), nullptr);
        EXPECT_EQ(player.getCurUndercityTickCount(), -1);
    }
    EXPECT_EQ(player.money, 9u) << "role and balances stay";
    EXPECT_EQ(player.singleMapId, 900);
}

TEST_F(PlayerStore, MakesItsListsOnDemand) {
    EXPECT_EQ(player.getTaskList(false), nullptr);
    // The same pointer twice means that the list is made once and then kept.
    EXPECT_EQ(player.getTaskList(true), player.getTaskList(true));
    EXPECT_EQ(player.getEscortConfigList()->getBloodCount(), 3);
}

TEST_F(PlayerStore, CountsTheSecondsOfADungeon) {
    engine::Scheduler& scheduler = engine::Director::get().scheduler();
    const auto afterTicks = [&](int ticks) {
        while (ticks-- > 0) scheduler.tick(1.0f);
        return player.getCurUndercityTickCount();
    };
    player.setCurUndercityTickCount(0);
    // This frame lasts zero seconds, so it lets the timer in without adding to the count.
    // Otherwise the first of the two ticks below would be spent on that.
    scheduler.tick(0);  // a new timer waits for the next frame
    EXPECT_EQ(afterTicks(2), 2);
    // -1 stands for no count at all: ticks leave it alone, whereas from 0 the same two ticks lead
    // to 2.
    player.setCurUndercityTickCount(-1);
    EXPECT_EQ(afterTicks(2), -1);
}

TEST_F(PlayerStore, NeverHasAQuickSlotWithoutAnObject) {
    const auto fast = engine::Ref<Fast>::adopt(new NFast);
    player.setFast(fast, 23);
    EXPECT_EQ(player.fastBar[23], fast);
    player.setFast(fast, 24);
    // Clearing a slot with nullptr puts another object there, one whose isNull() is true. The loop
    // below relies on this, as it dereferences the slots without checking them.
    player.setFast(nullptr, 23);
    EXPECT_NE(player.fastBar[23], fast);
    for (const auto& slot : player.fastBar) EXPECT_TRUE(slot->isNull());
}

TEST_F(PlayerStore, NothingInANewBagIsNew) {
    const auto reply = engine::Ref<PacksackResponse>::adopt(new PacksackResponse(true));
    reply->pack = engine::Ref<Pack>::adopt(new Pack(10, 1));
    const auto item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay(true));
    // Marked before the bag is handed over, so the false read later is the work of setPacksack().
    item->newFlag = true;
    reply->pack->updateItem(0, item.get());
    player.setPacksack(reply.get());
    // The store gives back the very pack of the response and not a copy, so changes made through
    // reply->pack show in the player's bag too.
    EXPECT_EQ(player.getPacksack(), reply->pack.get());
    EXPECT_FALSE(item->newFlag);
    player.setFashionPacksack(nullptr);
    EXPECT_EQ(player.getFashionPacksack(), nullptr);
}

TEST_F(PlayerStore, AsksForASkillsLookOnceItIsNeeded) {
    // A lookup that finds nothing returns null and sends the request as a side effect. The lookup
    // at the end finds an entry and sends nothing.
    EXPECT_EQ(player.getSkillDisplayConfig(11), nullptr);
    EXPECT_EQ(takeRequests(), "AB02 ");
    SkillDisplay look;
    look.castType = 3;
    player.addSkillDisplayConfig(11, look);
    // The same object is changed and added again. Reading 3 afterwards shows that the store holds
    // its own copy and that a second entry for skill 11 is dropped.
    look.castType = 4;
    player.addSkillDisplayConfig(11, look);
    EXPECT_EQ(player.getSkillDisplayConfig(11)->castType, 3) << "the first one stays";
    EXPECT_EQ(takeRequests(), "");
}

TEST_F(PlayerStore, FightsWithTheOptionsOfTheSelfDefence) {
    DefendSelfAI& options = *player.getProtectionAI();
    options.setCanUseSkill(true);
    options.setFightFunction(true);
    player.autoFightActionStart(true);
    AutoFight* const fight = player.getAutoFightkAI();
    EXPECT_TRUE(fight->isTextHp() && fight->getCanUseSkill());
    EXPECT_FALSE(fight->getSoulSkill()) << "the story hasn't brought the war spirit yet";

    // With plot 120 played, setting the same option once more brings the soul skill to the fight.
    // The pointer is still the one from before, so option changes reach a running fight without a
    // restart.
    player.playedPlots = {120};
    options.setFightFunction(true);
    options.setCanUseSkill(false);
    EXPECT_TRUE(fight->getSoulSkill());
    EXPECT_FALSE(fight->getCanUseSkill());
    player.pauseHook();
    EXPECT_TRUE(fight->isPaused());
    player.resumeHook();
    EXPECT_FALSE(fight->isPaused());

    player.autoFightActionStart(false);
    EXPECT_TRUE(player.getAutoFightkAI()->isTextHp()) << "a second start changes nothing";
    // The argument decides whether a request goes out: false stops in silence, true sends one.
    player.autoFightActionStop(false);
    EXPECT_EQ(takeRequests(), "");
    player.autoFightActionStop(true);
    EXPECT_EQ(takeRequests(), "5910 ");
    // With the fight stopped there is nothing to pause, and the call mustn't bring a fight back.
    player.pauseHook();
    EXPECT_FALSE(player.isAutoFighting());
}

TEST_F(PlayerStore, KnowsWhatAMapForbids) {
    // A row holds the map kind, the text number with all five flags false and the one with all of
    // them true; 0 means that nothing is forbidden. Kind 1 goes from 109 to 0, so flags can lift
    // its ban, while kind 14 gives 274 either way.
    const struct {
        u8 kind;
        int text, textWithAllSkipped;
    } kCases[] = {
        {0, 0, 0},      {1, 109, 0},    {2, 156, 0},    {15, 243, 0},   {10, 254, 0},   {11, 280, 0},
        {14, 274, 274}, {13, 275, 275}, {18, 327, 327}, {12, 284, 284}, {17, 343, 343},
    };
    for (const auto& c : kCases) {
        player.mapKind = c.kind;
        EXPECT_EQ(player.checkMap(false, false, false, false, false), c.text) << int{c.kind};
        EXPECT_EQ(player.checkMap(true, true, true, true, true), c.textWithAllSkipped) << int{c.kind};
    }

    // Values at the edges of what counts as a dungeon: 3 is in and 4 is out, 99 is out and 100 is
    // in.
    for (const u32 dungeon : {0u, 3u, 100u, 104u}) {
        player.mapSubKind = dungeon;
        EXPECT_TRUE(player.isInDungeon()) << dungeon;
    }
    for (const u32 other : {4u, 99u}) {
        player.mapSubKind = other;
        EXPECT_FALSE(player.isInDungeon()) << other;
    }
}

/// Packs that are there; the others are missing until the object goes.
struct Packs {
    explicit Packs(const std::vector<std::string>& there) { enter(there); }
    ~Packs() { enter(kAll); }
    static void enter(const std::vector<std::string>& there) {
        for (const std::string& name : kAll) {
            DownLoadData pack;
            pack.resDir = name;
            // More than 32 bits can hold, so a size kept in a narrower type would come out wrong.
            pack.zipSize = 5'000'000'000;
            ResourceData::getInstnce()->addResourceData(pack, std::count(there.begin(), there.end(), name) > 0);
        }
    }
    inline static const std::vector<std::string> kAll{"res10", "res30", "res50", "res80"};
};

TEST_F(PlayerStore, FindsThePacksThatAMapNeeds) {
    EXPECT_FALSE(player.getSlicedDownloadScene(29)) << "nothing is known to be missing";
    EXPECT_NE(player.getSlicedDownTip(), "") << "a question without words isn't asked";
    // A map needs the packs up to its level and the next one above: 29 asks for res10 and res30,
    // while 30 already reaches res50. In the last row res50 and res80 are missing, but level 0
    // needs neither.
    const struct {
        int resourceLevel;
        std::vector<std::string> there;
        std::vector<std::string> missing;
    } kCases[] = {
        {29, {}, {"res10", "res30"}},
        {30, {"res10"}, {"res30", "res50"}},
        {50, {}, {"res10", "res30", "res50", "res80"}},
        {0, {"res10", "res30"}, {}},
    };
    for (const auto& c : kCases) {
        const Packs packs(c.there);
        EXPECT_EQ(player.getSlicedDownloadScene(c.resourceLevel), !c.missing.empty());
        EXPECT_EQ(player.downloadResList, c.missing) << c.resourceLevel;
    }
    // res30 and res80 are both missing here, yet the download holds res80 alone, with the size of
    // one pack: a gap below a pack that is there isn't counted.
    const Packs packs({"res10", "res50"});
    EXPECT_EQ(UserData::getCurLocalRes(), (std::vector{10, 50}));
    EXPECT_EQ(player.needToDownloadAllOthersRes(), 5'000'000'000);
    EXPECT_EQ(player.downloadResList, std::vector<std::string>{"res80"});
    EXPECT_EQ(player.getResourceLv(201), 50);
    EXPECT_EQ(player.getResourceLv(999), 0);
}

TEST_F(PlayerStore, KeepsEachPlayersNotesInTheSettingsFile) {
    // The file has a foreign section before the store first writes to it, so the last check can
    // tell a merging save from one that starts the file afresh.
    places.write("pelkset.ini", "[SHARE]\nDAY=12\n");
    EXPECT_EQ(player.getMoBaInfo("moba"), "0");
    EXPECT_EQ(player.getShareGameInfoToIni(), 0);
    player.settingsSection = "1001";
    player.setMoBaInfo("moba", "1");
    player.saveShareGameInfoToIni(3);
    EXPECT_EQ(player.getMoBaInfo("moba"), "1");
    EXPECT_EQ(player.getShareGameInfoToIni(), 3);
    EXPECT_EQ(player.getMoBaInfo("bigworld"), "0");
    // The section keeps players apart: what was saved under 1001 can't be seen under 1002, where
    // the default "0" comes back.
    player.settingsSection = "1002";
    EXPECT_EQ(player.getMoBaInfo("moba"), "0");
    IniSimpleToolA file;
    file.LoadFile("save://pelkset.ini");
    EXPECT_EQ(file.GetLongValue("SHARE", "DAY"), 12) << "a key of somebody else";
}

TEST_F(PlayerStore, ReadsWhichItemsCanBeOrdered) {
    // The test loads nothing itself, so the table has to be filled by the time the fixture hands
    // over the player.
    ASSERT_EQ(player.marketOrderChecks.size(), 6u);
    EXPECT_EQ(player.marketOrderChecks.at("lollipop").itemId, 200104u);
    EXPECT_TRUE(player.marketOrderChecks.at("lollipop").isMultiable);
    EXPECT_FALSE(player.marketOrderChecks.at("amber ring").isMultiable);
}

}  // namespace
