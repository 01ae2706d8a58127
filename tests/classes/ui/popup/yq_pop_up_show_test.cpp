/*
 * Drives the dialogs of a scene through real frames and touches, and reads back the visible texts
 * and what their listeners heard. Dialogs wait in one shared node, which shows one at a time, goes
 * away after the last of them and is put up again by the next request. Timing matters throughout:
 * a dialog has to grow for some frames before its buttons work, and it leaves a frame after it was
 * answered or closed. The node and the order of its dialogs are static state, which the fixture
 * resets after a test.
 */
#include "Classes/ui/popup/yq_pop_up_show.h"

#include <algorithm>

#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "engine/base/clock.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/ui/game_ui_test.h"
#include "tests/support/stopped_clock.h"

namespace {

using Texts = std::vector<std::string>;

constexpr int kRed = 0xD86262;
// Where the buttons are: the OK button, the cancel button, and a lone one.
constexpr engine::Point kRight{590, 426};
// The two buttons stand 110 to either side of 480, the middle of the screen, where a lone one
// goes.
constexpr engine::Point kLeft{370, 426};
constexpr engine::Point kLone{480, 426};

/// Notes what it hears.
struct Caller : ActionListener, PopUpTimeOverListener {
    virtual ~Caller() = default;
    void itemAction(UIComponent*, ActionEvent* event) override {
        heard.push_back(event->action->toString());
        data = event->action->getActionData();
    }
    void imClosed() override { heard.emplace_back("closed"); }
    // Tells one event from the rest, which is enough to see that the dialog's own event is handed
    // back.
    void timeOver(DialogEvent event) override {
        heard.push_back(event == DialogEvent::KickVote ? "vote is over" : "over");
    }
    Texts heard;
    void* data = nullptr;
};

class YQPopUpShowTest : public GameUITest {
  protected:
    // The body runs before the members are destroyed, so caller is still alive when release()
    // tells it that the remaining dialogs are closed. The order is static and would otherwise
    // carry over into the next test.
    ~YQPopUpShowTest() override {
        YQPopUpShow::setOrderByCreateTime(false);
        YQPopUpShow::release();
    }
    // Returns null when the dialog is refused, as for an empty text or a friend offer that is
    // already waiting.
    YQPopComponent* ask(const std::string& text, char priority, DialogEvent event = DialogEvent::None,
                        void* data = nullptr, bool black = false) {
        return popUps()->createPopUpUI("yes", "no", Text(text), &caller, priority, event, data, nullptr, black, kRed,
                                       "", false);
    }
    // Puts the node up if there is none. shown() asks getInstance() instead, which may be null, so
    // that looking doesn't create what it looks for.
    YQPopUpShow* popUps() { return GameScene::getInstance()->getPopUpNode(); }
    /// What can be read now.
    Texts shown() { return YQPopUpShow::getInstance() ? shownTexts(YQPopUpShow::getInstance()) : Texts(); }
    void tap(const engine::Point& point) {
        director_.touches().touchDown(1, point);
        director_.touches().touchUp(1, point);
    }

    Caller caller;
};

/// The static release() does, and has the name of the one that counts.
TEST_F(YQPopUpShowTest, AReferenceClosesNothing) {
    ask("stay", 0);
    { const engine::Ref<YQPopUpShow> held(popUps()); }
    EXPECT_EQ(shown(), Texts({"stay"}));
    EXPECT_EQ(popUps()->retainCount(), 2u);  // the scene's, and the pool's until the frame is over
}

// Higher priorities go first and equal ones in the order they were asked: "high", "just as high",
// "low", "lowest". "high" takes the place of "low" although that one had already grown.
TEST_F(YQPopUpShowTest, TheHighestPriorityShows) {
    ask("low", 0);
    frames(5);
    ask("high", 1);
    ask("lowest", 0);
    ask("just as high", 1);
    EXPECT_EQ(shown(), Texts({"high"}));
    const struct {
        const char* next;
        float grown;  // four frames after
    } kSteps[] = {{"just as high", 1}, {"low", 1}, {"lowest", 1}};
    for (const auto& step : kSteps) {
        // Four frames let the dialog in front grow until its button works. One more after the tap
        // removes it and brings up the next.
        frames(4);
        tap(kRight);
        frames(1);
        ASSERT_EQ(shown(), Texts({step.next}));
    }
    frames(4);
    tap(kRight);
    // One frame more than between dialogs, as the empty node has to go too.
    frames(2);
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);

    // Now the newest shows first, and a priority of 3 doesn't help the older one.
    YQPopUpShow::setOrderByCreateTime(true);
    ask("important", 3);
    ask("new", 0);
    EXPECT_EQ(shown(), Texts({"new"}));
}

