/*
 * Checks the reader for comma-separated text, in which a string is preceded by its length and a
 * list by its count. TextDeserialize's functions take the next field from a TextReader and move
 * its position on, so calls must follow the order of the fields. Bad or missing fields give
 * default values instead of errors.
 */
#include "kxtek/files/text_reader.h"

#include <gtest/gtest.h>

using Read = TextDeserialize;

TEST(TextReader, ReadsStringsWithCommas) {
    // The leading 5 takes "a,b,c" whole, commas included; the last string claims 3 letters and
    // gets the 2 that are left.
    TextReader reader("5,a,b,c,2,T,f,3,ab");
    EXPECT_EQ(Read::getString(reader), "a,b,c");
    EXPECT_EQ(Read::getBooleans(reader), (std::vector<bool>{true, false}));
    EXPECT_EQ(Read::getString(reader), "ab") << "the text ends before the string does";
    EXPECT_EQ(Read::getInt(reader), 0);

    TextReader empty("0,,7,");
    EXPECT_EQ(Read::getString(empty), "");
    EXPECT_EQ(Read::getInt(empty), 7);
}

TEST(TextReader, ReadsNumbersByTheCommonRules) {
    TextReader reader("300,70000,x,,-2.5,1.5,true,1,");
    // Numbers that are too large keep their low bits: 300 - 256 = 44, and 70000 - 65536 = 4464.
    EXPECT_EQ(Read::getByte(reader), 44);
    EXPECT_EQ(Read::getShort(reader), 4464);
    // A field that is no number gives -1, an empty one 0.
    EXPECT_EQ(Read::getInt(reader), -1);
    EXPECT_EQ(Read::getLong(reader), 0);
    EXPECT_FLOAT_EQ(Read::getFloat(reader), -2.5f);
    EXPECT_DOUBLE_EQ(Read::getDouble(reader), 1.5);
    EXPECT_TRUE(Read::getBoolean(reader));
    EXPECT_FALSE(Read::getBoolean(reader));
}

TEST(TextReader, ListsEndWithTheText) {
    TextReader reader("2,1,a,1,b,0,2147483647,1,c,");
    EXPECT_EQ(Read::getStrings(reader), (std::vector<std::string>{"a", "b"}));
    EXPECT_TRUE(Read::getStrings(reader).empty());
    // The count claims 2147483647 strings, but reading stops at the end of the text after "c".
    EXPECT_EQ(Read::getStrings(reader), std::vector<std::string>{"c"});
}

TEST(TextReader, GivesWhatIsLeft) {
    TextReader reader("abcde");
    std::string out = "old";
    EXPECT_TRUE(reader.readLen(3, out));
    EXPECT_EQ(out, "abc");
    EXPECT_TRUE(reader.readLen(3, out));
    EXPECT_EQ(out, "de");
    // With nothing left the call fails and does not touch the output.
    EXPECT_FALSE(reader.readLen(3, out));
    EXPECT_EQ(out, "de");
    // From position 5 back to 1, which leaves 4 letters.
    reader.skip(-4);
    EXPECT_EQ(reader.remain(), 4);
    reader.setPosition(99);
    EXPECT_EQ(reader.position(), 5);
}
