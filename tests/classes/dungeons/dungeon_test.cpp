/*
 * Plays dungeon replies into a test world and looks at what comes of them: stored spoils, open
 * panels, popups, shown texts and the requests sent back. tell() delivers a reply by its code,
 * with the fields written as text such as 4=9 or s=Ann, and run() lets time pass so that panels
 * and messages can appear or go. Some parsers and rules are called directly, without a panel.
 */
#include <gmock/gmock.h>

#include "Classes/combat/drops.h"
#include "Classes/dungeons/choice/dungeon_comments.h"
#include "Classes/dungeons/choice/dungeon_pages.h"
#include "Classes/dungeons/choice/under_city_choose_ui.h"
#include "Classes/dungeons/inside/leave_under_city_ui.h"
#include "Classes/dungeons/inside/pvpe_death_ui.h"
#include "Classes/dungeons/seats/seat_texts.h"
#include "Classes/dungeons/seats/undercity_rank_change_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/public_const.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/world/world_test.h"

namespace {

using DungeonTest = WorldTest;

// A slash starts a face only when a known code follows. In "a//sm/smb/s" the first slash stays
// text, two faces come next, and "/s" is just the beginning of a code and stays text as well.
// Angle brackets are escaped, so a comment can't bring markup of its own.
TEST_F(DungeonTest, OnlyFacesCountAsMarkupInAComment) {
    PublicConst::getInstance()->faceCodes[0] = "sm";
    const std::string smile = R"(<h img="face/mu210.png" color="ffe0d8c7">)" + TextId{0, 76}.str() + "</h>";
    const struct {
        const char* text;
        std::string markup;
    } kCases[] = {
        {"ab/cd", "<a>ab/cd</a>"},
        {"/sm", smile},
        {"a//sm/smb/s", "<a>a/</a>" + smile + smile + "<a>b/s</a>"},
        {"<h img=x>", "<a>&lt;h img=x&gt;</a>"},
    };
    for (const auto& c : kCases) EXPECT_EQ(parseString(c.text), c.markup) << c.text;
}

TEST_F(DungeonTest, PriceIsReadBehindMoreRewardsThanAPageShows) {
    std::string wire = "s=Fort 2=10 2=80 4=5 4=0 2=7 ";
    // The seven entries match the 2=7 in front of them. All must be read, even those that the page
    // has no room for, or a field of a reward would be taken for the price.
    for (int i = 0; i < 7; ++i) wire += "4=1 4=2 2=3 ";
    DungeonInfoPage page;
    page.read(receivedPackage(0x43B9, 0, WireText(wire + "4=500 4=0").bytes).get());
    EXPECT_EQ(page.goldCost, 500u);
}

TEST_F(DungeonTest, SpoilsMergeAndGoWhenMoreIsTakenThanThereIs) {
    const std::vector<DropItem>& spoils = world().part<TempBag>().items;
    // Drop 9 comes with 3 and gains 2 more, which makes one entry of 5; drop 10 becomes an entry
    // of its own.
    tell(0x43C7, "2=1 4=9 4=15 2=3 2=2");
    tell(0x43D5, "4=9 2=2 1=0 2=2 4=15");
    tell(0x43D5, "4=10 2=1 1=0 2=4 4=16");
    ASSERT_EQ(spoils.size(), 2u);
    EXPECT_EQ(spoils[0].count, 5);
    EXPECT_TRUE(spoils[1].special);

    // Taking 6 from 5 removes the entry instead of leaving a negative or wrapped count.
    tell(0x43D5, "4=9 2=6 1=1");
    ASSERT_EQ(spoils.size(), 1u);
    EXPECT_EQ(spoils[0].dropId, 10u);
}

TEST_F(DungeonTest, NobodyVotesOnHisOwnKick) {
    // The second number is the role to be kicked. If it is the player's own, no question comes up;
    // for role 9 it does, until the outcome arrives and closes it.
    tell(0x430F, "4=8 " + word(4, kOwnRole) + "s=Kick? 4=20");
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
    tell(0x430F, "4=8 4=9 s=Kick? 4=20");
    EXPECT_NE(YQPopUpShow::getInstance(), nullptr);
    tell(0x4311, "s=Over");
    run(0.5f);
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

TEST_F(DungeonTest, OutcomesAreShownInTheirColours) {
    for (const u16 code : {0x4305, 0x4311, 0x4316})
        for (const u8 result : {0, 1}) {
            // Code plus result differs in all six rounds, so a message left from an earlier round
            // can't satisfy a later one. The text is compared without its tags.
            const std::string outcome = "Ann" + std::to_string(code + result);
            tell(code, "s=<f>" + outcome + "</f>", result);
            run(1);
            EXPECT_THAT(shownTexts(KXTopMessage::getInstance()), testing::Contains(outcome));
        }
}

TEST_F(DungeonTest, VoteThatIsCutShortAsksNothing) {
    // The final number is missing. No popup may appear on half of the data.
    tell(0x430F, "4=8 4=9 s=Kick?");
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

TEST_F(DungeonTest, ChoiceOfASeatOutlastsANotice) {
    tell(0x43A7, "4=1 s=Ann 4=5 4=2 4=60 4=2 s=Bo 4=5 4=3 4=50");
    // The notice arrives while the choice between two seats is open and must not replace its
    // contents.
    tell(0x43A6, "4=5 s=Cy 4=1");
    run(1);
    ASSERT_NE(UndercityRankChangeUI::getInstance(), nullptr);
    EXPECT_TRUE(UndercityRankChangeUI::getInstance()->widgets()["txtcontent2"]);
    EXPECT_TRUE(isPanelOpen("UndercityRankChangeUI"));
    running::panels()->closeAllMenu();
    run(1);
    EXPECT_FALSE(isPanelOpen("UndercityRankChangeUI"));
}

TEST_F(DungeonTest, PlainDeathWaitsForAChoiceAndLeavesNoDungeon) {
    const auto death = receivedPackage(0x3707, 0, WireText("4=1 1=2 s=Ann 2=3 s=None 2=0 2=0").bytes);
    PVPEDeathUI* const panel = PVPEDeathUI::node(death.get(), PVPEDeathUI::kPlain);
    showPanel(panel);
    run(2);
    ASSERT_EQ(running::panels()->findOpen("PVPEDeathUI"), panel);
    // Emptying the queue here also means that the single package found below comes from the
    // button.
    EXPECT_EQ(takeRequests().find("4308"), std::string::npos);
    EXPECT_EQ(panel->widgets()["name"].text(), "Ann");

    panel->onTouchInUE("death_btn2", panel->widgets()["death_btn2"].as<UIBaseComponent>());
    const auto sent = SocketController::takeWaitingPackages();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent.front()->getType(), 0x3701);
}

// The page admits levels 20 to 30, both included, for a price of 100. Levels 19 and 31 or a purse
// of 99 are refused with nothing sent.
TEST_F(DungeonTest, BigWorldLooksAtLevelAndPurseBeforeItAsksOrEnters) {
    UnderCityChooseUI* const choice = UnderCityChooseUI::node();
    showPanel(choice);
    EXPECT_FALSE(choice->isEnterBigWorld(false)) << "without a page";
    const WireText page("1=1 4=9 s=World 2=20 2=30 4=60 4=1 4=30 4=0 2=0 4=100 4=0 4=1 4=0 1=0 1=0 2=0 1=0");
    KXSenderHandler::checkPackages(receivedPackage(0x4393, 0, page.bytes).get());

    const struct {
        u16 level;
        u32 money;
        bool askFirst, goesOn;
        const char* sent;
    } kCases[] = {{19, 100, false, false, ""},
                  {31, 100, false, false, ""},
                  {20, 99, false, false, ""},
                  {30, 100, false, true, "43A4 "},
                  {20, 100, true, true, ""}};
    for (const auto& c : kCases) {
        store().level = c.level;
        store().setMoney(c.money);
        // Drops requests left from earlier, so that the comparison sees this round alone.
        takeRequests();
        EXPECT_EQ(choice->isEnterBigWorld(c.askFirst), c.goesOn) << c.level << ' ' << c.money;
        EXPECT_EQ(takeRequests(), c.sent) << c.level << ' ' << c.money;
        EXPECT_EQ(YQPopUpShow::getInstance() != nullptr, c.askFirst);
    }
}

TEST_F(DungeonTest, PowerIsShortenedOnlyAboveAMillion) {
    EXPECT_EQ(tenThousandsText(1'000'000), "1000000");
    // 1,019,999 divided by 10,000 is 101.9999 and is cut to 101, not rounded up.
    EXPECT_EQ(tenThousandsText(1'019'999), ("101" + TextId{5, 151}.str()));
}

TEST(LeaveUnderCityUITest, TowerCountsBeforeItsRealm) {
    const struct {
        u32 subKind, instance;
        const char* label;
    } kCases[] = {{100, 601, "wst"}, {100, 602, "llt"}, {0, 602, "wst"}, {103, 5, "dsj"}, {0, 601, "tishi2"}};
    // Instance 602 gives llt with sub kind 100 but wst with sub kind 0, so the instance alone
    // can't decide.
    for (const auto& c : kCases) EXPECT_STREQ(LeaveUnderCityUI::warningFor(c.subKind, c.instance), c.label);
}

}  // namespace
