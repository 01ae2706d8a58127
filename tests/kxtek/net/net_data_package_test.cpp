/*
 * Checks how a package writes its body, reads one from the server and is queued for sending. The
 * two directions have different heads: 12 bytes going out, 5 coming in. Pops that fail give zero
 * or an empty text and set a flag that stays, so a reader can ask once at the end. The connections
 * here are never started, so what is sent just stays in their queue to be counted.
 */
#include "kxtek/net/net_data_package.h"

#include <gtest/gtest.h>

#include "engine/base/message_box.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_cache.h"
#include "tests/support/received_package.h"

namespace {

std::string bodyOf(const NetDataPackage& package) {
    constexpr u32 kHead = 12;
    const NetDataCache* node = package.getMemNode();
    return {node->getHead() + kHead, node->getUsedSize() - kHead};
}

TEST(NetDataPackage, WritesNumbersAndTexts) {
    const auto package = NetDataPackage::packWithAutoSize();
    package->pushDataToPack(static_cast<unsigned short>(0x1234), 1);
    package->pushDataToPack(5, 8);
    package->pushDataToPack(static_cast<unsigned char>(7), 0);
    int values[] = {1, -1};
    package->pushDataToPack(values, 2);
    package->pushString("abc");
    package->pushString("");
    // Width 1 cuts 0x1234 to 0x34, and width 0 means the value's own. A text is a two-byte length,
    // its bytes and a closing 0x45, so the empty one still takes three bytes.
    EXPECT_EQ(bodyOf(*package), std::string("\x34\5\0\0\0\0\0\0\0\7\1\0\0\0\xFF\xFF\xFF\xFF\3\0abc\x45\0\0\x45", 27));
}

TEST(NetDataPackage, ReadsWhatTheServerSent) {
    const auto package = receivedPackage(0x1801, 3, std::string("\7\2\0hi!\0\0\x45\1\0\0\0\0\0\0\x80", 17));
    EXPECT_EQ(package->getType(), 0x1801);
    EXPECT_EQ(package->getResult(), 3);
    // The 17 bytes of the body and the 5 of the head.
    EXPECT_EQ(package->getPackLength(), 22);
    EXPECT_EQ(package->popAnByte(), 7);
    EXPECT_EQ(package->popString(), "hi");  // whatever byte ends it
    EXPECT_EQ(package->popString(), "");
    EXPECT_EQ(package->popUnitId(), 0x8000000000000001u);
    EXPECT_EQ(package->bytesLeft(), 0u);
    EXPECT_FALSE(package->failed());
}

TEST(NetDataPackage, RemembersAPopPastTheEnd) {
    // The body is two bytes of 1. The first two rows use some of it up before the pop that fails,
    // and as a text its length reads 0x0101, which is 257, with nothing behind it.
    const struct {
        const char* what;
        u64 (*pop)(NetDataPackage&);
    } kPops[] = {
        {"byte", [](NetDataPackage& p) -> u64 { return p.popU16(), p.popAnByte(); }},
        {"u16", [](NetDataPackage& p) -> u64 { return p.popAnByte(), p.popU16(); }},
        {"u32", [](NetDataPackage& p) -> u64 { return p.popU32(); }},
        {"u64", [](NetDataPackage& p) -> u64 { return p.popU64(); }},
        {"text of 257 bytes", [](NetDataPackage& p) -> u64 { return p.popString().bytes().size(); }},
    };
    for (const auto& row : kPops) {
        const auto package = receivedPackage(0x1801, 0, "\1\1");
        EXPECT_EQ(row.pop(*package), 0u) << row.what;
        EXPECT_TRUE(package->failed()) << row.what;
        EXPECT_EQ(package->bytesLeft(), 0u) << row.what;
    }
}

TEST(NetDataPackage, ABodyCopyStartsAgain) {
    const auto package = receivedPackage(0x1801, 3, "\5\6");
    package->popU64();
    // The original has failed and stands at its end by now. The copy takes over type and result,
    // but reads from the start of the body with the flag cleared.
    const auto copy = NetDataPackage::packWithPackage(package.get(), NetDataPackage::kBodyCopy);
    EXPECT_EQ(copy->getType(), 0x1801);
    EXPECT_EQ(copy->getResult(), 3);
    EXPECT_FALSE(copy->failed());
    EXPECT_EQ(copy->popU16(), 0x605);
}

TEST(NetDataPackage, SendsWithItsHeadButNeverMoreThanTheLengthFieldHolds) {
    const auto connection = KXNetConnection::create("127.0.0.1", 1);
    const auto ping = NetDataPackage::packWithAutoSize();
    ping->setVersion(2);
    ping->setType(0x1100);
    ping->setId(0x01020304);
    ping->setResult(9);
    ping->pushDataToPack(1u);
    EXPECT_TRUE(ping->addToNetWork(connection.get()));
    EXPECT_EQ(std::string(ping->getMemNode()->getHead(), 16),
              std::string("\x10\0\2\0\0\x11\4\3\2\1\0\x09\1\0\0\0", 16));

    const auto huge = NetDataPackage::packWithAutoSize();
    // Head 12, length 2, text 0xFFF0 and closing byte 1 make exactly 0xFFFF, the most the length
    // field holds. One more byte is refused.
    huge->pushString(std::string(0xFFFF - 15, 'x'));
    EXPECT_TRUE(huge->addToNetWork(connection.get()));
    huge->pushDataToPack(true);
    EXPECT_FALSE(huge->addToNetWork(connection.get()));  // with an assertion
    // The ping and the first huge package; the refused one was not queued.
    EXPECT_EQ(connection->getWirteBufQueueSize(), 2u);
}

}  // namespace
