/*
 * Shows warnings, info lines, drop lines and waits for the server on the top message layer, and
 * reads the visible texts back as time is run forward. Most checks come in pairs, shortly before
 * and shortly after the moment at which a text should appear or go. The fixture is also the
 * listener for a wait that runs out, and notes the message id it finds then. The cases within a
 * test share one layer, so each has to leave it empty for the next.
 */
#include "Classes/ui/message/kx_top_message.h"

#include "Classes/settings/text_parse.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "tests/classes/own_package.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/ui/game_ui_test.h"

namespace {

using Texts = std::vector<std::string>;

constexpr int kRed = 0xD86262;

class KXTopMessageTest : public GameUITest, public WaitingListener {
  protected:
    KXTopMessageTest() { scene_->addChild(&top, 1001); }
    // Reads the static id at the moment of the call, so waitedFor stays 0 as long as no wait has
    // run out.
    void overTimeResult() override { waitedFor = KXTopMessage::msgId; }
    [[nodiscard]] Texts shown() const { return shownTexts(&top); }

    // Bound once, at construction: it doesn't follow when a test puts another object into
    // game.topMessage.
    KXTopMessage& top = *game.topMessage;
    int waitedFor = 0;
};

TEST_F(KXTopMessageTest, WarningsComeOneAfterAnother) {
    // The repeated "one" and the empty text are dropped. The others start 0.8 seconds apart, at 0,
    // 0.8 and 1.6, which puts "four" at 2.4. As a text lasts about 2.3 seconds, "one" has gone at
    // 2.35 while "two" still stands.
    for (const char* const text : {"one", "one", "two", "", "three"}) top.setWarning(text, kRed, 0, 20);
    run(0.1f);
    EXPECT_EQ(shown(), Texts({"one"}));
    run(0.8f);
    EXPECT_EQ(shown(), Texts({"one", "two"}));
    run(0.1f);
    top.setWarning("four", kRed, 0, 20);  // 1.4 seconds from now
    run(1.35f);
    EXPECT_EQ(shown(), Texts({"two", "three"}));
    run(0.1f);
    EXPECT_EQ(shown(), Texts({"two", "three", "four"}));
    top.setWarning("four", kRed, 0, 20);
    run(5);
    EXPECT_EQ(shown(), Texts());
    // With nothing shown or waiting, the same text doesn't count as a repetition and appears at
    // once.
    top.setWarning("four", kRed, 0, 20);
    run(0.1f);
    EXPECT_EQ(shown(), Texts({"four"}));
}

TEST_F(KXTopMessageTest, WarningsStayAsLongAsTheyShould) {
    openPackageWith(places_, {{"config/willback.ini", "[MOBATIPDELAY]\ndelay = 15"}});
    // Settings read earlier are dropped, so that the delay from the package just opened counts.
    // The battlefield text stays 3.8 seconds, 1.5 more than a plain one, which fits a delay of 15
    // in tenths.
    KXUtilExt::releaseConfigs();
    // The prefix "fromMoba" is cut from the shown text. Tags and entities are resolved only in
    // text that went through markup(); a plain string keeps them as they are.
    const struct {
        const char* what;
        std::function<void(KXTopMessage&)> warn;
        Texts shown;
        float seconds;
    } kCases[] = {
        {"plain", [](auto& message) { message.setWarning("abc", kRed, 0, 20); }, {"abc"}, 2.3f},
        {"of the battlefield", [](auto& message) { message.setWarning("fromMobaA", kRed, 0, 20); }, {"A"}, 3.8f},
        {"in the middle", [](auto& message) { message.setMiddleWarning("abc", kRed, 0, 2, 420); }, {"abc"}, 3.2f},
        {"markup",
         [](auto& message) { message.setWarning(markup("a &amp; <f size=30>b &</f>"), kRed, 0, 20); },
         {"a & b &"},
         2.3f},
        {"plain text", [](auto& message) { message.setWarning("<f>3 & 4</f>", kRed, 0, 20); }, {"<f>3 & 4</f>"}, 2.3f},
    };
    for (const auto& c : kCases) {
        c.warn(top);
        run(c.seconds - 0.1f);
        EXPECT_EQ(shown(), c.shown) << c.what;
        run(0.2f);
        EXPECT_EQ(shown(), Texts()) << c.what;
    }
}

TEST_F(KXTopMessageTest, TheInfoLineUnfoldsBeforeItGoes) {
    // The empty text shows nothing, and "second" replaces "first" instead of standing below it.
    top.setInfo("", {});
    top.setInfo("first", {});
    top.setInfo("second", {0, 100});
    frames(1);
    EXPECT_EQ(shown(), Texts({"second\n"}));
    top.closeInfo();
    // After closeInfo() the line is still there for two frames and goes in the third. Left alone,
    // it goes between 2.9 and 3.1 seconds.
    frames(2);
    EXPECT_EQ(shown(), Texts({"second\n"}));
    frames(1);
    EXPECT_EQ(shown(), Texts());
    top.setInfo("third", {});
    run(2.9f);
    EXPECT_EQ(shown(), Texts({"third\n"}));
    run(0.2f);
    EXPECT_EQ(shown(), Texts());
}

TEST_F(KXTopMessageTest, LinesStandAboveOneAnother) {
    top.addInfo("long", 3);
    const engine::Ref<engine::Node> line(top.getChildren().back().get());
    const float height = line->getContentSize().height;
    EXPECT_EQ(line->getPosition().y, 320 - height);
    EXPECT_EQ(line->getPosition().x, 480);
    top.addInfo("short", 1);
    // The newest line takes the place at 320 - height and moves the older one on by one height.
    EXPECT_EQ(line->getPosition().y, 320 - 2 * height);
    EXPECT_EQ(top.getChildren().back()->getPosition().y, 320 - height);
    run(1.1f);
    EXPECT_EQ(shown(), Texts({"long\n"}));
    run(2);
    EXPECT_EQ(shown(), Texts());
}

TEST_F(KXTopMessageTest, ThreeDropsShowAtMost) {
    // Name and item are plain text, so "<b>" and "&" must survive. With a last argument of 0 the
    // word for receiving is put between them; with 1 the first text stands alone.
    top.addDropInfo("<b>Ann", " & sword", 3, 0);
    top.addDropInfo("Bob", "shield", 77, 0);  // a quality that there isn't
    top.addDropInfo(markup("A <f color=\"ff00ff00\">feast</f> is ready"), "", 0, 1);
    const std::string received = TextParse::getString(5, 108);
    EXPECT_EQ(shown(), Texts({"<b>Ann" + received + " & sword", "Bob" + received + "shield", "A feast is ready"}));
    const float first = top.getChildren()[1]->getPosition().y;
    const float second = top.getChildren()[2]->getPosition().y;
    EXPECT_GT(second, first);
    run(1);
    // A fourth has to wait until one of the three has gone.
    top.addDropInfo("Eve", "", 0, 1);
    EXPECT_EQ(shown().size(), 3u);
    run(0.5f);
    EXPECT_EQ(top.getChildren()[1]->getPosition().y, first) << "the others close up";
    run(3.7f);
    EXPECT_EQ(shown(), Texts({"Eve"}));
    run(1);
    EXPECT_EQ(shown(), Texts());
}

TEST_F(KXTopMessageTest, WaitsForTheServer) {
    top.setNetWaiting(this, 0, 0x1005);
    EXPECT_TRUE(top.getIsNetWaitting());
    run(9.9f);
    EXPECT_EQ(waitedFor, 0);
    run(0.2f);
    EXPECT_EQ(waitedFor, 0x1005);
    EXPECT_FALSE(top.getIsNetWaitting());
    EXPECT_EQ(shown(), Texts({"" + TextParse::getString(15, 16)}));
    run(3);

    const struct {
        const char* what;
        std::function<void()> end;
    } kCases[] = {
        {"an answer", [this] { top.closeNetWaiting(); }},
        {"a listener that has gone", [this] { top.removeListener(this); }},
        {"another wait", [this] { top.setNetConnecting(nullptr, 1, 7); }},
    };
    for (const auto& c : kCases) {
        waitedFor = 0;
        top.setNetConnecting(this, 2, 5);
        run(1);
        // The wait of 2 seconds is ended after 1, and the time that follows runs past its due
        // moment, so a late call to the listener would show in waitedFor.
        c.end();
        run(2);
        EXPECT_EQ(waitedFor, 0) << c.what;
        EXPECT_FALSE(top.getIsNetWaitting()) << c.what;
    }
}

TEST_F(KXTopMessageTest, ANewSceneBeginsWithAnEmptyOne) {
    top.setWarning("old", kRed, 0, 20);
    const engine::Ref<KXTopMessage> next(KXTopMessage::node());
    EXPECT_EQ(KXTopMessage::getInstance(), next.get());
    EXPECT_EQ(top.getParent(), nullptr);
    // This lets go of the old object after the new one has become the instance, so its end must
    // leave the instance pointer alone.
    game.topMessage = next;
    EXPECT_EQ(KXTopMessage::getInstance(), next.get()) << "the end of the old one isn't that of the new one";
}

}  // namespace