TEST_F(YQPopUpShowTest, ButtonsWorkOnceTheDialogHasGrown) {
    int item = 5;
    ask("Sell it?", 0, DialogEvent::None, &item);
    frames(3);
    // Too early after three frames, so this tap has to be lost.
    tap(kRight);
    frames(1);
    EXPECT_EQ(caller.heard, Texts());
    ask("Really?", 1);
    frames(2);
    popUps()->closePriority(1);
    frames(1);  // the first one grows again
    // With the 3 frames it had before it was covered, this one would make the 4 that are enough.
    // The tap is lost because growing starts from the beginning, and the one "closed" heard is
    // that of the covering dialog.
    tap(kRight);
    EXPECT_EQ(std::exchange(caller.heard, {}), Texts({"closed"}));
    frames(4);
    tap(kRight);
    // A second tap before the dialog has left may not answer again.
    tap(kRight);
    EXPECT_EQ(caller.heard, Texts({"yes"}));
    EXPECT_EQ(caller.data, &item);
    frames(1);
    EXPECT_EQ(caller.heard, Texts({"yes", "closed"}));
}

// An empty name leaves its button out and moves the other to the middle. The remaining names have
// to come back to the listener unchanged.
TEST_F(YQPopUpShowTest, NamesChooseTheButtons) {
    const struct {
        const char* okName;
        const char* cancelName;
        engine::Point place;
        const char* heard;
    } kCases[] = {
        {"yes", "no", kRight, "yes"},
        {"yes", "no", kLeft, "no"},
        {"yes", "", kLone, "yes"},
        {"", "no", kLone, "no"},
        {"netclose", "x", kRight, "netclose"},
        {"x", "reconnect", kLeft, "reconnect"},
    };
    for (const u32 dungeon : {1, 107}) {  // in the first dungeons a hand points at the button
        player.mapInstance = dungeon;
        for (const auto& c : kCases) {
            const YQPopComponent* const dialog =
                popUps()->createPopUpUI(c.okName, c.cancelName, "Well?", &caller, 0, DialogEvent::None, nullptr,
                                        nullptr, false, kRed, "It costs 5", /*finger=*/false);
            frames(5);
            constexpr int kFingerTag = 998;
            // The OK button is another widget when it is called "netclose". In the other cases it
            // is "but1", even where its name is empty and it can't be seen.
            const Widget ok = Widget(dialog->getSurfaceNode())[c.okName == std::string("netclose") ? "but3" : "but1"];
            EXPECT_EQ(ok.node()->getChildByTag(kFingerTag) != nullptr, dungeon == 107);
            EXPECT_EQ(shown(), Texts({"Well?", "It costs 5"}));
            tap(c.place);
            // Lets the answered dialog leave, so that the next case starts with a grown dialog of
            // its own.
            frames(2);
            EXPECT_EQ(std::exchange(caller.heard, {}), Texts({c.heard, "closed"})) << c.okName << "/" << c.cancelName;
        }
    }
}

TEST_F(YQPopUpShowTest, TheSameIsAskedOnceOrAnsweredTogether) {
    // Just the addresses count: they are the subjects that tell whether two dialogs ask the same.
    int ann = 0;
    int bob = 0;
    const struct {
        DialogEvent event;
        Texts left;  // after one answer
    } kCases[] = {{DialogEvent::None, {"bob", "ann again"}},
                  {DialogEvent::FriendOffer, {"bob"}},
                  {DialogEvent::EntryVote, {"bob"}}};
    for (const auto& c : kCases) {
        // Ann is asked about twice. Without an event both dialogs stay, a friend offer refuses the
        // second, and an entry vote accepts it but lets one answer settle both.
        for (const auto& [text, subject] : {std::pair{"ann", &ann}, {"bob", &bob}, {"ann again", &ann}})
            EXPECT_EQ(ask(text, 0, c.event, subject) == nullptr,
                      c.event == DialogEvent::FriendOffer && text == std::string("ann again"));
        Texts left;
        // Answers the first dialog before the loop, then notes and answers what is left until
        // nothing shows. Five frames cover both the leaving of one and the growing of the next.
        for (frames(5), tap(kRight), frames(5); !shown().empty(); tap(kRight), frames(5)) left.push_back(shown()[0]);
        EXPECT_EQ(left, c.left) << static_cast<int>(c.event);
    }
}

