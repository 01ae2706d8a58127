/*
 * Checks a text block that grows line by line, keeps the character ranges of its links and reports
 * taps on them. Texts and markup are added as blocks, and the ranges count through all of them, so
 * they have to shift when old lines are dropped. The first tests compare sizes, ranges and drawn
 * pixels. The later ones touch a link on the stage and look at what its listener heard.
 */
#include "Classes/ui/text/multi_text.h"

#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/text/text_link_listener.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

constexpr int kWhite = 0xFFFFFF;
const Color kBlack(0, 0, 0, 1);

using Ranges = std::vector<std::pair<int, int>>;
// Turns the links into plain pairs, which GoogleTest can compare and print.
Ranges linksOf(const MultiText* text) {
    Ranges ranges;
    for (const sLinkInfo& link : text->getLinkRanges()) ranges.emplace_back(link.first, link.last);
    return ranges;
}

class MultiTextTest : public UITest {
  protected:
    KXTextShow* const text_ = KXTextShow::node(300, 0, kBlack);
};

TEST_F(MultiTextTest, GrowsWithItsText) {
    EXPECT_EQ(text_->getContentSize(), engine::Size({300, 0}));
    text_->setText("one", kWhite);
    const float line = text_->getContentSize().height;
    EXPECT_GT(line, 0);
    text_->addText("two", kWhite);
    // Added text starts on a new line although "one" has no line break at its end.
    EXPECT_EQ(text_->getContentSize(), engine::Size({300, 2 * line}));
    text_->clearText();
    EXPECT_EQ(text_->getContentSize().height, 2 * line) << "until something is added";
    text_->addText(markup("<a>new</a>"));
    EXPECT_EQ(text_->getContentSize(), engine::Size({300, line}));

    KXTextShow* const fixed = KXTextShow::node(engine::Size{300, 200}, 0, kBlack);
    // Created with a size instead of a width, the text never sets its own height: it is 0 here and
    // still 0 with a line in it.
    EXPECT_EQ(fixed->getContentSize(), engine::Size({300, 0}));
    fixed->setText("one", kWhite);
    EXPECT_EQ(fixed->getContentSize(), engine::Size({300, 0})) << "its owner sizes it";
    EXPECT_EQ(KXTextShow::node(0, 0, kBlack)->getContentSize().width, 960) << "the whole screen";
}

TEST_F(MultiTextTest, EndsLines) {
    const struct {
        const char* text;
        // A break is added unless the text already ends with one. A lone break is the exception
        // and gets a second.
        const char* ended;
    } kCases[] = {{"abc", "abc\n"}, {"abc\n", "abc\n"}, {"\n", "\n\n"}, {"", "\n"}};
    for (const auto& c : kCases) EXPECT_EQ(MultiText::checkEnd(c.text), c.ended);
}

TEST_F(MultiTextTest, UnderlinesTheLinksOfEachMarkup) {
    text_->addText("Hi ", kWhite);
    text_->addText(markup("<a><f>a</f><l link='1'>bc</l><f>d</f><l link='2'>e</l></a>"));
    // "Hi " takes 0 to 2 and "a" is 3, so "bc" is 4 to 5, "d" is 6 and "e" is 7. Nothing is
    // counted for the line change between blocks.
    EXPECT_EQ(linksOf(text_), Ranges({{4, 5}, {7, 7}})) << "counted from the first character of the block";
    text_->addText(markup("<a>no link</a>"));
    text_->addText(markup("<a link='3'>fg<f size='30'>h</f></a>"));
    // "no link" takes 8 to 14, so "fgh" is 15 to 17. The larger "h" inside the link doesn't split
    // its range.
    EXPECT_EQ(linksOf(text_), Ranges({{4, 5}, {7, 7}, {15, 17}}));
    text_->clearText();
    EXPECT_EQ(linksOf(text_), Ranges());
}

