#include "Classes/ui/popup/yq_pop_up_show.h"

#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/ui/game_ui_test.h"

namespace {

using Texts = std::vector<std::string>;

constexpr int kRed = 0xD86262;
// Where the buttons are: the OK button, the cancel button, and a lone one.
constexpr engine::Point kRight{590, 426};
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
    void timeOver(int event) override { heard.push_back("over " + std::to_string(event)); }
    Texts heard;
    void* data = nullptr;
};

class YQPopUpShowTest : public GameUITest {
  protected:
    ~YQPopUpShowTest() override {
        YQPopUpShow::setOrderByCreateTime(false);
        YQPopUpShow::release();
    }
    YQPopComponent* ask(const std::string& text, char priority, int event = 0, void* data = nullptr,
                        bool black = false) {
        return popUps()->createPopUpUI("yes", "no", Text(text), &caller, priority, event, data, nullptr, black, kRed,
                                       "", false);
    }
    YQPopUpShow* popUps() { return GameScene::getInstance()->getPopUpNode(); }
    /// What can be read now.
    Texts shown() { return YQPopUpShow::getInstance() ? shownTexts(YQPopUpShow::getInstance()) : Texts(); }
    void tap(const engine::Point& point) {
        director_.touches().touchDown(1, point);
        director_.touches().touchUp(1, point);
    }

    Caller caller;
};

/// The static release() took the place of the counting one: who let go of the node closed all dialogs.
TEST_F(YQPopUpShowTest, AReferenceClosesNothing) {
    ask("stay", 0);
    { const engine::Ref<YQPopUpShow> held(popUps()); }
    EXPECT_EQ(shown(), Texts({"stay"}));
    EXPECT_EQ(popUps()->retainCount(), 2u);  // the scene's, and the pool's until the frame is over
}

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
        frames(4);
        tap(kRight);
        frames(1);
        ASSERT_EQ(shown(), Texts({step.next}));
    }
    frames(4);
    tap(kRight);
    frames(2);
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);

    YQPopUpShow::setOrderByCreateTime(true);
    ask("important", 3);
    ask("new", 0);
    EXPECT_EQ(shown(), Texts({"new"}));
}

TEST_F(YQPopUpShowTest, ButtonsWorkOnceTheDialogHasGrown) {
    int item = 5;
    ask("Sell it?", 0, 0, &item);
    frames(3);
    tap(kRight);
    frames(1);
    EXPECT_EQ(caller.heard, Texts());
    ask("Really?", 1);
    frames(2);
    popUps()->closePriority(1);
    frames(1);  // the first one grows again
    tap(kRight);
    EXPECT_EQ(std::exchange(caller.heard, {}), Texts({"closed"}));
    frames(4);
    tap(kRight);
    tap(kRight);
    EXPECT_EQ(caller.heard, Texts({"yes"}));
    EXPECT_EQ(caller.data, &item);
    frames(1);
    EXPECT_EQ(caller.heard, Texts({"yes", "closed"}));
}

TEST_F(YQPopUpShowTest, NamesChooseTheButtons) {
    const struct {
        const char* okName;
        const char* cancelName;
        engine::Point place;
        const char* heard;
    } kCases[] = {
        {"yes", "no", kRight, "yes"}, {"yes", "no", kLeft, "no"},           {"yes", "", kLone, "yes"},
        {"", "no", kLone, "no"},      {"netclose", "x", kLeft, "netclose"}, {"x", "reconnect", kRight, "reconnect"},
    };
    for (const u16 map : {1, 107}) {  // on the first maps a hand points at the button
        player.mapId = map;
        for (const auto& c : kCases) {
            popUps()->createPopUpUI(c.okName, c.cancelName, "Well?", &caller, 0, 0, nullptr, nullptr, false, kRed,
                                    "It costs 5", true);
            frames(5);
            EXPECT_EQ(shown(), Texts({"Well?", "It costs 5"}));
            tap(c.place);
            frames(2);
            EXPECT_EQ(std::exchange(caller.heard, {}), Texts({c.heard, "closed"})) << c.okName << "/" << c.cancelName;
        }
    }
}

TEST_F(YQPopUpShowTest, EventsAllowMoreOrLessOfTheirKind) {
    int one = 0;
    int other = 0;
    const struct {
        int event;
        bool sameData;
        bool otherData;
    } kCases[] = {{0, true, true},   {1, false, true},   {3, false, true}, {4, true, true},   {7, false, false},
                  {9, false, false}, {10, false, false}, {14, true, true}, {20, false, true}, {21, true, true}};
    for (const auto& c : kCases) {
        ASSERT_TRUE(ask("first", 0, c.event, &one));
        EXPECT_EQ(ask("again", 0, c.event, &one) != nullptr, c.sameData) << c.event;
        EXPECT_EQ(ask("other", 0, c.event, &other) != nullptr, c.otherData) << c.event;
        YQPopUpShow::release();
    }
    EXPECT_EQ(ask("", 0), nullptr);
}

