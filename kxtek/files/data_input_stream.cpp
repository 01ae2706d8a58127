/*
 * Reads big-endian numbers and texts from a block of memory that it may own. The number getters go
 * through readUnsigned to read, which moves the shared position; that stays between 0 and the
 * length.
 */
#include "kxtek/files/data_input_stream.h"

#include <algorithm>
#include <cstring>

DataInputStream::~DataInputStream() {
    if (owns_) delete[] data_;
}

void DataInputStream::set(const char* data, int length, bool owns) {
    // The same pointer may be set again, as setBuffer does, and must survive it.
    if (owns_ && data != data_) delete[] data_;
    owns_ = owns;
    data_ = data;
    position_ = 0;
    length_ = std::max(length, 0);
}

void DataInputStream::setBuffer(const char* data, int offset) {
    set(data, length_, owns_ && data == data_);
    skip(offset);
}

int DataInputStream::read(char* to, int offset, int count) {
    if (!to || offset < 0 || count < 0) return -1;
    const int there = std::min(count, length_ - position_);
    if (there > 0) std::memcpy(to + offset, data_ + position_, static_cast<std::size_t>(there));
    std::fill(to + offset + there, to + offset + count, '\0');
    position_ += there;
    return count;
}

// The sum is s64, as two ints could overflow before the clamp.
void DataInputStream::skip(int count) { position_ = std::clamp<s64>(s64{position_} + count, 0, length_); }

u64 DataInputStream::readUnsigned(int bytes) {
    u8 data[8];
    // A number cut off by the end is 0 as a whole: with only 0x12 left, a short reads 0, not
    // 0x1200.
    if (bytes > length_ - position_) position_ = length_;
    read(reinterpret_cast<char*>(data), bytes);
    u64 value = 0;
    for (int i = 0; i < bytes; ++i) value = value << 8 | data[i];
    return value;
}

std::string DataInputStream::readUTF() {
    std::string text(std::min<std::size_t>(readUnsignedShort(), static_cast<std::size_t>(length_ - position_)), '\0');
    read(text.data(), static_cast<int>(text.size()));
    text.resize(std::min(text.find('\0'), text.size()));
    return text;
}
