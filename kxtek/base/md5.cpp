#include "kxtek/base/md5.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <fstream>

namespace {

static_assert(std::endian::native == std::endian::little, "MD5 words are read as they lie in memory");

constexpr std::array<u32, 64> kSines = {
    0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
    0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
    0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
    0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
    0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
    0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
    0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
    0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391,
};
constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

/// The running digest of RFC 1321.
class Digest {
  public:
    void add(const u8* data, std::size_t size) {
        length_ += size;
        if (held_ > 0) {
            const std::size_t taken = std::min(size, sizeof block_ - held_);
            std::memcpy(block_ + held_, data, taken);
            held_ += taken;
            data += taken;
            size -= taken;
            if (held_ < sizeof block_) return;
            mix(block_);
            held_ = 0;
        }
        for (; size >= sizeof block_; data += sizeof block_, size -= sizeof block_) mix(data);
        if (size > 0) std::memcpy(block_, data, size);
        held_ = size;
    }

    std::array<u8, 16> finish() {
        static constexpr u8 kPadding[64] = {0x80};
        const u64 bits = length_ * 8;
        add(kPadding, held_ < 56 ? 56 - held_ : 120 - held_);
        add(reinterpret_cast<const u8*>(&bits), sizeof bits);
        return std::bit_cast<std::array<u8, 16>>(state_);
    }

  private:
    template <std::size_t kRound, class Function>
    static void round(u32 (&s)[4], const u32* words, Function function) {
        constexpr std::size_t kSteps[4][2] = {{1, 0}, {5, 1}, {3, 5}, {7, 0}};  // which word comes next
#pragma GCC unroll 16
        for (std::size_t i = 0; i < 16; ++i) {
            const u32 word = words[(i * kSteps[kRound][0] + kSteps[kRound][1]) % 16];
            const u32 sum = s[0] + function(s[1], s[2], s[3]) + word + kSines[kRound * 16 + i];
            s[0] = s[3];
            s[3] = s[2];
            s[2] = s[1];
            s[1] += std::rotl(sum, kShifts[kRound][i % 4]);
        }
    }

    void mix(const u8* block) {
        u32 words[16];
        std::memcpy(words, block, sizeof words);
        u32 s[4] = {state_[0], state_[1], state_[2], state_[3]};
        round<0>(s, words, [](u32 x, u32 y, u32 z) { return z ^ (x & (y ^ z)); });
        round<1>(s, words, [](u32 x, u32 y, u32 z) { return y ^ (z & (x ^ y)); });
        round<2>(s, words, [](u32 x, u32 y, u32 z) { return x ^ y ^ z; });
        round<3>(s, words, [](u32 x, u32 y, u32 z) { return y ^ (x | ~z); });
        for (std::size_t i = 0; i < 4; ++i) state_[i] += s[i];
    }

    std::array<u32, 4> state_ = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    u64 length_ = 0;
    u8 block_[64];
    std::size_t held_ = 0;
};

int lowHexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

}  // namespace

CMD5::CMD5(const u32* words) { std::memcpy(bytes_.data(), words, bytes_.size()); }

CMD5::CMD5(std::string_view digits) {
    for (std::size_t i = 0; i < bytes_.size() && i * 2 < digits.size(); ++i)
        bytes_[i] = static_cast<u8>(_httoi(std::string(digits.substr(i * 2, 2)).c_str()));
}

void CMD5::GenerateMD5(const unsigned char* data, std::size_t length) {
    Digest digest;
    digest.add(data, length);
    bytes_ = digest.finish();
}

void CMD5::GenerateMD5(std::ifstream& file) {
    Digest digest;
    char block[1 << 16];
    do {
        file.read(block, sizeof block);
        digest.add(reinterpret_cast<const u8*>(block), static_cast<std::size_t>(file.gcount()));
    } while (file);
    bytes_ = digest.finish();
}

std::string CMD5::ToString() const {
    std::string text;
    text.reserve(32);
    for (const u8 byte : bytes_) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

CMD5 operator+(const CMD5& a, const CMD5& b) {
    CMD5 sum;
    for (std::size_t i = 0; i < sum.bytes_.size(); ++i) sum.bytes_[i] = a.bytes_[i] ^ b.bytes_[i];
    return sum;
}

std::string getMd5WithString(std::string_view text) {
    CMD5 digest;
    digest.GenerateMD5(reinterpret_cast<const unsigned char*>(text.data()), text.size());
    return digest.ToString();
}

std::string getMd5WithFilePath(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    CMD5 digest;
    digest.GenerateMD5(file);
    return digest.ToString();
}

int CMD5::_httoi(const char* text) {
    if (text[0] == '0' && text[1] == 'X') text += 2;
    u32 value = 0;
    for (int digit; (digit = lowHexDigit(*text)) >= 0; ++text) value = value * 16 + static_cast<u32>(digit);
    return static_cast<int>(value);
}
