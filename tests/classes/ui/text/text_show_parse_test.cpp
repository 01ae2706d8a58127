/*
 * Feeds descriptions with tags in angle brackets to TextShowParse and checks the attributed text
 * that comes out. runsOf turns that text into short strings, so a table can state the text, colour
 * and link of a run in one place. Amounts such as money go another way: they are left out of the
 * text and collected until createOtherData makes a component of them.
 */
#include "Classes/ui/text/text_show_parse.h"

#include "engine/nodes/label.h"
#include "kxtek/base/string_format.h"
#include "tests/kxtek/files/file_places.h"

namespace {

/// The runs that a description becomes: the text, its colour and its link, if they aren't the usual ones.
std::vector<std::string> runsOf(const std::string& description) {
    TextShowParse* const text = TextShowParse::node(900, 0, {0, 0, 0, 1});
    text->parseTxt(description, 0xABCDEF);
    const AttributedString& shown = text->getLayer()->getText();
    std::vector<std::string> runs;
    int start = 0;
    for (const AttributedString::Run& run : shown.runs()) {
        // A run stores just its end, so it begins where the one before it ended. The positions
        // count wide characters, which is why the cut is made before the conversion to UTF-8.
        std::string one = StringConvert::kXToUTF8String(shown.toWString().substr(start, run.end - start));
        const u32 color = run.attribute.color.toARGB();
        // The usual colour is compared with full alpha but a different one is printed without it,
        // so black appears as #000000.
        if (color != 0xFFABCDEF) one += kxStringFormat(" #{0%06X}", color & 0xFFFFFF);
        if (!run.attribute.link.empty()) one += " " + run.attribute.link;
        runs.push_back(one);
        start = run.end;
    }
    return runs;
}

TEST(TextShowParse, ReadsDescriptions) {
    using Runs = std::vector<std::string>;
    // The closing line break belongs to the last run, even inside a tag. A nested tag doesn't
    // inherit: in "a<color=0xff0000|b<id=7|c>d>e" the c has the usual colour, and d is red again.
    // A space after a hexadecimal colour makes it 0, hence the black Sword. A UTF-8 character that
    // is cut off is dropped.
    const struct {
        const char* text;
        Runs runs;
    } kCases[] = {
        {"<color=0xff0000|Sword>", {"Sword\n #FF0000"}},
        {"<COLOR=0XFF0000|Sword>", {"Sword\n #FF0000"}},
        {"<color=0xff0000 |Sword>", {"Sword\n #000000"}},
        {"<color=255|Sword>", {"Sword\n #0000FF"}},
        {"<id=5|Sword>", {"Sword\n id=5|"}},
        {"<id=2|1001|Sword>", {"Sword\n #00DE00 id=1001|"}},
        {"<id=2|7|Sword>", {"Sword\n #FFCC66 id=7|"}},
        {"<id=5|color=0xff0000|Sword>", {"Sword\n #FF0000 id=5|"}},
        {"a<color=0xff0000|b<id=7|c>d>e", {"a", "b #FF0000", "c id=7|", "d #FF0000", "e\n"}},
        {"plain <text>", {"plain text\n"}},
        {"a<br>b", {"a\nb\n"}},
        {"a<br/>b", {"abr/b\n"}},
        {"1 < 2", {"1 < 2\n"}},
        {"a > b <color=1|c>", {"a > b ", "c\n #000001"}},
        {"é<color=1|灯>🏮<br>", {"é", "灯 #000001", "🏮\n\n"}},
        {"<color=1|灯\xE7>灯\xE7", {"灯 #000001", "灯\n"}},
        {"", {}},
    };
    for (const auto& c : kCases) EXPECT_EQ(runsOf(c.text), c.runs) << c.text;
}

TEST(TextShowParse, SurvivesDeepNesting) {
    constexpr int kDepth = 30'000;  // as much as a packet can bring
    // Closed or not, 30,000 nested brackets have to come out as a single run, without using up the
    // stack.
    EXPECT_EQ(runsOf(std::string(kDepth, '<') + "x" + std::string(kDepth, '>')).size(), 1u);
    EXPECT_EQ(runsOf(std::string(kDepth, '<')).size(), 1u);
}

TEST(TextShowParse, ReadsNumbers) {
    // Decimal reading skips leading blanks and stops at the first foreign character, so " -3x" is
    // -3. Hexadecimal reading starts at "0x" wherever it stands, but a trailing blank spoils it to
    // 0. A letter counts on from A as 10, so G is 16. Values that are too large end at 0x7FFFFFFF.
    const struct {
        const char* text;
        int number;
    } kCases[] = {
        {"12", 12},
        {" -3x", -3},
        {"", 0},
        {"x", 0},
        {"0x1F", 31},
        {"0X1f", 31},
        {"a0x10", 16},
        {"0x", 0},
        {"0x1 ", 0},
        {"0xG", 16},
        {"0x7FFFFFFF", 0x7FFFFFFF},
        {"0xFFFF0000", 0x7FFFFFFF},
        {"99999999999", 0x7FFFFFFF},
    };
    for (const auto& c : kCases) EXPECT_EQ(TextShowParse::stringGetInt(c.text), c.number) << c.text;
}

TEST(TextShowParse, TurnsAmountsIntoIcons) {
    const FilePlaces places;
    TextShowParse* const text = TextShowParse::node(300, 0, {0, 0, 0, 1});
    // The exp tag has an empty text and yields no amount; the items tag yields none either, though
    // it has one. That leaves 500 and 9.
    text->parseTxt("<money=500|x><exp=7|><coupons=9|x><items=3|4|x>", 0);
    EXPECT_EQ(text->getLayer()->getTextLength(), 0);
    const UIComponent* const amounts = text->createOtherData(nullptr);
    std::vector<std::string> numbers;
    float bottom = 0;
    for (const auto& amount : amounts->getChildren()) {
        numbers.push_back(dynamic_cast<engine::Label*>(amount->getChildren().back().get())->getString());
        // An amount may begin no higher than the end of the one before, so they are stacked
        // without overlapping.
        EXPECT_GE(amount->getPosition().y, bottom);
        bottom = amount->getPosition().y + amount->getContentSize().height;
    }
    EXPECT_EQ(numbers, (std::vector<std::string>{"500", "9"})) << "an amount needs a text, though it isn't shown";
    EXPECT_EQ(amounts->getContentSize(), engine::Size({300, bottom + 5}));
    // The first call used the collected amounts up, so a second one has nothing to build from.
    EXPECT_EQ(text->createOtherData(nullptr), nullptr);
}

}  // namespace
