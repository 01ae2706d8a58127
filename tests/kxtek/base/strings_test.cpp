/*
 * Checks the text helpers: parsing and printing numbers, splitting, trimming, replacing and
 * looking up keys, and at the end the random numbers. Many cases pin results that a caller would
 * not expect, such as a minus inside a number, so a change to the helpers can break callers that
 * rely on them. Tables hold input and expected result side by side.
 */
#include "kxtek/base/strings.h"

#include <gtest/gtest.h>

#include "kxtek/base/random.h"

using Pieces = std::vector<std::string>;

TEST(Strings, ParseIntegers) {
    constexpr s32 kNone = 77;  // out-parameters keep it on failure
    // Each minus flips the sign of the digits after it: "1-2" is 1 * 10 - 2 = 8, and in "--3" the
    // two cancel out. Values wrap at 32 bits, so 4294967297, which is 2^32 + 1, gives 1.
    const struct {
        const char* text;
        bool valid;
        s32 value;
    } kCases[] = {
        {"12", true, 12},     {"-12", true, -12},   {"", true, 0},           {"-", true, 0},
        {"1-2", true, 8},     {"+5", false, kNone}, {" 5", false, kNone},    {"5 ", false, kNone},
        {"1x", false, kNone}, {"007", true, 7},     {"4294967297", true, 1}, {"2147483648", true, INT32_MIN},
        {"--3", true, 3},
    };
    for (const auto& c : kCases) {
        s32 value = kNone;
        EXPECT_EQ(stringToInt(c.text, value), c.valid) << '"' << c.text << '"';
        EXPECT_EQ(value, c.value) << '"' << c.text << '"';
        // The forms without an out-parameter report failure as -1 or 0, which a caller cannot tell
        // from a parsed -1 or 0.
        EXPECT_EQ(stringToInt(c.text), c.valid ? c.value : -1) << '"' << c.text << '"';
        EXPECT_EQ(stringToLong(c.text), c.valid ? c.value : 0) << '"' << c.text << '"';
    }
    // This variant takes no sign: -1 is its answer to bad input, not a part of the number.
    EXPECT_EQ(stringToInt2("-7"), -1);
    EXPECT_EQ(stringToInt2(""), 0);
    u32 small = 5;
    EXPECT_FALSE(stringToU32("-1", small));
    EXPECT_TRUE(stringToU32("4294967295", small));
    EXPECT_EQ(small, 4294967295u);
    u64 large = 0;
    EXPECT_TRUE(stringToU64("18446744073709551615", large));
    EXPECT_EQ(large, UINT64_MAX);
}

TEST(Strings, ParseHexadecimals) {
    EXPECT_EQ(stringHexToU32("ffE0d8c7"), 0xFFE0D8C7u);
    // Nine digits do not fit 32 bits, and the leading 1 is lost; the 64-bit form below keeps it.
    EXPECT_EQ(stringHexToU32("1ffE0d8c7"), 0xFFE0D8C7u);
    EXPECT_EQ(stringHexToU64("1ffE0d8c7"), 0x1FFE0D8C7u);
    EXPECT_EQ(stringHexToU32("0x10"), 0u);
    EXPECT_EQ(stringHexToU32(""), 0u);
}

TEST(Strings, ParseFractions) {
    const struct {
        const char* text;
        bool valid;
        double value;
    } kCases[] = {
        {"3", true, 3},       {"-0.25", true, -0.25}, {"-.5", true, -0.5}, {".5", true, 0.5},
        {"1.2.3", true, 1.2}, {"-3.5", true, -3.5},   {"1.", false, 9},    {".", false, 9},
        {"1.x", false, 9},    {"x.5", false, 9},      {"x", false, 0},  // without a point the failure is written out
        {"", true, 0},
    };
    for (const auto& c : kCases) {
        // Starting at 9 shows which failures leave the output alone.
        double value = 9;
        EXPECT_EQ(stringToDouble(c.text, value), c.valid) << '"' << c.text << '"';
        EXPECT_DOUBLE_EQ(value, c.value) << '"' << c.text << '"';
        EXPECT_FLOAT_EQ(stringToFloat(c.text), c.valid ? static_cast<float>(c.value) : 0.0f) << '"' << c.text << '"';
    }
    // The text is taken as the digits behind a decimal point.
    EXPECT_DOUBLE_EQ(stringToPoint("25"), 0.25);
}

TEST(Strings, OnlyTheFirstLetterMakesTrue) {
    for (const char* text : {"true", "True", "t"}) EXPECT_TRUE(stringToBool(text)) << text;
    for (const char* text : {"1", "yes", "false", ""}) EXPECT_FALSE(stringToBool(text)) << text;
}

TEST(Strings, NumbersToText) {
    EXPECT_EQ(intToString(-12), "-12");
    EXPECT_EQ(uintToString(static_cast<u32>(-1)), "4294967295");
    EXPECT_EQ(intToHexString(255), "ff");
    EXPECT_EQ(floatToString(1.5), "1.500000");
    EXPECT_EQ(floatToString2(1.5), "1.50");
    // 309 digits, the point and six decimals make 316 characters, so a small fixed buffer would
    // not do.
    EXPECT_EQ(floatToString(1e308).size(), 316u);
}

