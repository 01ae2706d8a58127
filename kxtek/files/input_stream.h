#pragma once

#include <iosfwd>

#include "kxtek/base/int_types.h"

/// Bytes with a read position. A source never gives more than it holds: what is missing reads as 0 and
/// failed() stays true from then on, so readers ask once, at the end.
class InputStream {
  public:
    virtual ~InputStream() = default;
    /// The next byte, 0 to 255; -1 at the end.
    virtual int read() = 0;
    /// Returns the count that its source reports.
    virtual int read(char* to, int count) = 0;
    /// Moves to an offset from the start and returns the new one.
    virtual int position(int offset) = 0;
    virtual int position() = 0;
    virtual int skip(int count);

    /// All of the bytes or, when fewer are left, none: false and zeros.
    virtual bool readAll(void* to, std::size_t count) = 0;
    /// Counts in files are held against this before anything is sized.
    virtual u32 bytesLeft() = 0;
    [[nodiscard]] bool failed() const { return failed_; }
    /// For readers that meet a value that can't be true.
    void fail() { failed_ = true; }

  private:
    bool failed_ = false;
};

/// Over an open binary stream that outlives it.
class FileInputStream : public InputStream {
  public:
    explicit FileInputStream(std::istream* stream);
    int read() override;
    int read(char* to, int count) override;  // always reports `count`
    int position(int offset) override;
    int position() override;
    bool readAll(void* to, std::size_t count) override;
    u32 bytesLeft() override;

  private:
    std::istream* stream_;
    s64 size_;
};

/// Over bytes that outlive it.
class ByteArrayInputStream : public InputStream {
  public:
    ByteArrayInputStream(const char* data, int size);
    int read() override;
    int read(char* to, int count) override;  // what is there
    int position(int offset) override;       // -1 for the very end
    int position() override { return position_; }
    bool readAll(void* to, std::size_t count) override;
    u32 bytesLeft() override { return static_cast<u32>(size_ - position_); }

  private:
    const char* data_;
    int size_;
    int position_ = 0;
};
