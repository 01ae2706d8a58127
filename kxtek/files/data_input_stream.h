#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// Values in memory, most significant byte first. What is missing reads as 0. Only kept: nothing in the game uses it.
class DataInputStream {
  public:
    /// `owns`: the bytes come from new[] and go with the stream.
    DataInputStream(const char* data, int length, bool owns) { set(data, length, owns); }
    virtual ~DataInputStream();
    DataInputStream(const DataInputStream&) = delete;
    DataInputStream& operator=(const DataInputStream&) = delete;

    void set(const char* data, int length, bool owns);
    /// Goes on at `offset` of these bytes, which are as many as the former ones. Other bytes than those aren't owned.
    void setBuffer(const char* data, int offset);

    bool readBoolean() { return readByte() != 0; }
    s8 readByte() { return static_cast<s8>(readUnsigned(1)); }
    u8 readUnsignedByte() { return static_cast<u8>(readUnsigned(1)); }
    s16 readShort() { return static_cast<s16>(readUnsigned(2)); }
    u16 readUnsignedShort() { return static_cast<u16>(readUnsigned(2)); }
    u16 readChar() { return readUnsignedShort(); }
    s32 readInt() { return static_cast<s32>(readUnsigned(4)); }
    s64 readLong() { return static_cast<s64>(readUnsigned(8)); }
    /// A u16 length and the bytes; the text ends at the first zero byte among them.
    std::string readUTF();
    void skip(int count);
    void read(char* to, int count) { read(to, 0, count); }
    /// Copies to `to` + `offset`. -1 for a null target, a negative offset or count, else `count`.
    int read(char* to, int offset, int count);

    [[nodiscard]] int postion() const { return position_; }
    [[nodiscard]] int length() const { return length_; }

  private:
    u64 readUnsigned(int bytes);

    bool owns_ = false;
    const char* data_ = nullptr;
    int position_ = 0;
    int length_ = 0;
};