TEST(Strings, Split) {
    // The limit counts cuts, not pieces: with 2, "a,b,c,d" gives three pieces and the last keeps
    // its comma. Empty pieces are kept at the start and in the middle but dropped at the end.
    const struct {
        const char* text;
        int limit;
        Pieces pieces;
    } kCases[] = {
        {"", 9, {}},
        {",a", 9, {"", "a"}},
        {"a,,b", 9, {"a", "", "b"}},
        {"a,b,", 9, {"a", "b"}},
        {"a,b,c", 2, {"a", "b", "c"}},
        {"a,b,c,d", 2, {"a", "b", "c,d"}},
        {"a,b", 0, {"a,b"}},
    };
    for (const auto& c : kCases) EXPECT_EQ(stringSplit(c.text, ",", c.limit), c.pieces) << '"' << c.text << '"';
    EXPECT_EQ(stringSplit("ab", ""), Pieces{"ab"});
    Pieces more{"x"};
    // The result is the number of pieces added, not the size of the vector, which already held
    // one.
    EXPECT_EQ(stringSplit(more, "a--b", "--", 5), 2);
    EXPECT_EQ(more, (Pieces{"x", "a", "b"}));
}

TEST(Strings, SplitAtBlanksPrefersSpaces) {
    // Tabs separate only when the text has no space. The newline in the last case splits for the
    // same reason.
    EXPECT_EQ(stringSplitBlank("a\tb c", 9), (Pieces{"a\tb", "c"}));
    EXPECT_EQ(stringSplitBlank("a  b ", 9), (Pieces{"a", "", "b"}));
    // Here the limit counts pieces, unlike in stringSplit: 1 leaves the trimmed text whole.
    EXPECT_EQ(stringSplitBlank(" a b ", 1), Pieces{"a b"});
    EXPECT_EQ(stringSplitBlank("a b c ", 2), (Pieces{"a", "b c"}));
    EXPECT_EQ(stringSplitBlank("a\nb", 3), (Pieces{"a", "b"}));
}

TEST(Strings, Properties) {
    std::map<std::string, std::string> found;
    // The result counts the six lines, although only two keys remain. The line with two separators
    // and the one without a key are dropped, and a later value replaces an earlier one.
    EXPECT_EQ(stringToProperties(found, "a = 1\r\nb=2=3\nsize=\nsize= \n=x\na= 4", "="), 6);
    EXPECT_EQ(found, (std::map<std::string, std::string>{{"a", "4"}, {"size", ""}}));
}

TEST(Strings, CutAndReplace) {
    EXPECT_EQ(stringReplace("a.xml.xml", ".xml", ".yq"), "a.yq.yq");
    // Two replacements turn the first two letters into four and leave the other two. Inserted text
    // is not searched again.
    EXPECT_EQ(stringReplace("aaaa", "a", "aa", 2), "aaaaaa");
    EXPECT_EQ(stringReplace("abc", "", "x"), "abc");
    EXPECT_EQ(stringTrim(" \t\r\n a b \n"), "a b");
    EXPECT_EQ(stringTrim(" \n"), "");
    // Digits, the minus and the point are collected from the whole text, so the 2 after the
    // letters joins the number.
    EXPECT_EQ(stringTrimNumber("x-1.5px2"), "-1.52");
    EXPECT_EQ(subString("abcdef", 2, 4), "cd");
    EXPECT_EQ(subString("abcdef", 4), "ef");
    EXPECT_EQ(subString("abc", 5, 9), "");
    EXPECT_EQ(toUpperCase("aZ\xC3\xA4z1"), "AZ\xC3\xA4Z1");
    EXPECT_EQ(toLowerCase("AzZ\xC3\x84"), "azz\xC3\x84");
    EXPECT_TRUE(stringStartWith("abc", ""));
    EXPECT_FALSE(stringEndWith("xml", ".xml"));
}

TEST(Strings, KeyValue) {
    std::string out = "old";
    EXPECT_FALSE(stringGetKeyValue("a=1", "b", out));
    EXPECT_EQ(out, "old");
    EXPECT_TRUE(stringGetKeyValue("a=1", "a", out));
    // This form returns everything behind the key, the equals sign included.
    EXPECT_EQ(out, "=1");
    // The result is the index just behind the separator: the key starts at 2 and the colon is at
    // 4. The value itself is trimmed.
    EXPECT_EQ(stringGetKeyValue("x id: 7 ", "id", ":", out), 5);
    EXPECT_EQ(out, "7");
    // The separator must follow the key directly; a blank between them counts as not found.
    EXPECT_EQ(stringGetKeyValue("id :7", "id", ":", out), -1);
}

TEST(Random, StaysInItsRange) {
    for (int i = 0; i < 1000; ++i) {
        const int value = getRandomInt(-2, 3);
        EXPECT_GE(value, -2);
        EXPECT_LT(value, 3);
        const float real = getRandomFloat(1, 2);
        EXPECT_GE(real, 1);
        EXPECT_LE(real, 2);
    }
    EXPECT_EQ(getRandomInt(0, 1), 0);
    EXPECT_EQ(getRandomInt(5, 5), 5);
    EXPECT_EQ(getRandomInt(5, 2), 5);
    // The distance between these limits is 4294967295, which an int cannot hold, so the width of
    // the range needs a wider or unsigned type.
    EXPECT_LE(getRandomInt(INT32_MIN, INT32_MAX), INT32_MAX);
}
