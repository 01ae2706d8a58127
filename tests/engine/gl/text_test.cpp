/*
 * Draws text with Image::fromText and checks the outcome: that measureText agrees with the size of
 * the drawn picture, where lines break inside a box, that Chinese glyphs turn up whatever font key
 * is given, and that a fully styled text resembles a stored picture. Measuring and drawing are
 * compared with each other, so a change to the layout of one has to reach the other.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/gl/image.h"
#include "tests/support/picture.h"

namespace {

using engine::HAlign;
using engine::Image;
using engine::Ref;
using engine::TextStyle;
using engine::VAlign;

// Comes back null when there is nothing to draw, as for empty text without a box, so a test
// asserts on it before reading pixels.
Ref<Image> draw(const std::string& text, const TextStyle& style) {
    return Ref<Image>::adopt(Image::fromText(text, style));
}

TextStyle styleOf(float size, engine::Size box = {}, int outline = 0) {
    TextStyle style;
    style.font = "Helvetica-Bold";
    style.size = size;
    style.box = box;
    style.outline = outline;
    return style;
}

TEST(Text, IsMeasuredAsLargeAsItsPicture) {
    // The last text but one ends in the first two bytes of a three-byte UTF-8 character, so
    // decoding must stop at the end of the text.
    const struct {
        const char* text;
        TextStyle style;
    } kCases[] = {
        {"jolly", styleOf(20)},
        {"龙骨剑 +12", styleOf(18, {}, 8)},
        {"The quick brown fox jumps over the 懒狗", styleOf(16, {120, 0})},
        {"one\ntwo\n", styleOf(24, {0, 200})},
        {" ", styleOf(20)},
        {"cut \xE4\xB8", styleOf(20)},
        {"", styleOf(20, {40, 30})},
    };
    for (const auto& c : kCases) {
        const engine::Size size = measureText(c.text, c.style);
        const Ref<Image> image = draw(c.text, c.style);
        ASSERT_TRUE(image) << c.text;
        EXPECT_EQ(size, (engine::Size{float(image->width()), float(image->height())})) << c.text;
    }
    // A box alone makes a picture, as the last case shows; without one, empty text has neither
    // picture nor size.
    EXPECT_EQ(draw("", styleOf(20)), nullptr);
    EXPECT_EQ(measureText("", styleOf(20)), engine::Size{});
}

TEST(Text, BreaksBetweenWordsOrChineseCharacters) {
    const float oneLine = measureText("x", styleOf(20)).height;
    // At 20 a character, 60 holds three of the six and gives 2 lines, while 59 holds two and gives
    // 3. A newline breaks even where there is room, a word wider than the box is split, and
    // trailing spaces open no new line.
    const struct {
        const char* text;
        float width;  // a Chinese character is 20 wide
        int lines;
    } kCases[] = {
        {"一二三四五六", 60, 2},   {"一二三四五六", 59, 3},         {"一二三\n四五六", 200, 2}, {"aaa bbb", 200, 1},
        {"aaaa bbbb cccc", 60, 3}, {"iiiiiiiiiiiiiiiiiiii", 50, 2}, {"一      ", 20, 1},
    };
    for (const auto& c : kCases)
        EXPECT_EQ(measureText(c.text, styleOf(20, {c.width, 0})).height, oneLine * c.lines) << c.text << c.width;
}

TEST(Text, EveryFontKeyDrawsChinese) {
    for (const char* key : {"Helvetica-Bold", "Arial", "song", "no such font", ""}) {
        TextStyle style = styleOf(20);
        style.font = key;
        const Ref<Image> one = draw("龙", style);
        const Ref<Image> other = draw("剑", style);
        ASSERT_TRUE(one && other) << key;
        // A face without them would show the same box twice.
        EXPECT_FALSE(std::equal(one->pixels(), one->pixels() + 400, other->pixels(), other->pixels() + 400)) << key;
    }
}

TEST(Text, LooksAsItsStyleSays) {
    TextStyle style = styleOf(24, {300, 100}, 8);
    style.color = 0xF1D955;  // no alpha: opaque
    style.outlineColor = 0xFF203060;
    style.underline = 0xFFFF0000;
    style.hAlign = HAlign::Right;
    style.vAlign = VAlign::Bottom;
    const Ref<Image> image = draw("攻击力 Attack\n+120", style);
    EXPECT_TRUE(looksLike(*image, "engine/gl/text.png", 40));  // font libraries shade edges a little differently
}

}  // namespace
