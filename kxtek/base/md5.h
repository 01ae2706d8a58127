#pragma once

#include <array>
#include <iosfwd>
#include <string>
#include <string_view>

#include "kxtek/base/int_types.h"

/// An MD5 digest; zero until one is generated.
class CMD5 {
  public:
    CMD5() = default;
    /// Four words in memory order.
    explicit CMD5(const u32* words);
    /// From 32 lower-case hexadecimal digits; what is missing or no such digit counts as 0.
    explicit CMD5(std::string_view digits);

    void GenerateMD5(const unsigned char* data, std::size_t length);
    /// The rest of the open file.
    void GenerateMD5(std::ifstream& file);

    [[nodiscard]] std::string ToString() const;  // 32 lower-case hexadecimal digits
    friend bool operator==(const CMD5&, const CMD5&) = default;
    friend CMD5 operator+(const CMD5& a, const CMD5& b);  // exclusive or, word by word

    /// The leading lower-case hexadecimal digits, behind "0X" if it stands there; 0 when there are none.
    [[nodiscard]] static int _httoi(const char* text);

  private:
    std::array<u8, 16> bytes_{};
};

[[nodiscard]] std::string getMd5WithString(std::string_view text);
/// A plain path, no scheme. Empty when the file can't be opened.
[[nodiscard]] std::string getMd5WithFilePath(const std::string& path);
