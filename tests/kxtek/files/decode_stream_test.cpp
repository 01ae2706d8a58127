/*
 * Checks the typed reads of the two decoders, KXDecodeStream_SM with the low byte first and
 * KXDecodeStream_DT with the high byte first. They run over a stream in memory and one on a file,
 * and a helper repeats each check on both. A read that lacks data gives zero or an empty result
 * and marks the stream as failed. The last two tests show where the two streams differ in
 * positions and counts.
 */
#include "kxtek/files/decode_stream.h"

#include <gtest/gtest.h>

#include <sstream>

#include "kxtek/files/input_stream.h"

namespace {

/// Both kinds of source must agree.
template <class Check>
void onBothSources(const std::string& bytes, Check check) {
    ByteArrayInputStream memory(bytes.data(), static_cast<int>(bytes.size()));
    check(memory);
    std::istringstream text(bytes);
    FileInputStream file(&text);
    check(file);
}

TEST(DecodeStream, ReadsBothByteOrders) {
    // The length is passed along because the bytes contain zeros. 00 00 80 3F, low byte first, is
    // 0x3F800000, the float 1.0.
    onBothSources({"\x34\x12\xFF\xFF\0\0\x80\x3F\x01\x08\0\0\0\0\0\0\x80", 17}, [](InputStream& in) {
        EXPECT_EQ(KXDecodeStream_SM::getU16(&in), 0x1234);
        EXPECT_EQ(KXDecodeStream_SM::getS16(&in), -1);
        EXPECT_EQ(KXDecodeStream_SM::getFloat(&in), 1.0f);
        EXPECT_TRUE(KXDecodeStream_SM::getBool(&in));
        EXPECT_EQ(KXDecodeStream_SM::getS64(&in), INT64_MIN + 8);
        EXPECT_FALSE(in.failed());
    });
    onBothSources({"\x12\x34\x80\0\0\x01\x3F\xF0\0\0\0\0\0\0", 14}, [](InputStream& in) {
        EXPECT_EQ(KXDecodeStream_DT::getU16(&in), 0x1234);
        EXPECT_EQ(KXDecodeStream_DT::getS32(&in), INT32_MIN + 1);
        EXPECT_EQ(KXDecodeStream_DT::getDouble(&in), 1.0);
        EXPECT_FALSE(in.failed());
    });
}

TEST(DecodeStream, StringsEndAtAZeroByteButAreConsumedWhole) {
    onBothSources({"\x03\0a\0b\0\0x", 8}, [](InputStream& in) {
        EXPECT_EQ(KXDecodeStream_SM::getString(&in), "a");
        // Two bytes of length and three of text are consumed, although the text ends after its
        // first letter.
        EXPECT_EQ(in.position(), 5);
        EXPECT_EQ(KXDecodeStream_SM::getString(&in), "");
        EXPECT_EQ(in.read(), 'x');
        EXPECT_FALSE(in.failed());
    });
}

TEST(DecodeStream, ArraysAreAppended) {
    // Each array starts with a count of four bytes. The first count is zero, which succeeds and
    // adds nothing, so the 4 already in the vector stays in front.
    onBothSources({"\0\0\0\0\x02\0\0\0\x05\0\x06\0\x01\0\0\0\x02\0hi\x02\0\0\0\x01\0", 26}, [](InputStream& in) {
        std::vector<u16> numbers{4};
        EXPECT_TRUE(KXDecodeStream_SM::getU16Array(&in, numbers));
        EXPECT_TRUE(KXDecodeStream_SM::getU16Array(&in, numbers));
        EXPECT_EQ(numbers, (std::vector<u16>{4, 5, 6}));
        std::vector<std::string> texts;
        EXPECT_TRUE(KXDecodeStream_SM::getStringArray(&in, texts));
        EXPECT_EQ(texts, std::vector<std::string>{"hi"});
        std::vector<bool> flags;
        EXPECT_TRUE(KXDecodeStream_SM::getBoolArray(&in, flags));
        EXPECT_EQ(flags, (std::vector<bool>{true, false}));
    });
    onBothSources({"\0\0\0\x01\x12\x34\x56\x78", 8}, [](InputStream& in) {
        std::vector<s32> numbers;
        EXPECT_TRUE(KXDecodeStream_DT::getS32Array(&in, numbers));
        EXPECT_EQ(numbers, std::vector<s32>{0x12345678});
    });
}

TEST(DecodeStream, MissingDataGivesZeroAndFails) {
    onBothSources("\x01\x02", [](InputStream& in) {
        // Two of four bytes are there, but they are not returned as a partial value.
        EXPECT_EQ(KXDecodeStream_SM::getU32(&in), 0u);
        EXPECT_TRUE(in.failed());
    });
    onBothSources({"\x09\0abc", 5}, [](InputStream& in) {
        EXPECT_EQ(KXDecodeStream_SM::getString(&in), "");
        EXPECT_TRUE(in.failed());
    });
    // The count claims 2147483647 doubles, about 16 GB, while the data holds one. It has to be
    // checked against the bytes left before memory is reserved, and even the one complete value is
    // not delivered.
    onBothSources(
        "\xFF\xFF\xFF\x7F"
        "12345678",
        [](InputStream& in) {
            std::vector<double> numbers;
            EXPECT_FALSE(KXDecodeStream_SM::getDoubleArray(&in, numbers));
            EXPECT_TRUE(numbers.empty());
            EXPECT_TRUE(in.failed());
        });
}

TEST(InputStream, MemoryPositions) {
    const char bytes[] = "0123456789";
    ByteArrayInputStream in(bytes, 10);
    EXPECT_EQ(in.position(9), 9);
    // Moving from 9 to 10 reaches the end, which is reported as -1 but is no failure.
    EXPECT_EQ(in.skip(1), -1) << "the very end";
    EXPECT_FALSE(in.failed());
    // The zeros behind the bytes read end the text for the comparison.
    char to[5] = "";
    in.position(8);
    EXPECT_EQ(in.read(to, 5), 2);
    EXPECT_STREQ(to, "89");
    EXPECT_EQ(in.read(), -1);
    in.position(4);
    // 4 plus INT32_MAX does not fit an int, so the sum must not be formed as one; the position
    // stops at the end.
    EXPECT_EQ(in.skip(INT32_MAX), -1);
    EXPECT_EQ(in.position(), 10);
}

TEST(InputStream, FilePositions) {
    std::istringstream text("0123456789");
    FileInputStream in(&text);
    char to[16] = "";
    in.position(8);
    EXPECT_EQ(in.read(to, 5), 5) << "a file always reports what was asked for";
    EXPECT_STREQ(to, "89");
    EXPECT_EQ(in.read(), -1);
    // Setting a position makes the stream usable again after a read past its end.
    EXPECT_EQ(in.position(3), 3);
    EXPECT_EQ(in.read(), '3');
    EXPECT_EQ(in.bytesLeft(), 6u);
}

}  // namespace
