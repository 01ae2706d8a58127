/*
 * Reads big-endian values from memory one after the other, then goes past the end, steps back and
 * changes the buffer.
 */
#include "kxtek/files/data_input_stream.h"

#include <gtest/gtest.h>

TEST(DataInputStream, ReadsTheHighByteFirst) {
    const char bytes[] =
        "\x01\xFF\x12\x34\xFF\xFE\x00\x00\x01\x00\x80\0\0\0\0\0\0\x01\0\x03"
        "a\0b";
    DataInputStream in(bytes, sizeof bytes - 1, false);
    EXPECT_TRUE(in.readBoolean());
    EXPECT_EQ(in.readByte(), -1);
    EXPECT_EQ(in.readUnsignedShort(), 0x1234);
    EXPECT_EQ(in.readShort(), -2);
    EXPECT_EQ(in.readInt(), 256);
    EXPECT_EQ(in.readLong(), INT64_MIN + 1);
    // The text has three bytes and ends at its zero byte, yet all three are consumed.
    EXPECT_EQ(in.readUTF(), "a");
    EXPECT_EQ(in.postion(), in.length());
    EXPECT_EQ(in.readInt(), 0);
    EXPECT_EQ(in.readUTF(), "");
    char to[4] = "xyz";
    EXPECT_EQ(in.read(nullptr, 0, 1), -1);
    // Steps back onto the last byte. Of the two bytes then asked for, the missing one is filled
    // with zero.
    in.skip(-1);
    EXPECT_EQ(in.read(to, 1, 2), 2);
    EXPECT_EQ(std::string(to, 3), std::string("xb\0", 3));
    in.set(new char[2]{1, 2}, 2, true);
    EXPECT_EQ(in.readShort(), 0x102);
    // The second argument is the starting position, not a length.
    in.setBuffer("\3\4", 1);
    EXPECT_EQ(in.postion(), 1);
    EXPECT_EQ(in.readByte(), 4);
}
