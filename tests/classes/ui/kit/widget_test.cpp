/*
 * Checks the small pieces that panels are built from: texts, countdowns, lists and their rows,
 * pages, count choosers, red points and guides. Each test attaches a piece to widgets of the
 * sample layout, works it by calls, touches, replies or the stopped clock, and reads back what the
 * widgets show or what callbacks wrote to story. Lists, pages and choosers are also driven past
 * their ends, where they must keep a usable state.
 */
#include "Classes/ui/helper/num_input_ui.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/pager.h"
#include "Classes/ui/kit/soft_guide.h"
#include "Classes/ui/kit/tap_mark.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/world/red_points.h"
#include "tests/classes/ui/kit/kit_test.h"

namespace {

using WidgetTest = KitTest;

TEST_F(WidgetTest, ANameIsNeverMarkup) {
    const std::string name = "<f link='web'>A & B</f>";
    // Tags in the format string count as markup. The name and the coloured text go into their
    // numbered slots as plain characters, so no link arises and no bracket is swallowed.
    const Text line = markup("<f color=ffffff00>{0%s}</f> got {1%s} x{2%d}", name, coloured("<Ore>", kLeafGreen), 3);
    EXPECT_TRUE(ui["story"].setRichText(line)->getLinkRanges().empty());
    EXPECT_EQ(shownTexts(ui["story"].node()), std::vector<std::string>{name + " got <Ore> x3"});
    EXPECT_EQ(ui["title"].setText(markup("{0%s}!", name)).text(), name + "!");
    warn(Text(name));
    EXPECT_EQ(warnings(), std::vector<std::string>{name});
}

TEST_F(WidgetTest, RichTextBreaksBetweenWordsAndInsideThoseThatAreTooLong) {
    const std::string text = "Smiths ask for it, and they pay very well for everything " + std::string(60, 'm');
    const TextLayer& layer = *ui["story"].setRichText(Text(text))->getLayer();
    ASSERT_GE(layer.getLineCount(), 4);
    // getEnd is the index just past the line, so a space there means that no word was cut. The
    // sixty m have no space to break at, yet the third line may not be wider than the widget.
    for (const int line : {0, 1}) EXPECT_EQ(text[static_cast<std::size_t>(layer.getLine(line)->getEnd())], ' ');
    EXPECT_LE(layer.getLine(2)->getW(), ui["story"].size().width);
}

TEST_F(WidgetTest, ACountdownGoesByTheClockAndEndsOnce) {
    const Widget label = ui["left"].countDown(CoolDown(3601), [this] { story += "over"; });
    EXPECT_EQ(label.text(), "01:00:01");
    // About 62.5 of the 3601 seconds are left, counted up to 63, hence 01:03; the hour is left out
    // once it is zero.
    engine::clock::advance(3538.5);  // in the background, without a frame
    frames(1);
    EXPECT_EQ(label.text(), "01:03");
    engine::clock::advance(100);
    // Three frames run past the end, and the callback must still have run once.
    frames(3);
    EXPECT_EQ(label.text(), "00:00");
    EXPECT_EQ(story, "over");
}

TEST_F(WidgetTest, RowsAreReplacedAndKnowTheirEntries) {
    const auto show = [this](const std::vector<int>& ids) {
        fillRows(ui["goods"], ui["line"], ids, [this](Widget row, int id) {
            setRowId(row, static_cast<u64>(id));
            row.onTap([this, id] { story += "row" + std::to_string(id) + " "; });
            // The button keeps its tap to itself: pressing buy in row 9 writes buy9 without row9.
            // The icon has no tap of its own, so pressing it in row 2 counts for the row.
            row["buy"].onTap([this, id] { story += "buy" + std::to_string(id) + " "; });
        });
        frames(1);
    };
    show({1, 2, 3});
    show({9, 2});
    ASSERT_EQ(rowsOf(ui["goods"]).size(), 2u);
    press(rowsOf(ui["goods"])[0]["buy"]);
    press(rowWithId(ui["goods"], 2)["icon"]);
    EXPECT_EQ(story, "buy9 row2 ");
    EXPECT_FALSE(rowWithId(ui["goods"], 3));
}

/// What was tapped last stays that when its row is built anew; another entry in its place is something else.
TEST_F(WidgetTest, ATappedEntryIsTheSameInItsNewRow) {
    const auto show = [this](const std::vector<u64>& ids) {
        fillRows(ui["goods"], ui["line"], ids, [](Widget row, u64 id) { setRowId(row, id); });
    };
    const auto tappedRow = [this]() -> std::string {
        for (const Widget& row : rowsOf(ui["goods"]))
            if (childOfClass<TapMark>(row["buy"].node())) return row.as<KXNode>()->getNodeName();
        return "none";
    };
    show({1, 2});
    // The Ref keeps the mark alive while rows are thrown away, so a "none" below can't come from
    // the mark having been destroyed.
    const engine::Ref<TapMark> mark(attach<TapMark>(rowWithId(ui["goods"], 2)["buy"].node()));
    show({3, 2});
    EXPECT_EQ(tappedRow(), "row 2");
    show({2, 1});
    EXPECT_EQ(tappedRow(), "row 2");
    show({1, 3});
    EXPECT_EQ(tappedRow(), "none");
    show({2});
    EXPECT_EQ(tappedRow(), "none") << "it has been gone";
}

TEST_F(WidgetTest, RichTextAndPicturesTakeThePlaceOfALabelsOwnText) {
    const Widget label = ui["line"]["hint"];
    ASSERT_FALSE(label.text().empty());
    label.setRichText(Text("Two a day"));
    EXPECT_EQ(label.text(), "");
    label.setText("One a day").setPicture("pelkui/res/picture/tongyong/manxue.png");
    EXPECT_EQ(label.text(), "");
}

TEST_F(WidgetTest, AnEmptiedCanvasLosesItsSamplesAndKeepsItsTap) {
    const Widget row = ui["line"].show().onTap([this] { story += "tapped"; });
    EXPECT_TRUE(row["hint"]);
    EXPECT_FALSE(row.clearAll()["hint"]);
    press(row);
    EXPECT_EQ(story, "tapped");
}

TEST_F(WidgetTest, APagerGivesTheListBackWhenNoPageComes) {
    constexpr u16 kPage = 0x2505;
    Pager pages;
    const engine::Point top = onScreen(ui["goods"], {0.4f, 0.1f}), bottom = onScreen(ui["goods"], {0.4f, 0.9f});
    pages.attach(ui["goods"], panel->requests, kPage, [this](int page) {
        story += std::to_string(page);
        KXSenderHandler::getPacksack();
    });
    const auto bring = [&](int page, std::size_t rows) {
        reply(kPage);
        pages.show(page, 3, ui["line"], std::vector<int>(rows), [](Widget, int) {});
    };
    const auto pull = [&] {
        run(1);
        drag(top, bottom);
    };
    // Page 3 stays through a refusal, an empty page 2 and a lost reply, and each pull asks for 2
    // again: 3, then 2 four times. The list must be usable after each failure, or the next pull
    // would ask for nothing.
    pages.fetch(3);
    bring(3, 4);
    pull();
    refuse(kPage);
    pull();
    bring(2, 0);
    pull();
    frames(44, 0.25f);
    EXPECT_EQ(pages.page(), 3);
    pull();
    bring(2, 5);
    EXPECT_EQ(story, "32222");
    EXPECT_EQ(rowsOf(pages.list()).size(), 5u);

    story.clear();
    pages.fetch(3);
    // When the page that was fetched comes empty, the pager asks for page 2 by itself, without a
    // pull.
    bring(3, 0);  // its last row was sold meanwhile
    bring(2, 5);
    EXPECT_EQ(story, "32");
    EXPECT_EQ(pages.page(), 2);
}

TEST_F(WidgetTest, AnotherChoiceBeginsAtTheTopAndTheSameStaysWhereItWas) {
    Pager pages;
    pages.attach(ui["goods"],
                 [&](int page) { pages.show(page, 1, ui["line"], std::vector<int>(20), [](Widget, int) {}); });
    const auto scrolled = [&] { return pages.list().scrollNode()->getWindowRect().y; };
    pages.fetch(1);
    pages.list().scrollTo(0, 100);
    // refresh keeps the scroll at 100, while fetch starts at the top even for the page already
    // shown.
    pages.refresh();
    EXPECT_EQ(scrolled(), 100);
    pages.fetch(1);
    EXPECT_EQ(scrolled(), 0);
}

TEST_F(WidgetTest, ACountStaysBetweenItsEnds) {
    CountChooser count;
    count.attach(ui);
    count.setRange(1, 50, 49);
    // The first press takes 49 to 50, where it stays. The total, 50 times 4000000000, needs more
    // than 32 bits.
    for (int i = 0; i < 3; ++i) press(ui["you"]);
    EXPECT_EQ(count.total(4'000'000'000), 200'000'000'000);
    drag(onScreen(ui["gd2"]), onScreen(ui["jd2"], {0.51f, 0.5f}));
    EXPECT_EQ(ui["jszjsr"].text(), "25");
    // Neither a tap on the bar nor one on the knob without a drag may move the count.
    press(ui["jd2"]);  // a stray tap on the bar
    press(ui["gd2"]);
    EXPECT_EQ(ui["jszjsr"].text(), "25");
    drag(onScreen(ui["gd2"]), onScreen(ui["jd2"], {0, 0.5f}));
    EXPECT_EQ(count.count(), 1);

    // The upper end lies below the lower one, so there is nothing to choose: the count is 0, and
    // neither the knob nor the button moves it.
    count.setRange(1, 0, 1);
    drag(onScreen(ui["gd2"]), onScreen(ui["jd2"]));
    press(ui["you"]);
    EXPECT_EQ(count.count(), 0);
}

TEST_F(WidgetTest, ATypedCountStaysBetweenTheEnds) {
    CountChooser count;
    count.attach(ui, {.keypad = "sell"});
    count.setRange(2, 50, 10);
    // 99 is brought down to the upper end, 50, and 0 up to the lower one, 2.
    for (const auto& [keys, expected] : {std::pair("37", 37), {"99", 50}, {"0", 2}}) {
        press(ui["sell"]);
        auto* const keypad = dynamic_cast<NumInputUI*>(game.panels.getController());
        ASSERT_TRUE(keypad);
        for (const char key : std::string_view(keys)) keypad->onTouchInUE(std::string(1, key), nullptr);
        keypad->onTouchInUE("enter", nullptr);
        // Gives the keypad time to close, as the next round's press must reach the sell button.
        frames(12);
        EXPECT_EQ(count.count(), expected);
    }
}

TEST_F(WidgetTest, ARedPointFollowsItsFunctionAndEndsWithItsWidget) {
    constexpr int kFunction = 41;
    // The Ref keeps the button, so its children can still be counted after it has left its parent.
    const engine::Ref<engine::Node> button = ui["sell"].showRedPoint(kFunction).node();
    // Counts visible children, so a point that is present but hidden doesn't count.
    const auto shownChildren = [&] {
        return std::ranges::count(button->getChildren(), true, &engine::Node::isVisible);
    };
    const auto without = shownChildren();
    RedPoints::updateFuncRedWithDetail(kFunction, 1);
    EXPECT_EQ(shownChildren(), without + 1);
    button->removeFromParent();
    RedPoints::updateFuncRedWithDetail(kFunction, 0);
    // Off its parent the button no longer follows the function: the point stays as it was,
    // although the function was set to 0.
    EXPECT_EQ(shownChildren(), without + 1);
}

TEST_F(WidgetTest, AGuidePointsUntilItWasUsedOftenEnough) {
    constexpr SoftGuide kGuide{"sale", 2};
    for (const bool due : {true, true, false}) {
        kGuide.pointAt(ui["sell"]);
        EXPECT_EQ(ui["sell"].node()->getChildByTag(998) != nullptr, due);
        // The guide is constexpr, so its uses are counted outside it. The second use reaches the
        // limit of 2, and the third round finds no pointer, neither a new one nor one left from
        // before.
        kGuide.used(ui["sell"]);
    }
}

}  // namespace
