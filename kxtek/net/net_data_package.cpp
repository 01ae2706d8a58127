/*
 * Builds, reads and sends packets over one byte node. A package to send starts with 12 reserved
 * bytes, takes its body through the pushes, and gets its head only in addToNetWork, when the final
 * size is known. A received one has its head popped on creation, so the caller's pops start at the
 * body. The pops go through has(), which records a shortage in failed_ while the node itself
 * limits the read.
 */
#include "kxtek/net/net_data_package.h"

#include <cassert>
#include <cstring>

#include "engine/base/message_box.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_cache.h"

namespace {
constexpr u32 kUsualSize = 256;
constexpr u32 kSendHeadSize = 12;
constexpr u32 kLongestPacket = 0xFFFF;
constexpr char kStringEnd = 0x45;
}  // namespace

NetDataPackage::NetDataPackage(NetDataCache* node) : node_(engine::Ref<NetDataCache>::adopt(node)) {}

NetDataPackage::~NetDataPackage() = default;

std::unique_ptr<NetDataPackage> NetDataPackage::packWithAutoSize() { return packWithAssignSize(kUsualSize); }

std::unique_ptr<NetDataPackage> NetDataPackage::packWithAssignSize(u32 size) {
    NetDataCache* node = NetDataCache::memNodeWithSize(size);
    if (!node) return nullptr;
    // Keeps room for the head, so that the first push lands at offset 12. The bytes stay unset
    // until fillPackHead().
    node->pushUsedInfo(kSendHeadSize);
    return std::unique_ptr<NetDataPackage>(new NetDataPackage(node));
}

std::unique_ptr<NetDataPackage> NetDataPackage::packWithMemNode(NetDataCache* node) {
    if (!node) return nullptr;
    // The package owns the node before the first pop. The five bytes popped here are the receive
    // head, which has fewer fields than the 12-byte send head.
    std::unique_ptr<NetDataPackage> package(new NetDataPackage(node));
    package->length_ = node->popU16();
    package->type_ = node->popU16();
    package->result_ = node->popAnByte();
    return package;
}

std::unique_ptr<NetDataPackage> NetDataPackage::packWithPackage(const NetDataPackage* source, int mode) {
    assert(mode == kBodyCopy);
    if (!source || mode != kBodyCopy) return nullptr;
    const NetDataCache* from = source->getMemNode();
    NetDataCache* node = NetDataCache::memNodeWithNodeBytes(from->getMemNodeBytes());
    const auto headLength = static_cast<u32>(from->getHeadLength());
    node->setId(from->getId());
    node->setFullCache(from->getIsFullCache());
    node->setIsLastNode(from->getIsLastNode());
    node->setHeadLength(from->getHeadLength());
    // The new node has positions of its own over the shared block. The used size comes from the
    // block, not from the source, whose count shrinks as it is popped: a block of 105 bytes with a
    // head of 5 gives 100 to read.
    node->setCurReadPoint(node->getOffetPointbyHead(headLength));
    node->setUsedSize(node->getTotalSize() - headLength);

    std::unique_ptr<NetDataPackage> copy(new NetDataPackage(node));
    copy->length_ = source->length_;
    copy->version_ = source->version_;
    copy->priority_ = source->priority_;
    copy->type_ = source->type_;
    copy->id_ = source->id_;
    copy->flag_ = source->flag_;
    copy->result_ = source->result_;
    return copy;
}

u32 NetDataPackage::getPackHeadLength(const char* head) { return ConvertBytesToU16(head); }

void NetDataPackage::setMemNode(NetDataCache* node) {
    assert(node);
    node_ = engine::Ref<NetDataCache>::adopt(node);
}

void NetDataPackage::pushInteger(u64 value, int width) { node_->pushNodeData(value, width); }

void NetDataPackage::pushDataToPack(const int* values, int count) {
    node_->pushNodeData(values, static_cast<u32>(count));
}

void NetDataPackage::pushString(const std::string& text) {
    // A text beyond the length field makes a packet that is never sent.
    const auto size = static_cast<u32>(text.size());
    // Two bytes of length, the text and the end byte: "abc" takes 6 bytes, 03 00 61 62 63 45.
    char* place = node_->pushUsedInfo(size + 3);
    if (!place) return;
    ConvertU16ToBytes(static_cast<u16>(size), place);
    std::memcpy(place + 2, text.data(), size);
    place[2 + size] = kStringEnd;
}

/// Asked before each pop, so that no pop past the end goes unnoticed.
bool NetDataPackage::has(u32 size) {
    if (size <= node_->readable()) return true;
    // Stays set, so a reader may check once after several pops.
    failed_ = true;
    return false;
}

u8 NetDataPackage::popAnByte() {
    // The answer isn't needed here: past the end the node gives 0 by itself.
    has(1);
    return node_->popAnByte();
}

u16 NetDataPackage::popU16() {
    has(2);
    return node_->popU16();
}

u32 NetDataPackage::popU32() {
    has(4);
    return node_->popU32();
}

u64 NetDataPackage::popU64() {
    has(8);
    return node_->popU64();
}

void NetDataPackage::popBytes(void* buffer, u32 size) {
    has(size);
    node_->popBytes(buffer, size);
}

PacketText NetDataPackage::popString() {
    // Held as u32, so that size + 1 can't wrap at 65535.
    const u32 size = popU16();
    const bool whole = has(size + 1);  // with the end byte, which nobody looks at
    std::string text(node_->getCurReadPoint(), whole ? size : 0);
    // Comes after the copy, since it moves the read point. For a cut text it moves to the end, and
    // later pops fail too.
    node_->popUsedInfo(size + 1);
    return PacketText(std::move(text));
}

u32 NetDataPackage::bytesLeft() const { return node_->readable(); }

bool NetDataPackage::addToNetWork(KXNetConnection* connection) {
    // The used size includes the head, so the body may have at most 65523 bytes.
    if (node_->getUsedSize() > kLongestPacket) {
        engine::assertionFailed("kxtek/NetDataPackage", __func__, __LINE__);
        return false;
    }
    fillPackHead();
    connection->addSendNode(node_.get());
    return true;
}

void NetDataPackage::fillPackHead() {
    // Asked for only now, because a push that grows the block may move it. The length written is
    // the used size, not length_: a body of one u32 gives 16.
    char* head = node_->getHead();
    ConvertU16ToBytes(static_cast<u16>(node_->getUsedSize()), head);
    head[2] = static_cast<char>(version_);
    head[3] = static_cast<char>(priority_);
    ConvertU16ToBytes(type_, head + 4);
    ConvertU32ToBytes(id_, head + 6);
    head[10] = static_cast<char>(flag_);
    head[11] = static_cast<char>(result_);
}
