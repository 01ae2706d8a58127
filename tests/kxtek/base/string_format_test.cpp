/*
 * Checks a formatter whose placeholders hold an argument index and a printf conversion, as in
 * {0%d}. The tests go from plain substitution through braces that are no placeholders to
 * conversions that do not suit their value. A bad format still has to give text.
 */
#include "kxtek/base/string_format.h"

#include <gtest/gtest.h>

#include "kxtek/base/strings.h"

TEST(StringFormat, FillsPlaceholders) {
    EXPECT_EQ(kxStringFormat("save://{0%d}/FirstAction.ini", 12), "save://12/FirstAction.ini");
    // The order in the format is free as long as no lower index is left out of it altogether.
    EXPECT_EQ(kxStringFormat("{1%d}/{0%d}", 3, 7), "7/3");
    EXPECT_EQ(kxStringFormat("<font color={0%s}>{2%s}-{1%s}</font>", "red", std::string("a"), "b"),
              "<font color=red>b-a</font>");
    // Hexadecimal would give 50/32, so the second placeholder reuses the text made for the first.
    EXPECT_EQ(kxStringFormat("{0%d}/{0%x}", 50, 9), "50/50") << "the first conversion of a number holds for all";
    EXPECT_EQ(kxStringFormat("kuai_{%d}", 3), "kuai_3") << "no index is index 0";
    EXPECT_EQ(kxStringFormat("{0%s}-{1%s}", "a|{1%s}", "c"), "a|{1%s}-c") << "values are not read as formats";
}

TEST(StringFormat, LeavesOtherBracesAlone) {
    EXPECT_EQ(kxStringFormat("{x%d} {0%} {} 100% {0%d}", 3), "{x%d} {0%} {} 100% 3");
    EXPECT_EQ(kxStringFormat("100%d"), "100%d");
    EXPECT_EQ(kxStringFormat("a}b {0%d}", 1), "a}b 1");
    EXPECT_EQ(kxStringFormat("{0%d} {0%d", 1), "1 {0%d");
    EXPECT_EQ(kxStringFormat("{a{0%d}b}", 1), "{a{0%d}b}") << "a brace ends at the first closing one";
}

// An index counts only if all lower ones occur in the format too. In the first case index 0 is
// never used, so index 1 shows nothing; in the second, index 1 is absent and cuts off index 2.
TEST(StringFormat, ShowsNothingBehindAGap) {
    EXPECT_EQ(kxStringFormat("[{1%d}]", 1, 2), "[]");
    EXPECT_EQ(kxStringFormat("{0%d}[{2%d}]", 1, 2, 3), "1[]");
    EXPECT_EQ(kxStringFormat("{0%d}[{1%d}{-1%d}]", 1), "1[]");
}

TEST(StringFormat, ConvertsAsPrintfDoes) {
    // The width comes from the value: -1 as an int prints as 32 bits, as s64 it prints as 64, and
    // an s16 is widened to 32 bits first. An unsigned 3000000000 stays positive even under %d.
    const struct {
        const char* format;
        FormatArgument value;
        const char* text;
    } kCases[] = {
        {"{0%02d}", 7, "07"},
        {"{0%-4d}", 7, "7   "},
        {"{0%+i}", 7, "+7"},
        {"{0%u}", -1, "4294967295"},
        {"{0%u}", s64{-1}, "18446744073709551615"},
        {"{0%d}", s64{-5000000000}, "-5000000000"},
        {"{0%lld}", u8{200}, "200"},
        {"{0%d}", 3000000000u, "3000000000"},
        {"{0%06X}", 0xABCD, "00ABCD"},
        {"{0%x}", s16{-1}, "ffffffff"},
        {"{0%o}", 8, "10"},
        {"{0%c}", 'x', "x"},
        {"{0%.2f}", 2.345, "2.35"},
        {"{0%.0f}", 2.0f, "2"},
        {"{0%0.2f}", 1.5, "1.50"},
        {"{0%g}", 0.5, "0.5"},
        {"{0%5s}", "ab", "   ab"},
        {"{0%-5s}", "ab", "ab   "},
        {"{0%.1s}", "ab", "a"},
    };
    for (const auto& c : kCases) EXPECT_EQ(kxStringFormat(c.format, c.value), c.text) << c.format;
}

// Formats come from text tables that are downloaded: a wrong one must not end the game.
TEST(StringFormat, ShowsValuesPlainlyUnderAWrongConversion) {
    // A single unsuitable conversion falls back to the plain value, but two conversions in one
    // pair of braces are no placeholder, and the text stays as it is.
    const struct {
        const char* format;
        FormatArgument value;
        const char* text;
    } kCases[] = {
        {"{0%s}", 12, "12"},
        {"{0%d}", "text", "text"},
        {"{0%n}", 5, "5"},
        {"{0%*d}", 5, "5"},
        {"{0%f}", 3, "3"},
        {"{0%d}", 1.5, "1.500000"},
        {"{0%s%s}", 1, "{0%s%s}"},
        {"{0%99999d}", 1, "1"},
        {"{0%.99999f}", 1.0, "1.000000"},
        {"{%%}", 4, "4"},
        {"{0%s}", static_cast<const char*>(nullptr), ""},
    };
    for (const auto& c : kCases) EXPECT_EQ(kxStringFormat(c.format, c.value), c.text) << c.format;
    // 1e308 has 309 digits before the point, then come the point and the 999 decimals.
    EXPECT_EQ(kxStringFormat("{0%.999f}", 1e308).size(), 309u + 1 + 999);
}

TEST(StringFormat, HasNoLimit) {
    const std::string longText(5000, 'x');
    EXPECT_EQ(kxStringFormat("{0%s}{1%s}", longText, longText).size(), 10000u);
}
