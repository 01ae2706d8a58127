#include "kxtek/net/net_data_cache.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <cctype>
#include <cstdlib>
#include <cstring>
#include <limits>

#include "engine/base/log.h"
#include "engine/base/message_box.h"

namespace {

constexpr char kSource[] = "kxtek/KXNetMemNode";
constexpr u32 kSlack = 128;  // a packet is built from many small pushes

// The compilers turn both loops into one plain access where the host is little-endian.
template <class T>
void store(T value, void* bytes) {
    auto* to = static_cast<u8*>(bytes);
    for (std::size_t i = 0; i < sizeof(T); ++i) to[i] = static_cast<u8>(value >> 8 * i);
}

template <class T>
T load(const void* bytes) {
    const auto* from = static_cast<const u8*>(bytes);
    T value = 0;
    for (std::size_t i = 0; i < sizeof(T); ++i) value = static_cast<T>(value | static_cast<T>(from[i]) << 8 * i);
    return value;
}

void storeInteger(u64 value, int width, void* bytes) {
    switch (width) {
        case 1:
            return store(static_cast<u8>(value), bytes);
        case 2:
            return store(static_cast<u16>(value), bytes);
        case 4:
            return store(static_cast<u32>(value), bytes);
        case 8:
            return store(value, bytes);
        default:
            std::memset(bytes, 0, static_cast<std::size_t>(width));
    }
}

}  // namespace

void ConvertU16ToBytes(u16 value, void* bytes) { store(value, bytes); }
void ConvertU32ToBytes(u32 value, void* bytes) { store(value, bytes); }
void ConvertU64ToBytes(u64 value, void* bytes) { store(value, bytes); }
u16 ConvertBytesToU16(const void* bytes) { return load<u16>(bytes); }
u32 ConvertBytesToU32(const void* bytes) { return load<u32>(bytes); }
u64 ConvertBytesToU64(const void* bytes) { return load<u64>(bytes); }

void ConvertValueToBytes(const void* value, int width, void* bytes) {
    if (width != 1 && width != 2 && width != 4 && width != 8) return;
    std::memcpy(bytes, value, static_cast<std::size_t>(width));
    if constexpr (std::endian::native == std::endian::big)
        std::reverse(static_cast<char*>(bytes), static_cast<char*>(bytes) + width);
}

void ConvertArrayToBytes(const void* array, int width, u32 count, void* bytes) {
    const auto* from = static_cast<const char*>(array);
    auto* to = static_cast<char*>(bytes);
    for (u32 i = 0; i < count; ++i, from += width, to += width) ConvertValueToBytes(from, width, to);
}

// Turning bytes round, or leaving them, works both ways.
void ConvertBytesToArray(const void* bytes, int width, u32 count, void* array) {
    ConvertArrayToBytes(bytes, width, count, array);
}

void NetRefence::retain() {
    if (references_.fetch_add(1, std::memory_order_relaxed) == 0) engine::assertionFailed(kSource, __func__, __LINE__);
}

void NetRefence::release() {
    const int before = references_.fetch_sub(1, std::memory_order_acq_rel);
    if (before == 1) delete this;
    if (before == 0) engine::assertionFailed(kSource, __func__, __LINE__);
}

CCNetMemNodeBytes* CCNetMemNodeBytes::memNodeBytesWithSize(u32 size) {
    auto* block = new CCNetMemNodeBytes;
    if (block->initWithSize(size)) return block;
    block->release();
    return nullptr;
}

CCNetMemNodeBytes::~CCNetMemNodeBytes() { freeBytes(); }

void CCNetMemNodeBytes::freeBytes() {
    if (bytes_ != few_) std::free(bytes_);
}

bool CCNetMemNodeBytes::initWithSize(u32 size) {
    auto* bytes = static_cast<char*>(size <= sizeof few_ ? std::memset(few_, 0, sizeof few_) : std::calloc(size, 1));
    if (!bytes) return false;
    freeBytes();
    bytes_ = bytes;
    size_ = size;
    return true;
}

bool CCNetMemNodeBytes::reAlloc(u32 size) {
    const bool wasFew = bytes_ == few_;
    if (!wasFew || size > sizeof few_) {
        auto* bytes = static_cast<char*>(std::realloc(wasFew ? nullptr : bytes_, std::max(size, 1u)));
        if (!bytes) return false;
        if (wasFew) std::memcpy(bytes, few_, size_);
        bytes_ = bytes;
    }
    size_ = size;
    return true;
}

NetDataCache* NetDataCache::memNodeWithSize(u32 size) {
    auto* node = new NetDataCache;
    if (node->init(size)) return node;
    node->release();
    return nullptr;
}

