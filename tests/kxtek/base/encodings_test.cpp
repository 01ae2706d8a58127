/*
 * Checks Base64 in both directions, including padding and bytes that aren't text, and RSA on
 * single bytes with small numbers.
 */
#include "kxtek/base/encodings.h"

#include <gtest/gtest.h>

TEST(Base64, BothWays) {
    const struct {
        std::string bytes;
        const char* text;
    } kCases[] = {
        {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
        {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {std::string("\0\xFF\xFE", 3), "AP/+"},
    };
    for (const auto& c : kCases) {
        EXPECT_EQ(base64Encode(c.bytes), c.text);
        EXPECT_EQ(base64Decode(c.text), c.bytes);
    }
    // Decoding ends at the padding, so the valid group after it is dropped.
    EXPECT_EQ(base64Decode("Zg==Zm9v"), "f");
    EXPECT_EQ(base64Decode("Zm9vZ"), "foo") << "one character is no byte";
}

TEST(Rsa, PowersByteByByte) {
    // 0x0B is 11, and 11 cubed leaves 331, or 0x14B: four bytes, the lowest first.
    EXPECT_EQ(rsaEncrypt(3, 1000, "\x0B"), std::string("\x4B\x01\0\0", 4));  // 1331 % 1000
    EXPECT_EQ(rsaEncrypt(65537, 3233, "A"), std::string("\xE6\x0A\0\0", 4));
    // A modulus of 0 gives an empty result instead of a division by zero.
    EXPECT_EQ(rsaEncrypt(3, 0, "A"), "");
}
