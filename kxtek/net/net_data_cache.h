#pragma once

#include <algorithm>
#include <atomic>
#include <initializer_list>
#include <type_traits>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

// Little-endian conversions, whatever the host's order is. Addresses need no alignment.
void ConvertU16ToBytes(u16 value, void* bytes);
void ConvertU32ToBytes(u32 value, void* bytes);
void ConvertU64ToBytes(u64 value, void* bytes);
u16 ConvertBytesToU16(const void* bytes);
u32 ConvertBytesToU32(const void* bytes);
u64 ConvertBytesToU64(const void* bytes);
// Widths are 1, 2, 4 or 8; any other one writes nothing.
void ConvertValueToBytes(const void* value, int width, void* bytes);
void ConvertArrayToBytes(const void* array, int width, u32 count, void* bytes);
void ConvertBytesToArray(const void* bytes, int width, u32 count, void* array);

/// Counted by hand like engine::Object (new: 1, engine::Ref holds it), but the count is atomic: packet nodes are
/// released on the GL thread and on the connection's threads.
class NetRefence {
  public:
    NetRefence() = default;
    NetRefence(const NetRefence&) = delete;
    NetRefence& operator=(const NetRefence&) = delete;
    virtual ~NetRefence() = default;

    void retain();
    void release();
    [[nodiscard]] int retainCount() const { return references_; }

  private:
    std::atomic<int> references_{1};
};

/// One growable block of bytes, zero at first.
class CCNetMemNodeBytes : public NetRefence {
  public:
    /// A block with count 1; null when there is no memory.
    [[nodiscard]] static CCNetMemNodeBytes* memNodeBytesWithSize(u32 size);
    ~CCNetMemNodeBytes() override;

    bool initWithSize(u32 size);
    /// Keeps the contents; what is added isn't cleared. On false the block is as it was.
    bool reAlloc(u32 size);
    [[nodiscard]] char* getBytes() const { return bytes_; }
    [[nodiscard]] u32 getSize() const { return size_; }

  private:
    void freeBytes();

    u32 size_ = 0;
    char* bytes_ = few_;
    char few_[48];  // most packets are short, and need no second allocation
};

/// A packet's bytes, or a part of them: positions over a block that several nodes may share. One thread at a time.
///
/// Pushes go to the write offset and let the block grow. Pops read the used bytes only: past their end they give 0
/// and the read position stays at the end.
class NetDataCache : public NetRefence {
  public:
    /// A node with count 1; null when there is no memory.
    [[nodiscard]] static NetDataCache* memNodeWithSize(u32 size);
    /// Shares the block; null when there is none.
    [[nodiscard]] static NetDataCache* memNodeWithNodeBytes(CCNetMemNodeBytes* block);

    [[nodiscard]] virtual CCNetMemNodeBytes* getMemNodeBytes() const { return block_.get(); }
    /// Bytes pushed and not yet popped.
    [[nodiscard]] virtual u32 getUsedSize() const { return usedSize_; }
    virtual void setUsedSize(u32 size) { usedSize_ = size; }
    [[nodiscard]] virtual char* getCurReadPoint() const { return getHead() + readPosition_; }
    virtual void setCurReadPoint(const char* point);  // an address inside the block

    bool init(u32 size);
    /// Bytes that pops can still read.
    [[nodiscard]] u32 readable() const { return std::min(usedSize_, getTotalSize() - readPosition_); }
    [[nodiscard]] char* getHead() const { return block_->getBytes(); }
    [[nodiscard]] u32 getTotalSize() const { return block_->getSize(); }
    [[nodiscard]] char* getOffetPointbyHead(u32 offset) const { return getHead() + offset; }

    /// Reserves bytes at the write offset. Null, with an assertion and nothing changed, when the block can't grow.
    char* pushUsedInfo(u32 size);
    void popUsedInfo(u32 size);

    /// False on each part of a packet that the connection had to split.
    [[nodiscard]] bool getIsFullCache() const { return fullCache_; }
    void setFullCache(bool full) { fullCache_ = full; }
    /// False on each part of a split packet but the last.
    [[nodiscard]] bool getIsLastNode() const { return lastNode_; }
    void setIsLastNode(bool last) { lastNode_ = last; }
    /// Place within a split packet, from 0.
    [[nodiscard]] s16 getId() const { return id_; }
    void setId(s16 id) { id_ = id; }
    /// Bytes of the received head at the block's start.
    [[nodiscard]] s16 getHeadLength() const { return headLength_; }
    void setHeadLength(s16 length) { headLength_ = length; }

    /// Appends the value's low `width` bytes (1, 2, 4 or 8; 0: as wide as its type), widened when it is narrower.
    template <class T>
    requires std::is_integral_v<T>
    void pushNodeData(T value, int width = 0) {
        pushInteger(static_cast<u64>(value), width == 0 ? static_cast<int>(sizeof(T)) : width);
    }
    void pushNodeData(const char* bytes, u32 size);
    void pushNodeData(const unsigned char* bytes, u32 size);
    void pushNodeData(const int* values, u32 count);  // each as four bytes

    /// What a directive of a format text takes: one number, or an array and its element count.
    struct Argument {
        Argument(u64 number) : value(number) {}
        Argument(const void* elements, u32 number) : value(number), array(elements) {}
        u64 value;
        const void* array = nullptr;
    };
    /// "%4d" appends a number in 4 bytes, "%2s" an array of 2-byte elements: `pushNodeData("%4d%2s", {5, {ids, 3}})`.
    void pushNodeData(const char* format, std::initializer_list<Argument> arguments);

    u8 popAnByte();
    u16 popU16();
    u32 popU32();
    u64 popU64();

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual void* getUserPoint() const { return userPoint_; }
    virtual void setUserPoint(void* point) { userPoint_ = point; }
    [[nodiscard]] u32 getCurWritePointOffet() const { return writeOffset_; }
    void setCurWritePointOffet(u32 offset);  // beyond the end the block grows
    void restoreUsedInfo(u32 size);          // takes back the last bytes pushed
    void resetData();
    /// Overwrites bytes inside the block; no position moves.
    void replaceMemData(char* place, u64 value, int width);
    void popBytes(void* buffer, u32 size);  // what is missing becomes 0

  private:
    NetDataCache() = default;
    void pushInteger(u64 value, int width);
    bool grow(u64 size);
    template <class T>
    T pop();

    bool fullCache_ = true;
    bool lastNode_ = true;
    s16 id_ = 0;
    s16 headLength_ = 0;
    u32 writeOffset_ = 0;
    engine::Ref<CCNetMemNodeBytes> block_;
    u32 usedSize_ = 0;
    u32 readPosition_ = 0;  // from the block's start: growing may move the bytes
    void* userPoint_ = nullptr;
};
