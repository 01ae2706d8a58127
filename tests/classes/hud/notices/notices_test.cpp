#include "Classes/app/game_menu.h"
#include "Classes/combat/level_ups.h"
#include "Classes/hud/notices/bottom_message.h"
#include "Classes/hud/notices/fighting_capaction_date.h"
#include "Classes/hud/notices/fighting_capaction_ui.h"
#include "Classes/hud/notices/game_mess_countdown.h"
#include "Classes/hud/notices/game_notice.h"
#include "Classes/ui/kit/attached.h"
#include "engine/nodes/progress_timer.h"
#include "tests/classes/hud/hud_test.h"
#include "tests/classes/shown_texts.h"
#include "tests/support/stopped_clock.h"

namespace {

class NoticesTest : public HudTest {
  protected:
    static GameScene* scene() { return GameScene::getInstance(); }
};

TEST_F(NoticesTest, ANoticeDuringTheFadeOutStartsTheBannerAgain) {
    scene()->getGameMenu()->postMessage("One", {});
    GameNotice* const banner = GameNotice::getInstanceWithColorWidthHeight({}, 1, 1);
    run(0.5f);
    EXPECT_EQ(labelsIn(banner), "One|");
    banner->stopMsg();
    run(0.15f);
    banner->postMessage("Two", {});
    EXPECT_EQ(labelsIn(banner), "");
    run(0.8f);
    EXPECT_EQ(labelsIn(banner), "Two|");
    frames(260);
    EXPECT_FALSE(banner->isVisible());
}

TEST_F(NoticesTest, TheSystemsNoticesDontWaitBehindPlayers) {
    GameMenu& menu = *scene()->getGameMenu();
    for (int i = 0; i < 20; ++i) menu.postMessage("Ann: " + std::to_string(i), {}, /*ofPlayer=*/true);
    run(0.5f);
    GameNotice* const banner = GameNotice::getInstanceWithColorWidthHeight({}, 1, 1);
    EXPECT_EQ(labelsIn(banner), "Ann: 0|");
    for (const char* const text : {"The server closes.", "Now."}) menu.postMessage(text, {});
    for (const char* const text : {"The server closes.|", "Now.|", "Ann: 0|", "Ann: 1|"}) {
        EXPECT_EQ(labelsIn(banner), text);
        banner->stopMsg();
    }
    for (int i = 0; i < 3; ++i) banner->stopMsg();
    EXPECT_EQ(labelsIn(banner), "");
}

TEST_F(NoticesTest, EveryRedPacketIsOffered) {
    for (u64 id = 1; id <= 8; ++id) scene()->getGameMenu()->postMessage("Ann: " + std::to_string(id), {id}, true);
    run(0.5f);
    GameNotice* const banner = GameNotice::getInstanceWithColorWidthHeight({}, 1, 1);
    for (int id = 1; id <= 8; ++id) {
        EXPECT_EQ(labelsIn(banner), "Ann: " + std::to_string(id) + "|");
        banner->stopMsg();
    }
}

TEST_F(NoticesTest, ATapGrabsARedPacketOnceAndByItsKind) {
    const auto grab = engine::Ref<Action>::adopt(new Action("robRedEnvelopes"));
    ActionEvent tap{nullptr, grab.get()};
    for (const auto& [ofGuild, request] : {std::pair{false, "7E05 "}, {true, "38BF "}}) {
        scene()->getGameMenu()->postMessage("Ann", {.id = 7, .ofGuild = ofGuild});
        run(0.5f);
        GameNotice* const banner = GameNotice::getInstanceWithColorWidthHeight({}, 1, 1);
        takeRequests();
        banner->itemAction(nullptr, &tap);
        run(0.1f);
        hear(0x7E06, "s 4=5");
        banner->itemAction(nullptr, &tap);
        run(0.1f);
        EXPECT_EQ(takeRequests(), request);
        run(1);
    }
}

TEST_F(NoticesTest, AShoutOfNoSecondsUnrollsAndGoes) {
    BottomMessage* const line = BottomMessage::getInstance();
    line->setBossShout("Grr", 0xFFFFFF, 0);
    frames(3);
    EXPECT_EQ(shownTexts(line).size(), 1u);
    frames(1);
    EXPECT_TRUE(shownTexts(line).empty());

    line->setBossShout("Grr", 0xFFFFFF, 5);
    frames(5);
    line->closeWarning("Another");
    EXPECT_EQ(shownTexts(line).size(), 1u);
}

TEST_F(NoticesTest, ACountdownLeavesWhenItsTimeIsUp) {
    const FrameClock clock;
    for (const u64 seconds : {0u, 2u}) {
        hear(0x4378, word(2, seconds) + "s=In{0%s}<br/>Feast");
        EXPECT_EQ(labelsIn(childOfClass<GameMessCountdown>(scene())).starts_with("Feast|In2"), seconds > 0);
        run(2.6f);
        EXPECT_EQ(childOfClass<GameMessCountdown>(scene()), nullptr);
    }
}

TEST_F(NoticesTest, TheSameCountdownIsOnlyCorrected) {
    const FrameClock clock;
    const auto countdowns = [] {
        std::vector<std::string> shown;
        scene()->eachChild([&](const engine::Node* child) {
            if (dynamic_cast<const GameMessCountdown*>(child)) shown.push_back(labelsIn(child));
        });
        return shown;
    };
    hear(0x4378, word(2, 20) + "s=In{0%s}<br/>Feast");
    hear(0x4378, word(2, 9) + "s=In{0%s}<br/>Feast");
    run(0.6f);
    ASSERT_EQ(countdowns().size(), 1u);
    EXPECT_TRUE(countdowns()[0].starts_with("Feast|In8"));
    hear(0x4378, word(2, 9) + "s=In{0%s}<br/>Fight");
    EXPECT_EQ(countdowns().size(), 2u);
}

TEST_F(NoticesTest, CountdownsStandAboveOneAnother) {
    const GameMessCountdown* const first = scene()->createGameMessCountdown();
    const GameMessCountdown* const second = scene()->createGameMessCountdown();
    EXPECT_GT(second->getPosition().y, first->getPosition().y + 50);
}

TEST_F(NoticesTest, PowerSettlesFromLeftToRight) {
    for (const auto& [change, digits] : {std::pair{-305, "305"}, {0, "0"}, {INT32_MIN, "2147483648"}}) {
        FightingCapactionDate::getInstence()->checkNumber(change);
        frames(1);
        const engine::Ref popUp(childOfClass<FightingCapactionUI>(scene()));
        run(0.6f);
        EXPECT_EQ(popUp->settled(), std::string(digits, 1));
        run(4.5f);
        EXPECT_EQ(popUp->settled(), digits);
        EXPECT_FALSE(popUp->getParent() || FightingCapactionDate::isBusy());
    }
}

TEST_F(NoticesTest, AnOldLevelIsNotRolledThroughAgain) {
    tell(0x3502, "2=6 4=100 4=100 4=50 4=50 8=10 8=300");
    hud().updateExpPanel(10, 290);
    for (float shown = 0; shown < 90; frames(1)) {
        const float before = std::exchange(shown, hud().getMainExpProgress()->getPercentage());
        ASSERT_GE(shown, before);
    }
}

TEST_F(NoticesTest, AfterALevelTheWalkWaitsOnlyForAPowerThatIsShown) {
    for (const bool powerShown : {true, false}) {
        store().maxExpBefore = 100;
        store().maxExpAfter = 300;
        world().part<LevelUps>().leadsOn = true;
        hud().updateExpPanel(90, 10);
        if (powerShown) FightingCapactionDate::getInstence()->checkNumber(12);
        frames(10);
        EXPECT_EQ(store().expTickActive, powerShown);
        run(3);
        EXPECT_FALSE(store().expTickActive);
    }
}

}  // namespace
