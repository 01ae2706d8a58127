#include "Classes/hud/main_ui.h"

#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/quick_slots.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/store/role_file.h"
#include "Classes/store/tracker_state.h"
#include "Classes/ui/panel/openers.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/files/package.h"
#include "tests/classes/hud/hud_test.h"
#include "tests/classes/shown_texts.h"
#include "tests/support/expect_log.h"
#include "tests/support/stopped_clock.h"

namespace {

class MainUITest : public HudTest {
  protected:
    static FunctionRows& rows() { return hud().parts().rows; }
    static std::string slots() {
        const auto name = [](int tag) { return static_cast<KXNode*>(hud().getChildByTag(tag))->getNodeName(); };
        return name(kQuickSlotTag) + " " + name(kQuickSlotTag + 1);
    }
    static std::string unlockNotice(u64 icon, u64 function, bool flies, bool byScript) {
        return "1=1 " + notice(icon, function, flies, byScript) + "2=0";
    }
    static std::string notice(u64 icon, u64 function, bool flies, bool byScript) {
        return "s s s=<a>x</a> s 4=0 " + word(4, icon) + word(2, function) + word(1, flies) + "2=0 1=0 2=0 " +
               word(1, byScript);
    }
};

TEST_F(MainUITest, IsGoneWithItsScene) {
    ASSERT_NE(MainUI::getTeamInstance(), nullptr);
    end();
    EXPECT_EQ(MainUI::getInstance(), nullptr);
    EXPECT_EQ(MainUI::getTeamInstance(), nullptr);
}

TEST_F(MainUITest, ASecondOneNeedsNoFile) {
    setLevel(30);
    const std::string package = engine::AppPackage::path();
    const unsigned problems = problemLines();
    engine::AppPackage::close();
    rebuildHud();
    engine::AppPackage::open(package);
    EXPECT_EQ(problemLines(), problems);
}

TEST_F(MainUITest, EachKindOfDungeonHasItsButtons) {
    using enum FunctionRows::Button;
    const struct {
        u32 subKind, instance;
        u16 level;
        bool guided;
        std::set<FunctionRows::Button> shown;
    } kCases[] = {
        {1, 5, 21, true, {kDungeonRank, kQuitDungeon, kTempBag}},
        {1, 5, 20, true, {kTempBag}},
        {1, 107, 30, false, {kTempBag}},
        {100, 5, 30, false, {kQuitDungeon, kTempBag}},
        {103, 5, 30, false, {kQuitDungeon, kScore, kFeats, kBuffs}},
    };
    for (const auto& c : kCases) {
        setLevel(c.level);
        store().dungeonFingerFlag = c.guided;
        enterDungeon(c.subKind, c.instance);
        std::set<FunctionRows::Button> shown;
        for (const auto which : {kTempBag, kFeats, kScore, kBuffs, kQuitDungeon, kDungeonRank, kMail, kWeaponUnlock})
            if (rows().button(which) && rows().button(which)->isVisible()) shown.insert(which);
        EXPECT_EQ(shown, c.shown) << c.subKind << ' ' << c.instance;
        EXPECT_FALSE(hud().getMainToolBar()->isVisible());
    }
}

TEST_F(MainUITest, RowsCloseUpAndSlideWithTheMinimap) {
    enterDungeon(103, 5);
    hud().functionBtnMove(false);
    run(1);
    const float width = rows().buttonSize().width;
    EXPECT_EQ(rows().button(FunctionRows::kBuffs)->getPosition().x, -3 * width);
    hud().setFunctionBtnVisible(rows().button(FunctionRows::kScore), false);
    EXPECT_EQ(rows().button(FunctionRows::kBuffs)->getPosition().x, -2 * width);

    const engine::Point folded = rows().placeOf(FunctionRows::kInvitation);
    EXPECT_EQ(hud().getTempBagPos(2).x, 960);
    hud().functionBtnMove(true);
    run(0.1f);
    hud().functionBtnMove(false);  // in mid-slide
    run(1);
    EXPECT_NEAR(rows().placeOf(FunctionRows::kInvitation).y, folded.y, 0.01);
    hud().functionBtnMove(true);
    run(1);
    EXPECT_LT(hud().getTempBagPos(2).x, 960);
    EXPECT_EQ(hud().getTempBagPos(0), engine::Point{});
}

TEST_F(MainUITest, AuctionShowsWholeMinutes) {
    const ImageButton* const button = rows().button(FunctionRows::kAuction);
    for (const auto& [seconds, text] : {std::pair{3725, "62:05|"}, {59, "00:59|"}, {0, ""}}) {
        rows().showAuctionTime(seconds);
        EXPECT_EQ(labelsIn(button), text);
        EXPECT_TRUE(button->isVisible());
    }
    rows().showAuctionTime(-1);
    EXPECT_FALSE(button->isVisible());
}

TEST_F(MainUITest, AThirdFunctionPushesTheFirstIntoTheSecondSlot) {
    for (const auto& [function, expected] : {std::pair{4, "4 0"}, {4, "4 0"}, {7, "4 7"}, {7, "4 7"}, {9, "9 4"}}) {
        hud().placeFastFunc(function);
        EXPECT_EQ(slots(), expected);
    }
    store().funcUnlockCache.headFuncs = {{.id = 4, .subFuncs = {}}};
    QuickSlots::loadFastFuncBtn();
    EXPECT_EQ(store().fastFuncBtn1, 0u) << "9 is locked";
    EXPECT_EQ(store().fastFuncBtn2, 4u);
    EXPECT_TRUE(store().funcRedMap[7].nodes.empty());
    store().funcUnlockCache.headFuncs.push_back({.id = 9, .subFuncs = {}});
    rebuildHud();  // the next map's
    EXPECT_EQ(slots(), "9 4");
}

TEST_F(MainUITest, AnUnlockWithoutItsPictureLetsTheHeroGo) {
    hear(0x3526, unlockNotice(50, 50, /*flies=*/true, /*byScript=*/true));
    hear(0x3526, unlockNotice(999, 50, /*flies=*/true, /*byScript=*/true));
    hear(0x3526, unlockNotice(50, 50, /*flies=*/false, /*byScript=*/false));
    run(2);
    EXPECT_TRUE(hero().getUnControl());
    EXPECT_FALSE(hud().isVisibleWithFastBtn());
    run(1);
    EXPECT_FALSE(hero().getUnControl());
    EXPECT_TRUE(hud().getFuncUnLockEndState());
    EXPECT_TRUE(hud().isVisibleWithFastBtn());
}

TEST_F(MainUITest, UnlockedSlotsShowBesideTheFoldedMap) {
    hud().showToolBarBtn(false);
    hear(0x3526, "1=1 " + notice(50, 50, /*flies=*/false, /*byScript=*/false) + "2=1 2=50 2=0 2=0");
    run(0.1f);
    EXPECT_TRUE(hud().isVisibleWithFastBtn()) << "a function can be dragged there at once";
    hud().showToolBarBtn(false);
    EXPECT_FALSE(hud().isVisibleWithFastBtn());
}

TEST_F(MainUITest, AnUnlockWaitsForTheEndOfAStory) {
    hud().setVisible(false);
    hear(0x3526, unlockNotice(50, 50, /*flies=*/true, /*byScript=*/false));
    run(0.1f);
    EXPECT_TRUE(hud().getFuncUnLockEndState());
    hud().setVisible(true);
    run(0.1f);
    EXPECT_FALSE(hud().getFuncUnLockEndState());
}

TEST_F(MainUITest, OneListFollowsAllTheNoticesOfAMessage) {
    const std::string unlocked = notice(50, 50, /*flies=*/false, /*byScript=*/false);
    hear(0x3526, "1=2 " + unlocked + unlocked + "2=1 2=40 2=0 2=0");
    ASSERT_EQ(store().funcUnlockCache.toolBarFuncs.size(), 1u);
    EXPECT_EQ(store().funcUnlockCache.toolBarFuncs[0].funcId, 40);
}

TEST_F(MainUITest, AnUnlockEndsTheRunToATask) {
    TrackerState::s_iAutoMissionID = 12;
    hear(0x3526, unlockNotice(50, 50, /*flies=*/false, /*byScript=*/false));
    run(0.1f);
    EXPECT_EQ(TrackerState::s_iAutoMissionID.take(), 0);
}

TEST_F(MainUITest, AnInvitationWaitsBehindItsButton) {
    hud().updateTeamState(7, "Join?", 30, /*invitation=*/true, /*add=*/true);
    EXPECT_TRUE(rows().button(FunctionRows::kInvitation)->isVisible());
    EXPECT_EQ(takeRequests(), "D0BF ");
}

TEST_F(MainUITest, AwardFollowsLevelKindAndIcon) {
    const auto award = [] {
        for (const auto& child : hud().getChildren())
            if (auto* const button = dynamic_cast<ImageButton*>(child.get()))
                if (button->getAction()->toString() == "openAward") return engine::Ref<ImageButton>(button);
        return engine::Ref<ImageButton>();
    };
    hear(0x5329, "1=1 2=12 4=1 4 1 s");
    const auto first = award();
    EXPECT_EQ(labelsIn(first.get()), "12|");
    setLevel(12);
    hud().updateNextAward();
    EXPECT_EQ(award(), first);
    EXPECT_EQ(labelsIn(first.get()), "");
    hear(0x5329, "1=4 2=12 4=1 4 s s s");
    EXPECT_NE(award(), first);
    hear(0x5329, "1=0");
    EXPECT_FALSE(award());
}

TEST_F(MainUITest, OnlyADelayAboveOneSecondIsWarnedOf) {
    const KXUILabel* const warning = hud().getSmallMap()->getCurrentSurfaceNode()->getUILabel("ping1");
    hud().updatePingValue(1500);
    EXPECT_TRUE(warning->isVisible());
    EXPECT_EQ(warning->getText(), "Lag>1000ms");
    hud().updatePingValue(1000);
    EXPECT_FALSE(warning->isVisible());
}

TEST_F(MainUITest, TipKeepsThreeLinesAndLosesOneEveryFourSeconds) {
    const auto tip = [] {
        for (const std::string& text : shownTexts(hud().getTaskAndTeamPanel()))
            if (text.find("tip") != std::string::npos) return text;
        return std::string();
    };
    for (const char* const line : {"tip1", "tip2", "tip3", "tip4", "tip5"}) hud().addInfoTip(line);
    EXPECT_EQ(tip(), "tip3\ntip4\ntip5");
    run(4);
    EXPECT_EQ(tip(), "tip4\ntip5");
    run(16);
    EXPECT_EQ(tip(), "");
    run(3);
    hud().addInfoTip("tip6");
    run(3);
    EXPECT_EQ(tip(), "tip6") << "a lone line has its four seconds, too";
    for (const char* const line : {"tip7<br/>", "tip8"}) hud().addInfoTip(markup(line));
    EXPECT_EQ(tip(), "tip6\ntip7\ntip8") << "no empty line behind a tip that ends its own";
}

TEST_F(MainUITest, ASecondCountOfKillsLivesItsOwnTwoSeconds) {
    hear(0x43CB, "4=3");
    run(1.5f);
    hear(0x43CB, "4=4");
    run(1.5f);
    EXPECT_EQ(labelsIn(hud().getChildByTag(kMultiKillTag)), "4|");
    run(1);
    EXPECT_EQ(hud().getChildByTag(kMultiKillTag), nullptr);
}

TEST_F(MainUITest, BattleIsCountedIn) {
    const FrameClock clock;
    hud().startLegionBattleReadyTime(3);
    std::string seen;
    for (int second = 0; second < 4; ++second, run(1.05f)) seen += labelsIn(hud().getChildByTag(kBattleReadyTag));
    EXPECT_EQ(seen, "3|2|1|");
}

TEST_F(MainUITest, GuideFingersGoTogether) {
    const auto bubbles = [] {
        const auto texts = shownTexts(&hud());
        return std::count_if(texts.begin(), texts.end(), [](auto& text) { return text.starts_with("Tap here"); });
    };
    setLevel(10);
    store().funcUnlockCache.toolBarFuncs = {{.funcId = 14, .subId = 0, .subFuncs = {}}};
    rebuildHud();
    hud().UnderCityShowGuide(2);
    EXPECT_EQ(bubbles(), 1);
    hud().RemoveAllUnderCitGuide();
    EXPECT_EQ(bubbles(), 0);
}

TEST_F(MainUITest, TheOwnStallClosesWhenItsTimeIsUp) {
    const FrameClock clock;
    hear(0x1F01, "s=Mine 1=5 2=1 4 1 4 8 s=Peach 2=3 4=20 1 4 4 1 4=3");
    ASSERT_EQ(store().sellTables.size(), 1u);
    EXPECT_EQ(store().sellTables[0].price, 20u);
    run(2.1f);
    EXPECT_EQ(store().stallTimeLeft.wholeSeconds(), 1);
    EXPECT_EQ(takeRequests().find("1F18"), std::string::npos);
    run(2);
    EXPECT_NE(takeRequests().find("1F18"), std::string::npos);
    hear(0x1F19, "4=0");
    EXPECT_FALSE(store().stallOpen || store().heroBusyState());
    hear(0x1F01, "", /*result=*/4);
    EXPECT_EQ(takeRequests(), "1F22 ");
}

}  // namespace