TEST_F(YQPopUpShowTest, SomeEventsCloseTogether) {
    const struct {
        int event;
        Texts left;
    } kCases[] = {{5, {}}, {2, {"second"}}};
    int one = 0;
    int other = 0;
    for (const auto& c : kCases) {
        ask("first", 0, c.event, &one);
        ask("second", 0, c.event, &other);
        popUps()->closeEvent(c.event);
        frames(1);
        EXPECT_EQ(shown(), c.left) << c.event;
        YQPopUpShow::release();
    }
}

TEST_F(YQPopUpShowTest, CountsDownSeenOrNot) {
    for (const bool closes : {true, false}) {
        YQPopComponent* const dialog = ask("Hurry", 0, 6);
        dialog->setTime(10.5f, &caller, closes);
        frames(5, 0);
        EXPECT_EQ(shown(), Texts({"Hurry", "Closes in 10"}));
        run(1.5f);
        EXPECT_EQ(shown(), Texts({"Hurry", "Closes in 9"}));
        ask("Wait", 1);
        run(8.9f);
        EXPECT_EQ(caller.heard, Texts());
        run(0.2f);
        EXPECT_EQ(caller.heard, closes ? Texts({"over 6", "closed"}) : Texts({"over 6"}));
        YQPopUpShow::release();
        caller.heard.clear();
    }
}

TEST_F(YQPopUpShowTest, TheBlackScreenGoesWithTheLastDialog) {
    const auto isBlack = [this] { return pixelAt(*picture(), 5, 5) == engine::Color4{0, 0, 0, 255}; };
    const engine::Ref<engine::Node> white = engine::ColorLayer::create({255, 255, 255, 255});
    scene_->addChild(white.get());
    ask("first", 0, 0, nullptr, true);
    frames(1);
    EXPECT_TRUE(isBlack());
    ask("second", 1);
    frames(1);
    EXPECT_FALSE(isBlack());
    popUps()->closePriority(1);
    frames(2);
    EXPECT_TRUE(isBlack());
    popUps()->closePriority(0);
    frames(2);
    EXPECT_FALSE(isBlack());
    EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
}

/// A dialog leaves a frame after it was closed. It once told its listener then, which could be dead.
TEST_F(YQPopUpShowTest, ListenersMayDie) {
    struct Panel : MenuController, Caller {
        ~Panel() override {
            if (takesItselfOut && YQPopUpShow::getInstance()) YQPopUpShow::getInstance()->closeByActionListener(this);
        }
        bool takesItselfOut = true;
    };
    for (const bool takesItselfOut : {true, false}) {
        auto panel = engine::Ref<Panel>::adopt(new Panel);
        panel->takesItselfOut = takesItselfOut;
        _PopInfo info;
        info.text = "Buy?";
        YQPopComponent* const dialog =
            popUps()->createPopUpUI("yes", "no", "Sell?", panel.get(), 0, 0, nullptr, nullptr, false, kRed, "", false);
        dialog->setTime(1, panel.get(), true);
        frames(5, 0);
        panel = nullptr;
        EXPECT_EQ(dialog->getIsClosed(), takesItselfOut);
        frames(1, 2);
        frames(1);
        EXPECT_EQ(YQPopUpShow::getInstance(), nullptr);
    }

    ask("first", 0);
    YQPopUpShow::release();
    EXPECT_EQ(std::exchange(caller.heard, {}), Texts({"closed"}));
    ask("second", 0)->setPListener(this);
    frames(1);
    EXPECT_EQ(shown(), Texts({"second"})) << "the end of the old node isn't that of the new one";
    popUps()->closePListener(this);
    EXPECT_EQ(std::exchange(caller.heard, {}), Texts({"closed"}));
    frames(2);
    EXPECT_EQ(caller.heard, Texts());
}

TEST_F(YQPopUpShowTest, ACheckBoxWritesIntoTheCallersRecord) {
    _PopInfo info;
    info.text = "Pay 5 & go?";
    YQPopComponent* const dialog =
        popUps()->createPopUpConsumeUI("yes", "no", &info, &caller, 0, 9, nullptr, nullptr, false, kRed);
    dialog->setTime(5, nullptr, true);  // for dialogs of the other kind
    frames(5);
    EXPECT_EQ(shown(), Texts({"Pay 5 & go?"}));
    constexpr engine::Point kCheckBox{240 + 164, 170 + 200};
    for (const bool selected : {true, false, true}) {
        tap(kCheckBox);
        EXPECT_EQ(info.selected, selected);
    }
    tap({240 + 136, 170 + 254});
    EXPECT_EQ(caller.heard, Texts({"no"}));
    EXPECT_EQ(popUps()->createPopUpConsumeUI("yes", "no", nullptr, &caller, 0, 0, nullptr, nullptr, false, kRed),
              nullptr);
}

TEST_F(YQPopUpShowTest, ScriptsHearOfDialogsOverTheirMasks) {
    for (const bool guided : {false, true}) {
        game.scene->showColorMask2(guided);
        const int mask = game.world.getCurrnetMaskType();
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