TEST_F(MultiTextTest, LinksMoveWithTheirLines) {
    text_->addText(markup("<a><l link='1'>ab</l><br/><f>c</f><l link='2'>de</l><br/><f>f</f></a>"));
    const float line = text_->getContentSize().height / 3;
    // A break within the markup does count: "ab" is 0 to 1, the break 2, "c" 3 and "de" 4 to 5.
    EXPECT_EQ(linksOf(text_), Ranges({{0, 1}, {4, 5}}));
    text_->keepLastLines(2);
    // Dropping the first line removes its link and 3 characters, which moves 4 to 5 down to 1 to
    // 2.
    EXPECT_EQ(linksOf(text_), Ranges({{1, 2}}));
    EXPECT_EQ(text_->getContentSize().height, 2 * line);
    text_->keepLastLines(1);
    EXPECT_EQ(linksOf(text_), Ranges());
    text_->keepLastLines(0);
    EXPECT_EQ(text_->getLayer()->getTextLength(), 0);
}

TEST_F(MultiTextTest, DrawsBackgroundTextAndUnderline) {
    stage_->addChild(text_);
    text_->setBG({0, 0, 1, 0.5f});
    text_->addText(markup("<l link='1' color='ffff0000'>mmmm</l>"));
    clear();
    frames(1);
    const float bottom = text_->getContentSize().height;
    const auto drawn = picture();
    // Half of full blue over black, 127.5 rounded up, at the right end where no text reaches.
    EXPECT_EQ(pixelAt(*drawn, 299, 2), engine::Color4({0, 0, 128, 255}));
    // The row just below the text's box: the background has ended there, so what is red can only
    // be the underline.
    EXPECT_EQ(pixelAt(*drawn, 10, static_cast<int>(bottom)), engine::Color4({255, 0, 0, 255}));
    EXPECT_EQ(pixelAt(*drawn, 200, static_cast<int>(bottom)), engine::Color4({0, 0, 0, 255})) << "behind the link";
}

// ---- Taps ----

class Reader final : public TextLinkListener {
  public:
    void textLink(const std::string& link, engine::Point point) override {
        heard.push_back(link);
        where = point;
        // Takes the panel away in the middle of the tap, before textLinkInfo() has been called.
        if (closes) closes->removeFromParent();
    }
    void textLinkInfo(MultiText*, TextLayerClickInfo* info) override { heard.push_back(std::to_string(info->index)); }

    std::vector<std::string> heard;
    engine::Point where;
    engine::Node* closes = nullptr;
};

class LinkTapTest : public MultiTextTest {
  protected:
    LinkTapTest() {
        text_->setPosition(100, 50);
        text_->addText(markup("<a>no <l link='there'>mmmmmm</l></a>"));
        text_->setTouch(&reader_);
        stage_->addChild(text_);
        frames(1);
        // "no " is 0 to 2 and the link begins at 3, so character 5 is its third letter. The
        // rectangle is relative to the text, whose position of (100, 50) is added for the tap.
        const KXRect place = text_->getLayer()->getCharRect(5);
        link_ = {100 + place.x + place.width / 2, 50 + place.y + place.height / 2};
    }

    Reader reader_;
    engine::Point link_;
};

TEST_F(LinkTapTest, ReachTheListener) {
    tap({105, link_.y});
    tap({300, link_.y});
    EXPECT_EQ(reader_.heard, std::vector<std::string>()) << "beside the link";
    tap(link_);
    // The name of the link comes first, then the index of the character that was hit.
    EXPECT_EQ(reader_.heard, (std::vector<std::string>{"there", "5"}));
    // Touches count y from the top and the listener gets it from the bottom of the 640 high stage.
    EXPECT_EQ(reader_.where, engine::Point({link_.x, 640 - link_.y}));
}

TEST_F(LinkTapTest, MayMoveALittle) {
    // A finger may slip by 10 and still tap, but not by 11, to the left or to the right.
    const struct {
        engine::Point way;
        bool isTap;
    } kCases[] = {{{10, 0}, true}, {{11, 0}, false}, {{0, 5}, true}, {{-11, 0}, false}};
    for (const auto& c : kCases) {
        reader_.heard.clear();
        down(link_);
        up(link_ + c.way);
        EXPECT_EQ(!reader_.heard.empty(), c.isTap) << c.way.x << ", " << c.way.y;
    }
}

TEST_F(LinkTapTest, MayCloseThePanel) {
    reader_.closes = text_;
    tap(link_);
    // Both calls arrive although the first one removed the text. Only the reader is looked at
    // afterwards, as the text may have died with its parent's reference.
    EXPECT_EQ(reader_.heard.size(), 2u);
}

}  // namespace
