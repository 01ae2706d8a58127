/*
 * Exercises a panel's dealings with the player and the server: taps, requests, waits, refusals,
 * dialogs and closing. Callbacks append to one string, story, whose text then shows which of them
 * ran and in what order. A wait can end by a reply with a code it names, by a refusal, or by time:
 * 44 frames of a quarter second make 11 seconds, more than a wait lasts. The sign that the player
 * sees and the wait behind it are separate things, and several tests check one without the other.
 */
#include "Classes/ui/kit/unanswered.h"
#include "Classes/ui/message/server_wait.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "tests/classes/ui/kit/kit_test.h"

namespace {

using PanelTest = KitTest;
// Waits are matched by reply codes like this one. What the tests send is getPacksack, noted as
// 2500, whichever code they wait for.
constexpr u16 kTidied = 0x2503;

TEST_F(PanelTest, TapsGoByTheTable) {
    // The # takes a number that is handed to the callback: tab3 gives 3. A name missing from the
    // table, like cancel, writes nothing.
    panel->onTap({{"tab#", [this](int number) { story += std::to_string(number); }},
                  {"sell", [this](Widget button) { story += button.text(); }}});
    for (const char* const name : {"tab3", "sell", "cancel", "tab1"}) press(ui[name]);
    EXPECT_EQ(story, "3Sell1");
}

TEST_F(PanelTest, ARequestGoesOnceAndWaitsForItsOwnReply) {
    panel->onReply({{kTidied, [this] { story += "tidied"; }}, {0x2505}});
    // The sender sends nothing, so request returns false and starts no wait that no reply could
    // end.
    EXPECT_FALSE(panel->request(kTidied, [] {}));
    EXPECT_FALSE(waiting()) << "nothing was sent";

    EXPECT_TRUE(panel->request(kTidied, KXSenderHandler::getPacksack));
    EXPECT_FALSE(panel->request(kTidied, KXSenderHandler::getPacksack));
    EXPECT_EQ(takeRequests(), "2500 ");
    // This code is in the reply table too, but the request didn't name it, so the wait goes on.
    reply(0x2505);
    EXPECT_TRUE(waiting());
    reply(kTidied);
    EXPECT_FALSE(waiting());
    EXPECT_EQ(story, "tidied");
}

TEST_F(PanelTest, ARefusalAndALostReplyGiveThePanelBack) {
    constexpr u16 kSold = 0x251F;
    panel->onReply({{kSold, [this] { story += "sold "; }}});
    const auto sell = [this] {
        return panel->request(kSold, KXSenderHandler::getPacksack, [this] { story += "failed "; });
    };
    sell();
    refuse(kSold);
    EXPECT_FALSE(waiting());
    EXPECT_EQ(warnings(), std::vector<std::string>{"No."});

    EXPECT_TRUE(sell());
    // No reply comes in these 11 seconds, so the failure callback runs a second time and the
    // request may go out again.
    frames(44, 0.25f);
    EXPECT_FALSE(waiting());
    EXPECT_TRUE(sell());
    EXPECT_EQ(story, "failed failed ");
}

/// However many they are, and whatever they hear the message for.
TEST_F(PanelTest, AResultMeansTheSameToAllWhoHearTheCode) {
    // A listener outside the panel: each result is heard twice, yet the text for 0x251F is shown
    // once.
    Requests other;
    const std::vector<std::string> told{"No."}, silence;
    const struct {
        u16 code;
        const char* story;
        const std::vector<std::string>& warnings;
    } kCases[] = {
        {0x251A, "refused 1 refused 1 ", silence},
        {0x2501, "read read ", silence},
        {0x2503, "read read ", silence},  // the tidied bag, or how long a tidy has to wait
        {0x251F, "refused 1 refused 1 ", told},
    };
    for (const auto& c : kCases) {
        const auto read = [this](NetDataPackage*) { story += "read "; };
        const auto refused = [this](u8 result) { story += "refused " + std::to_string(result) + " "; };
        panel->onReply({{c.code, read, refused}});
        other.listen(c.code, read, refused);
        story.clear();
        // The package carries result 1 each time. For 0x2501 and 0x2503 that goes to read like any
        // data; for the other two it is a refusal.
        refuse(c.code);
        EXPECT_EQ(story, c.story) << std::hex << c.code;
        EXPECT_EQ(warnings(), c.warnings) << std::hex << c.code;
    }
}

TEST_F(PanelTest, ARefusalIsToldThoughThePanelHasClosed) {
    // A code once registered stays known after the panel closes, and that decides whether a
    // refusal is told.
    panel->onReply({{0x251F}});
    panel->setClosed();
    frames(4);
    refuse(0xFFFF);
    EXPECT_EQ(warnings(), std::vector<std::string>()) << "nobody has ever heard of this code";
    refuse(0x251F);
    EXPECT_EQ(warnings(), std::vector<std::string>{"No."});
}

TEST_F(PanelTest, AnyOfTheRepliesThatMayComeEndsTheWait) {
    constexpr u16 kFullBag = 0x2505;
    const auto tidy = [this] { return panel->request({kTidied, kFullBag}, KXSenderHandler::getPacksack); };
    for (const u16 answer : {kFullBag, kTidied}) {
        EXPECT_TRUE(tidy());
        EXPECT_FALSE(tidy());
        reply(answer);
        EXPECT_FALSE(waiting());
    }
}

TEST_F(PanelTest, AReplyEndsNoWaitOfAnother) {
    panel->onReply({{kTidied}});
    for (const auto& [first, second] : {std::pair<u16, u16>{kTidied, 0x2501}, {0x2501, kTidied}}) {
        panel->request(kTidied, KXSenderHandler::getPacksack);
        sendAndWait(0x2501, KXSenderHandler::getPacksack);
        reply(first);
        EXPECT_TRUE(waiting());
        // The same reply again must not be taken for the other one; a plain count of two waits
        // would reach zero here.
        reply(first);
        EXPECT_TRUE(waiting());
        reply(second);
        EXPECT_FALSE(waiting());
    }
}

TEST_F(PanelTest, WithoutTheSignOnlyTheButtonWaits) {
    const auto claim = [this] {
        return panel->requestQuietly(kTidied, KXSenderHandler::getPacksack, [this] { story += "failed "; });
    };
    EXPECT_TRUE(claim());
    EXPECT_FALSE(claim());
    EXPECT_FALSE(waiting());
    reply(kTidied);
    EXPECT_TRUE(claim());
    frames(44, 0.25f);
    EXPECT_EQ(story, "failed ");
    EXPECT_EQ(warnings(), std::vector<std::string>()) << "he never saw that anything was awaited";
    // The loss before this passed in silence. Now a second press is turned away while the request
    // is out, and so the loss is told.
    EXPECT_TRUE(claim());
    EXPECT_FALSE(claim());
    frames(44, 0.25f);
    EXPECT_EQ(warnings(), std::vector<std::string>{"The server doesn't answer. Please try again."});
}

TEST_F(PanelTest, ARequestOnlyHoldsBackItsLikeAndItsAnswerTellsWhatItIsAbout) {
    Requests& requests = panel->requests;
    const auto tell = [&] { story += requests.answered() ? std::to_string(*requests.answered()) + " " : "none "; };
    panel->onReply({{kTidied, tell, tell}});
    // The goods number tells requests with the same code apart; a request without one counts as 0.
    const auto buy = [&](u64 goods) { return requests.requestQuietly(kTidied, goods, KXSenderHandler::getPacksack); };
    EXPECT_TRUE(buy(7));
    EXPECT_FALSE(buy(7));
    EXPECT_TRUE(buy(8));
    EXPECT_TRUE(panel->requestQuietly(kTidied, KXSenderHandler::getPacksack));
    // Answers go to the oldest request first. This one is for 7, which may then be bought again,
    // leaving 8, 0 and 7 in line.
    reply(kTidied);
    EXPECT_TRUE(buy(7));
    for (int i = 0; i < 3; ++i) reply(kTidied);
    reply(kTidied);  // somebody else's
    EXPECT_EQ(story, "7 8 0 7 none ");
    EXPECT_FALSE(requests.answered());
}

TEST_F(PanelTest, WhatIsTappedManyTimesIsSentEachTime) {
    const auto feed = [this](const std::string& name) {
        panel->requests.requestEach(kTidied, KXSenderHandler::getPacksack, [this, name] { story += name; });
    };
    for (const char* const name : {"first ", "second ", "third "}) feed(name);
    EXPECT_EQ(takeRequests(), "2500 2500 2500 ");
    // The replies settle the sends in order, so the refusal meets the second: its callback alone
    // runs, and the third is still awaited.
    reply(kTidied);
    refuse(kTidied);
    EXPECT_EQ(story, "second ");
    EXPECT_TRUE(panel->requests.isWaiting(kTidied));
    reply(kTidied);
    EXPECT_FALSE(panel->requests.isWaiting(kTidied));
}

/// Two tabs with a list each: the tap has marked a tab, and only a list that comes may leave the mark there.
TEST_F(PanelTest, AMarkGoesBackOnceNoListOfItsRowIsAwaited) {
    constexpr u16 kStocked = 0x2505;
    const auto choose = [this](u16 list) {
        panel->requests.requestTab(list, {kTidied, kStocked}, KXSenderHandler::getPacksack,
                                   [this] { story += "back "; });
    };
    choose(kTidied);
    choose(kStocked);
    refuse(kStocked);
    EXPECT_EQ(story, "") << "the other list may still come";
    reply(kTidied);
    choose(kTidied);
    frames(44, 0.25f);
    EXPECT_EQ(story, "back ");
}

TEST_F(PanelTest, ATextWhoseAnswerWasLostIsNotTakenForTheNextOne) {
    Unanswered<std::string> lines;
    lines.add("lost");
    // These 11 seconds drop the lost line; otherwise take would return it for the answer to
    // "second".
    frames(44, 0.25f);
    for (const char* const line : {"second", "third", "never sent"}) lines.add(line);
    // Removes the newest line, "never sent". take then works from the oldest and gives an empty
    // string when none is left.
    lines.dropNewest();
    for (const char* const line : {"second", "third", ""}) EXPECT_EQ(lines.take(), line);
}

/// The waits go on, so that nobody takes a reply that still comes for a failure.
TEST_F(PanelTest, WhoeverFreesTheTapsEndsNoWait) {
    panel->request(kTidied, KXSenderHandler::getPacksack, [this] { story += "failed "; });
    // Takes away the sign alone, so the next request is turned away although the screen looks
    // free.
    KXTopMessage::getInstance()->closeNetWaiting();
    EXPECT_FALSE(waiting());
    EXPECT_FALSE(panel->request(kTidied, KXSenderHandler::getPacksack));
    reply(kTidied);
    frames(44, 0.25f);
    EXPECT_EQ(story, "");
}

/// The player may decline a purchase, and then press "Buy" again.
TEST_F(PanelTest, WhatTheServerHasAskedBackAboutMayBeRequestedAgain) {
    const auto tidy = [this] {
        return panel->request(kTidied, KXSenderHandler::getPacksack, [this] { story += "failed "; });
    };
    tidy();
    ServerWait::failAll();
    EXPECT_EQ(story, "failed ");
    EXPECT_TRUE(tidy());
    EXPECT_FALSE(tidy());
    reply(kTidied);
    EXPECT_FALSE(waiting());
}

TEST_F(PanelTest, OneQuestionAtATimeThatClosesWithItsPanel) {
    const auto askFor = [this](const std::string& thing) {
        return panel->ask(
            {.text = Text(thing), .yes = [this, thing] { story += thing; }, .event = DialogEvent::GiveUpProtection});
    };
    askFor("ore");
    // Takes the place of the question about ore, whose yes doesn't run any more. The angle
    // brackets must show as typed.
    YQPopComponent* const second = askFor("<herb>");
    frames(10);
    EXPECT_EQ(shownTexts(YQPopUpShow::getInstance()), std::vector<std::string>{"<herb>"});
    press(Widget(second->getSurfaceNode())["but1"]);
    EXPECT_EQ(story, "<herb>");

    askFor("tusk");
    panel->setClosed();
    frames(4);
    EXPECT_FALSE(YQPopUpShow::getInstance());
}

TEST_F(PanelTest, ARefusedTwinLeavesTheOpenOneAlone) {
    // The twin is turned down, and neither its making nor its end may change the registered
    // instance.
    game.panels.setMenuController(initPanel(new KitPanel), false, true);
    EXPECT_EQ(KitPanel::getInstance(), panel);
    frames(2);
    EXPECT_EQ(KitPanel::getInstance(), panel);
    press(ui["backBtn"]);
    EXPECT_FALSE(KitPanel::getInstance());
}

TEST_F(PanelTest, APanelOnItsWayOutTakesNoTaps) {
    panel->onTap({{"sell", [this] { story += "sold"; }}});
    panel->setGrowing();
    panel->setUIAppearEffect();
    run(0.5f);
    // The closing has only begun. Taps and getInstance must stop finding the panel from here on,
    // not from the moment it is gone.
    panel->setClosedEvent();
    press(ui["sell"]);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(KitPanel::getInstance()) << "whoever asks for it now gets a new one";
}

TEST_F(PanelTest, AClosedChildLeadsBackToItsFather) {
    auto* const child = engine::autoreleased(new MenuController);
    game.panels.setMenuController(child, false, true);
    // Set before closing, as this pair is what the father's goBack receives.
    child->setBackType(7, 1);
    child->setClosed();
    frames(1);
    EXPECT_EQ(panel->cameBack, std::pair(7, 1));
}

TEST_F(PanelTest, BalancesFollowTheStoreWhileThePanelIsThere) {
    // Too large for a signed 32-bit number. No frame runs before the label is read, so it has to
    // follow at once.
    player.setMoney(3'000'000'000);
    EXPECT_EQ(ui["jinqianshuzhi"].text(), "3000000000");
    panel->setClosed();
    frames(3);
    // The panel's labels are gone; this passes if the store no longer reaches for them.
    player.setMoney(1);
}

}  // namespace
