/*
 * Checks that UTF-8 text is decoded, counted and cut by whole characters, even where its bytes are
 * damaged.
 */
#include "engine/base/utf8.h"

#include <gtest/gtest.h>

namespace {

namespace utf8 = engine::utf8;

TEST(Utf8, ADamagedCharacterTakesNoOtherAlong) {
    const struct {
        const char* text;
        std::u32string characters;
    } kCases[] = {
        {"aé好😀", U"aé好😀"}, {"\xE5\xA5z", U"\uFFFDz"}, {"\xA5z", U"\uFFFDz"}, {"z\xF0", U"z\uFFFD"}, {"", U""}};
    for (const auto& c : kCases) EXPECT_EQ(utf8::decoded(c.text), c.characters) << c.text;
}

TEST(Utf8, CutsBetweenCharacters) {
    EXPECT_EQ(utf8::count("a好b"), 3u);
    EXPECT_EQ(utf8::firstCharacters("a好b", 2), "a好");
    // The second character takes bytes 1 to 3, so a limit of 3 bytes would split it and it is left
    // out; 4 bytes just hold it.
    EXPECT_EQ(utf8::firstBytes("a好b", 3), "a");
    EXPECT_EQ(utf8::firstBytes("a好b", 4), "a好");
    EXPECT_EQ(utf8::startOfLastCharacter("a好"), 1u);
    // With continuation bytes alone there is no start to find, and the search ends at 0.
    EXPECT_EQ(utf8::startOfLastCharacter("\xA5\xA5"), 0u);
}

}  // namespace
