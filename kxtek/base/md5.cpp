/*
 * Computes MD5 digests through OpenSSL and converts them from and to hexadecimal text. Both
 * GenerateMD5 methods feed a local Digest, the one for files block by block, and replace the
 * stored bytes with what finish returns. The two free functions wrap this for a text and for a
 * file.
 */
#include "kxtek/base/md5.h"

#include <openssl/evp.h>

#include <cstring>
#include <fstream>
#include <memory>

namespace {

/// A running digest. All zeros where the library has no MD5.
class Digest {
  public:
    // After one failure further data is ignored and finish gives zeros.
    void add(const u8* data, std::size_t size) { ok_ = ok_ && EVP_DigestUpdate(context_.get(), data, size); }

    std::array<u8, 16> finish() {
        std::array<u8, 16> bytes{};
        if (ok_) EVP_DigestFinal_ex(context_.get(), bytes.data(), nullptr);
        return bytes;
    }

  private:
    // Must be declared before ok_, whose initializer uses it.
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), EVP_MD_CTX_free};
    bool ok_ = context_ && EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr);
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
        // The last read comes up short, so its real length counts: 70000 bytes are added as 65536
        // and 4464. An empty file adds nothing and gives the digest of no data.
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
    // A lower-case "0x" isn't skipped: its 0 is a digit and the x ends the number, so the result
    // is 0.
    if (text[0] == '0' && text[1] == 'X') text += 2;
    // Unsigned, so that more than eight digits push out the highest ones instead of overflowing an
    // int.
    u32 value = 0;
    for (int digit; (digit = lowHexDigit(*text)) >= 0; ++text) value = value * 16 + static_cast<u32>(digit);
    return static_cast<int>(value);
}
