/*
 * Checks the conversion between UTF-8 and strings of 32-bit characters in both directions,
 * including broken sequences, partial ranges and the byte order mark. Most broken input leaves a
 * question mark, and the text after it is still converted.
 */
#include "kxtek/base/string_convert.h"

#include <gtest/gtest.h>

TEST(StringConvert, DecodesAndMarksWhatIsBroken) {
    const struct {
        const char* utf8;
        const char32_t* text;
    } kCases[] = {
        {"a\xE4\xB8\xAD!", U"a\x4E2D!"},
        {"\xE4\xB8"
         "A",
         U"?A"},
        {"\xBF", U"?"},
        {"\xE4\xB8", U"?"},
        {"\xF4\x8F\xBF\xBF", U"\x10FFFF"},
        {"\xFE"
         "a",
         U"?a"},
        {"\xE4\xC3\xA4", U"\xE4"},  // a new sequence drops the old one silently
    };
    for (const auto& c : kCases) EXPECT_EQ(StringConvert::utf8ToKXString(c.utf8), c.text) << c.utf8;
}

TEST(StringConvert, Encodes) {
    // Codes above 0x10FFFF still get the long forms of five and six bytes. 0xFFFFFFFF needs more
    // than the 31 bits that six bytes carry, so it becomes a question mark.
    const struct {
        char32_t code;
        const char* utf8;
    } kCases[] = {
        {0x41, "A"},
        {0x7FF, "\xDF\xBF"},
        {0x4E2D, "\xE4\xB8\xAD"},
        {0x10FFFF, "\xF4\x8F\xBF\xBF"},
        {static_cast<char32_t>(0x200000), "\xF8\x88\x80\x80\x80"},
        {static_cast<char32_t>(0x7FFFFFFF), "\xFD\xBF\xBF\xBF\xBF\xBF"},
        {static_cast<char32_t>(0xFFFFFFFF), "?"},
    };
    for (const auto& c : kCases) EXPECT_EQ(StringConvert::kXToUTF8String(KXString(1, c.code)), c.utf8);
}

TEST(StringConvert, PartsAndMarks) {
    KXString text = U"x";
    StringConvert::utf8ToKXString("abcdef", 2, 3, text);
    EXPECT_EQ(text, U"xcde");
    std::string utf8 = "x";
    // The third argument is a count, and 9 runs past the end: only the two characters from index 4
    // are appended.
    StringConvert::kXToUTF8String(U"abcdef", 4, 9, utf8);
    EXPECT_EQ(utf8, "xef");

    EXPECT_EQ(StringConvert::kxStringToUTF8(U""), "\xEF\xBB\xBF");
    EXPECT_EQ(StringConvert::utf8StringToKXString("\xEF\xBB\xBF"), U"");
    EXPECT_EQ(StringConvert::utf8StringToKXString("\xEF\xBB\xBFhi"), U"hi");
}
