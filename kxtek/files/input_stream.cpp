/*
 * Reads bytes from an open stream or from memory behind one interface. A read that comes up short
 * or a move out of bounds calls fail(), and no method clears that flag, so a reader can run
 * through a whole record and ask once. The position lives in the std::istream for files and in
 * position_ for arrays.
 */
#include "kxtek/files/input_stream.h"

#include <algorithm>
#include <cstring>
#include <istream>

int InputStream::skip(int count) {
    // Summed in 64 bits so that a large count can't overflow. A target before the start becomes
    // -1, which position(offset) takes as a failure: from 10, skip(-20) asks for -1.
    const s64 target = s64{position()} + count;
    return position(static_cast<int>(std::clamp<s64>(target, -1, INT32_MAX)));
}

FileInputStream::FileInputStream(std::istream* stream) : stream_(stream) {
    const auto start = stream->tellg();
    stream->seekg(0, std::ios::end);
    size_ = std::max<s64>(stream->tellg(), 0);
    stream->seekg(start);
}

int FileInputStream::read() {
    const int byte = stream_->get();
    if (byte < 0) fail();
    return byte;
}

int FileInputStream::read(char* to, int count) {
    if (count <= 0) return count;
    stream_->read(to, count);
    const auto got = stream_->gcount();
    if (got < count) {
        std::memset(to + got, 0, static_cast<std::size_t>(count - got));
        fail();
    }
    return count;
}

int FileInputStream::position(int offset) {
    if (offset < 0 || offset > size_) fail();
    stream_->clear();  // a stream that has met its end moves no more
    stream_->seekg(std::clamp<s64>(offset, 0, size_));
    return position();
}

int FileInputStream::position() { return static_cast<int>(stream_->tellg()); }

bool FileInputStream::readAll(void* to, std::size_t count) {
    if (stream_->read(static_cast<char*>(to), static_cast<std::streamsize>(count))) return true;
    fail();
    std::memset(to, 0, count);
    return false;
}

u32 FileInputStream::bytesLeft() {
    // tellg() gives -1 once a read has fallen short, so nothing counts as left until
    // position(offset) clears the stream.
    const s64 here = stream_->tellg();
    return here < 0 ? 0 : static_cast<u32>(std::clamp<s64>(size_ - here, 0, UINT32_MAX));
}

ByteArrayInputStream::ByteArrayInputStream(const char* data, int size) : data_(data), size_(std::max(size, 0)) {}

int ByteArrayInputStream::read() {
    if (position_ < size_) return static_cast<u8>(data_[position_++]);
    fail();
    return -1;
}

int ByteArrayInputStream::read(char* to, int count) {
    // position_ stays between 0 and size_, so the upper bound is never negative. With 10 bytes and
    // position 8, a count of 5 copies 2, returns 2 and fails.
    const int there = std::clamp(count, 0, size_ - position_);
    if (there > 0) std::memcpy(to, data_ + position_, static_cast<std::size_t>(there));
    position_ += there;
    if (there < count) fail();
    return there;
}

int ByteArrayInputStream::position(int offset) {
    if (offset < 0 || offset > size_) fail();
    position_ = std::clamp(offset, 0, size_);
    return position_ == size_ ? -1 : position_;
}

bool ByteArrayInputStream::readAll(void* to, std::size_t count) {
    if (count > bytesLeft()) {
        fail();
        std::memset(to, 0, count);
        return false;
    }
    std::memcpy(to, data_ + position_, count);
    position_ += static_cast<int>(count);
    return true;
}