NetDataCache* NetDataCache::memNodeWithNodeBytes(CCNetMemNodeBytes* block) {
    if (!block) return nullptr;
    auto* node = new NetDataCache;
    node->block_ = block;
    return node;
}

bool NetDataCache::init(u32 size) {
    if (!block_) block_ = engine::Ref<CCNetMemNodeBytes>::adopt(CCNetMemNodeBytes::memNodeBytesWithSize(size));
    writeOffset_ = 0;
    readPosition_ = 0;
    return static_cast<bool>(block_);
}

void NetDataCache::setCurReadPoint(const char* point) {
    assert(point >= getHead() && point <= getHead() + getTotalSize());
    readPosition_ = static_cast<u32>(point - getHead());
}

bool NetDataCache::grow(u64 size) {
    return size <= std::numeric_limits<u32>::max() && block_->reAlloc(static_cast<u32>(size));
}

void NetDataCache::setCurWritePointOffet(u32 offset) {
    const u32 capacity = getTotalSize();
    if (offset > capacity && !grow(std::max<u64>(offset, u64{capacity} * 2))) {
        engine::assertionFailed(kSource, __func__, __LINE__);
        return;
    }
    writeOffset_ = offset;
}

char* NetDataCache::pushUsedInfo(u32 size) {
    const u32 capacity = getTotalSize();
    if (u64{std::max(usedSize_, writeOffset_)} + size > capacity && !grow(u64{capacity} + size + kSlack)) {
        engine::assertionFailed(kSource, __func__, __LINE__);
        return nullptr;
    }
    char* place = getHead() + writeOffset_;
    usedSize_ += size;
    writeOffset_ += size;
    return place;
}

void NetDataCache::popUsedInfo(u32 size) {
    size = std::min(size, readable());
    usedSize_ -= size;
    readPosition_ += size;
}

void NetDataCache::restoreUsedInfo(u32 size) {
    size = std::min({size, usedSize_, writeOffset_});
    usedSize_ -= size;
    writeOffset_ -= size;
}

void NetDataCache::resetData() {
    usedSize_ = 0;
    readPosition_ = 0;
    writeOffset_ = 0;
}

void NetDataCache::pushInteger(u64 value, int width) {
    if (char* place = pushUsedInfo(static_cast<u32>(width))) storeInteger(value, width, place);
}

void NetDataCache::pushNodeData(const char* bytes, u32 size) {
    char* place = pushUsedInfo(size);
    if (place && size > 0) std::memcpy(place, bytes, size);
}

void NetDataCache::pushNodeData(const unsigned char* bytes, u32 size) {
    pushNodeData(reinterpret_cast<const char*>(bytes), size);
}

void NetDataCache::pushNodeData(const int* values, u32 count) {
    if (char* place = pushUsedInfo(4 * count)) ConvertArrayToBytes(values, 4, count, place);
}

void NetDataCache::pushNodeData(const char* format, std::initializer_list<Argument> arguments) {
    const Argument* next = arguments.begin();
    for (const char* c = format; *c; ++c) {
        if (c[0] != '%' || c[1] < '1' || c[1] > '8' || !std::isalpha(static_cast<unsigned char>(c[2]))) continue;
        const int width = c[1] - '0';
        const char kind = c[2];
        c += 2;
        if (kind != 'd' && kind != 's') {
            engine::logWarning("Unknown data type");
            continue;
        }
        if (next == arguments.end() || (kind == 's') != (next->array != nullptr)) {
            engine::assertionFailed(kSource, __func__, __LINE__);
            return;
        }
        if (kind == 'd') {
            pushInteger(next->value, width);
        } else if (char* place = pushUsedInfo(static_cast<u32>(width * next->value))) {
            ConvertArrayToBytes(next->array, width, static_cast<u32>(next->value), place);
        }
        ++next;
    }
}

void NetDataCache::replaceMemData(char* place, u64 value, int width) { storeInteger(value, width, place); }

template <class T>
T NetDataCache::pop() {
    const T value = readable() < sizeof(T) ? T{0} : load<T>(getHead() + readPosition_);
    popUsedInfo(sizeof(T));
    return value;
}

u8 NetDataCache::popAnByte() { return pop<u8>(); }
u16 NetDataCache::popU16() { return pop<u16>(); }
u32 NetDataCache::popU32() { return pop<u32>(); }
u64 NetDataCache::popU64() { return pop<u64>(); }

void NetDataCache::popBytes(void* buffer, u32 size) {
    if (size == 0) return;
    const u32 there = std::min(size, readable());
    std::memcpy(buffer, getHead() + readPosition_, there);
    std::memset(static_cast<char*>(buffer) + there, 0, size - there);
    popUsedInfo(there);
}
