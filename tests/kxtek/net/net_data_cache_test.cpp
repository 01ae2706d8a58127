/*
 * Checks the byte buffer that network packets are built in and read from: writing by width or by
 * format, growing, reading past the end, and sharing a block between nodes. A node keeps a write
 * place and a read place in a block of bytes; pushes move the first and pops the second. Numbers
 * lie there with the low byte first, so the expected strings show them reversed.
 */
#include "kxtek/net/net_data_cache.h"

#include <gtest/gtest.h>

#include <cstring>
#include <string>

#include "engine/base/message_box.h"

namespace {

using Node = engine::Ref<NetDataCache>;

Node newNode(u32 size) { return Node::adopt(NetDataCache::memNodeWithSize(size)); }

std::string pushed(const NetDataCache& node) { return {node.getHead(), node.getUsedSize()}; }

TEST(NetDataCache, PushesValuesInTheirOwnOrTheGivenWidth) {
    const Node node = newNode(64);
    // A width other than the value's own extends or cuts it: 0xAB gets three zeros, -1 is filled
    // with its sign to eight bytes, and 0x1234 in one byte leaves 0x34.
    node->pushNodeData(static_cast<unsigned char>(0xAB), 4);
    node->pushNodeData(-1, 8);
    node->pushNodeData(0x1234u, 1);
    node->pushNodeData(true);
    node->pushNodeData(static_cast<short>(-2));
    node->pushNodeData(0x0102030405060708ull);
    EXPECT_EQ(pushed(*node), std::string("\xAB\0\0\0"
                                         "\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF"
                                         "\x34\x01\xFE\xFF"
                                         "\x08\x07\x06\x05\x04\x03\x02\x01",
                                         24));
}

TEST(NetDataCache, PushesByFormat) {
    const Node node = newNode(4);
    const u16 ids[] = {1, 0x203};
    // The digit is the width in bytes and the words around the codes write nothing. %2s takes an
    // array with its count, so this makes 2 + 2 * 2 + 1 = 7 bytes, more than the 4 the node began
    // with.
    node->pushNodeData("code %2d, then %2s%1d", {0x1100, {ids, 2}, 7});
    EXPECT_EQ(pushed(*node), std::string("\0\x11\1\0\3\2\7", 7));
}

TEST(NetDataCache, GrowsByTheSizeAndSomeSlackAndKeepsItsPlaces) {
    const Node node = newNode(256);
    std::memset(node->pushUsedInfo(255), 'x', 255);
    node->popUsedInfo(10);  // the used bytes would fit now, but not where they are written
    node->pushNodeData(static_cast<unsigned short>(0x1234));
    // Writing two bytes at 255 needs 257, so the block grows to 386: the old size, the two bytes
    // and 128 to spare.
    EXPECT_EQ(node->getTotalSize(), 256u + 2 + 128);
    EXPECT_EQ(node->getCurReadPoint(), node->getHead() + 10);
    EXPECT_EQ(std::string(node->getHead(), 257), std::string(255, 'x') + "\x34\x12");
}

TEST(NetDataCache, AShortBlockKeepsItsBytesAtEverySizeItGrowsTo) {
    const auto block = engine::Ref<CCNetMemNodeBytes>::adopt(CCNetMemNodeBytes::memNodeBytesWithSize(1));
    std::string expected(1, '\0');
    for (u32 size = 2; size < 100; ++size) {
        ASSERT_TRUE(block->reAlloc(size));
        // The new last byte is written and expected in one step. getBytes() is asked anew each
        // round because growing may move the block.
        expected += block->getBytes()[size - 1] = static_cast<char>(size);
        ASSERT_EQ(std::string(block->getBytes(), block->getSize()), expected);
    }
}

TEST(NetDataCache, APopPastTheUsedBytesGivesNothingAndStaysAtTheEnd) {
    const Node node = newNode(16);  // the block is larger than what is used
    node->pushNodeData(0x12345678u);
    EXPECT_EQ(node->popU16(), 0x5678);
    // Two bytes are left where four are wanted. The pop gives 0 and uses them up, so the read
    // place ends at 4 and not at 6.
    EXPECT_EQ(node->popU32(), 0u);
    EXPECT_EQ(node->getUsedSize(), 0u);
    EXPECT_EQ(node->getCurReadPoint(), node->getHead() + 4);
    char rest[3] = {'a', 'b', 'c'};
    node->popBytes(rest, 3);
    EXPECT_EQ(std::string(rest, 3), std::string(3, '\0'));
}

TEST(NetDataCache, AMovedWriteOffsetGrowsTheBlock) {
    const Node node = newNode(100);
    node->setCurWritePointOffet(101);
    // Offset 101 doubles the block to 200. Doubling again would give 400, too little for 1000, so
    // the block then gets just what is needed.
    EXPECT_EQ(node->getTotalSize(), 200u);
    node->setCurWritePointOffet(1000);
    EXPECT_EQ(node->getTotalSize(), 1000u);
}

TEST(NetDataCache, SharesABlockThatLivesWithItsLastNode) {
    EXPECT_EQ(NetDataCache::memNodeWithNodeBytes(nullptr), nullptr);
    Node first = newNode(8);
    first->pushNodeData(77);
    const Node second = Node::adopt(NetDataCache::memNodeWithNodeBytes(first->getMemNodeBytes()));
    first = nullptr;
    // The second node must be told how much of the shared block is in use before it can pop from
    // it.
    second->setUsedSize(4);
    EXPECT_EQ(second->popU32(), 77u);
    EXPECT_EQ(second->getMemNodeBytes()->retainCount(), 1);
}

TEST(NetDataCache, ConvertsBothWays) {
    const u32 values[] = {1, 0xA0B0C0D0};
    char bytes[8];
    ConvertArrayToBytes(values, 4, 2, bytes);
    EXPECT_EQ(std::string(bytes, 8), std::string("\1\0\0\0\xD0\xC0\xB0\xA0", 8));
    u32 back[2];
    ConvertBytesToArray(bytes, 4, 2, back);
    EXPECT_EQ(back[1], values[1]);
    ConvertValueToBytes(values, 3, bytes);  // no such width
    EXPECT_EQ(bytes[4], '\xD0');
    EXPECT_EQ(ConvertBytesToU64(bytes), 0xA0B0C0D000000001u);
}

}  // namespace