TEST_F(YQPopUpShowTest, ARefusedDialogLeavesNothing) {
    EXPECT_EQ(ask("", 0), nullptr);
    // Asking had put the node up before the text was refused, and a frame later the empty node has
    // to be gone.
    frames(1);
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

TEST_F(YQPopUpShowTest, DifferentQuestionsLeaveEachOtherAlone) {
    const DialogEvent kEvents[] = {DialogEvent::BuyStall, DialogEvent::None, DialogEvent::TeamOffer,
                                   DialogEvent::LeaveDungeon, DialogEvent::EntryVote};
    // Same text and no subject, so the event is the one difference. Five dialogs need five
    // answers, and that to the entry vote may not settle the others.
    for (const DialogEvent event : kEvents) ASSERT_TRUE(ask("Well?", 0, event));
    for (frames(5); !shown().empty(); frames(5)) tap(kRight);
    EXPECT_EQ(std::ranges::count(caller.heard, "yes"), std::ssize(kEvents));
}

/// An answered dialog leaves a frame later.
TEST_F(YQPopUpShowTest, TheSameMayBeAskedRightAfterTheAnswer) {
    for (const DialogEvent event : {DialogEvent::GiveUpProtection, DialogEvent::EntryVote}) {
        ask("first", 0, event);
        frames(5);
        popUps()->closeByActionListener(&caller);
        // No frame has run since the closing, so "first" is still in the node. It may not count as
        // the same question, or this one would be refused or closed along with it.
        ASSERT_TRUE(ask("second", 0, event));
        frames(5);
        EXPECT_EQ(shown(), Texts({"second"}));
        popUps()->closeEvent(event);
        ASSERT_TRUE(ask("third", 0, event));
        YQPopUpShow::release();
    }
}

TEST_F(YQPopUpShowTest, CountsDownSeenOrNot) {
    const FrameClock clock;
    for (const bool closes : {true, false}) {
        YQPopComponent* const dialog = ask("Hurry", 0, DialogEvent::KickVote);
        // 10.5 seconds show as 10, and 9 are left after 1.5 more. The 8.9 in the background leave
        // 0.1, so nothing is over yet, and the last 0.2 pass the end.
        dialog->setTime(CoolDown(10.5f), &caller, closes);
        // Frames that take no time let the dialog grow without using up its countdown.
        frames(5, 0);
        EXPECT_EQ(shown(), Texts({"Hurry", "Closes in 10"}));
        run(1.5f);
        EXPECT_EQ(shown(), Texts({"Hurry", "Closes in 9"}));
        // Covers the first dialog, whose time has to run on unseen.
        ask("Wait", 1);
        engine::clock::advance(8.9);  // in the background, without a frame
        frames(1, 0);
        EXPECT_EQ(caller.heard, Texts());
        run(0.2f);
        EXPECT_EQ(caller.heard, closes ? Texts({"vote is over", "closed"}) : Texts({"vote is over"}));
        YQPopUpShow::release();
        caller.heard.clear();
    }
}

TEST_F(YQPopUpShowTest, TheBlackScreenGoesWithTheLastDialog) {
    const auto isBlack = [this] { return pixelAt(*picture(), 5, 5) == engine::Color4{0, 0, 0, 255}; };
    // Without something white behind the dialogs an empty screen would be black as well, and the
    // test couldn't tell the two apart.
    const engine::Ref<engine::Node> white = engine::ColorLayer::create({255, 255, 255, 255});
    scene_->addChild(white.get());
    ask("first", 0, DialogEvent::None, nullptr, true);
    frames(1);
    EXPECT_TRUE(isBlack());
    ask("second", 1);
    frames(1);
    // The dialog in front decides: "second" didn't ask for black, so the screen clears although
    // "first" is still waiting.
    EXPECT_FALSE(isBlack());
    popUps()->closePriority(1);
    frames(2);
    EXPECT_TRUE(isBlack());
    popUps()->closePriority(0);
    frames(2);
    EXPECT_FALSE(isBlack());
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

TEST_F(YQPopUpShowTest, AQuestionWaitsAsLongAsItLasts) {
    const StoppedClock clock;
    int expired = 0;
    // Zero seconds mean no time limit: such questions are still there after the clock has moved on
    // by 2.
    const auto question = [&](const char* text, Lifetime lasts, float seconds = 0) {
        askPlayer({.text = text, .lasts = lasts, .seconds = seconds, .timeOver = [&] { ++expired; }});
    };
    question("of the map", Lifetime::Map);
    question("of the login", Lifetime::Login);
    question("of the login, for a moment", Lifetime::Login, 1);
    question("of the role", Lifetime::Role);
    // Leaving takes the node down and ends the question of the map, without calling its timeOver.
    // The others wait for the next node, and the one with a single second runs out meanwhile.
    YQPopUpShow::leaveScene();
    engine::clock::advance(2);
    popUps();
    frames(5);
    EXPECT_EQ(expired, 1) << "its time runs on";
    EXPECT_EQ(shown(), Texts({"of the login"}));
    YQPopUpShow::endThoseOf(Lifetime::Login);
    frames(5);
    EXPECT_EQ(shown(), Texts({"of the role"}));
    YQPopUpShow::leaveScene();
    // The last question ends while no node is up, and that may not bring one back.
    LastingBase::end(Lifetime::Role);
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

/// A dialog leaves a frame after it was closed.
TEST_F(YQPopUpShowTest, ListenersMayDie) {
    const FrameClock clock;
    struct Panel : MenuController, Caller {
        // Runs while the object is still whole, so the dialog can safely be looked up by its
        // listener. The node may have gone before the panel, hence the test for null.
        ~Panel() override {
            if (takesItselfOut && YQPopUpShow::getInstance()) YQPopUpShow::getInstance()->closeByActionListener(this);
        }
        bool takesItselfOut = true;
    };
    for (const bool takesItselfOut : {true, false}) {
        // adopt() takes over the first reference, so setting the pointer to null below really
        // destroys the panel while its dialog is open.
        auto panel = engine::Ref<Panel>::adopt(new Panel);
        panel->takesItselfOut = takesItselfOut;
        _PopInfo info;
        info.text = "Buy?";
        YQPopComponent* const dialog = popUps()->createPopUpUI("yes", "no", "Sell?", panel.get(), 0, DialogEvent::None,
                                                               nullptr, nullptr, false, kRed, "", false);
        dialog->setTime(CoolDown(1), panel.get(), true);
        frames(5, 0);
        panel = nullptr;
        EXPECT_EQ(dialog->getIsClosed(), takesItselfOut);
        // Two seconds pass the dialog's one. If the panel didn't take itself out, the dialog runs
        // out now and may call neither of its dead listeners.
        frames(1, 2);
        frames(1);
        EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
    }

    ask("first", 0);
    // Unlike an answer, release() tells the listener at once, without a frame. The node it drops
    // finishes later, when "second" already stands in a new one.
    YQPopUpShow::release();
    EXPECT_EQ(std::exchange(caller.heard, {}), Texts({"closed"}));
    ask("second", 0)->setPListener(this);
    frames(1);
    EXPECT_EQ(shown(), Texts({"second"})) << "the end of the old node isn't that of the new one";
    popUps()->closePListener(this);
    EXPECT_EQ(std::exchange(caller.heard, {}), Texts({"closed"}));
    frames(2);
    // Closing was reported when it was asked for, and the actual leaving may not report it again.
    EXPECT_EQ(caller.heard, Texts());
}

TEST_F(YQPopUpShowTest, ACheckBoxWritesIntoTheCallersRecord) {
    _PopInfo info;
    info.text = "Pay 5 & go?";
    YQPopComponent* const dialog = popUps()->createPopUpConsumeUI("yes", "no", &info, &caller, 0, DialogEvent::None,
                                                                  nullptr, nullptr, false, kRed);
    dialog->setTime(CoolDown(5), nullptr, true);  // for dialogs of the other kind
    frames(5);
    // The time set above adds no countdown line here, and the ampersand is shown as it is.
    EXPECT_EQ(shown(), Texts({"Pay 5 & go?"}));
    constexpr engine::Point kCheckBox{240 + 164, 170 + 200};
    // The dialog writes through the pointer at the moment of the tap, so the record has to stay
    // alive while the dialog can be touched. It starts unselected, and each tap flips it.
    for (const bool selected : {true, false, true}) {
        tap(kCheckBox);
        EXPECT_EQ(info.selected, selected);
    }
    tap({240 + 136, 170 + 254});
    EXPECT_EQ(caller.heard, Texts({"no"}));
    EXPECT_EQ(popUps()->createPopUpConsumeUI("yes", "no", nullptr, &caller, 0, DialogEvent::None, nullptr, nullptr,
                                             false, kRed),
              nullptr);
}

TEST_F(YQPopUpShowTest, ScriptsHearOfDialogsOverTheirMasks) {
    for (const bool guided : {false, true}) {
        game.scene->showColorMask2(guided);
        // Taken from the world rather than assumed, as the mask decides whether scripts are
        // called: a negative type means there is none.
        const int mask = game.world.getCurrnetMaskType();
        // Showing the mask may have called scripts itself, and those calls don't belong to the
        // dialog.
        game.scripts.clear();
        ask("Stop <here>?", 0);
        frames(5);
        EXPECT_EQ(shown(), Texts({"Stop <here>?"}));
        tap(kRight);
        frames(2);
        EXPECT_EQ(game.scripts, mask < 0 ? Texts() : Texts({"closeSkipUI", "openSkipUI", "closeSkipUI"}));
    }
}

}  // namespace
