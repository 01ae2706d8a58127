/*
 * Turns bytes into base64 text and back, and scrambles bytes by modular powers. The base64 pair
 * shares the alphabet, where a character's position is its value.
 */
#include "kxtek/base/encodings.h"

namespace {
constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string base64Encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::string_view group = bytes.substr(i, 3);
        u32 bits = 0;
        for (std::size_t k = 0; k < 3; ++k) bits = bits << 8 | (k < group.size() ? static_cast<u8>(group[k]) : 0u);
        // A group of n bytes gives n + 1 digits and the rest is padding: the single byte 0x41
        // becomes 0x410000, whose first two digits are both 16, so "QQ==".
        for (std::size_t k = 0; k < 4; ++k) text += k <= group.size() ? kAlphabet[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string base64Decode(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3 + 2);
    u32 bits = 0;
    int waiting = 0;
    for (const char c : text) {
        const std::size_t value = kAlphabet.find(c);
        if (value == std::string_view::npos) break;
        bits = bits << 6 | static_cast<u32>(value);
        waiting += 6;
        if (waiting < 8) continue;
        waiting -= 8;
        // Bits already written still stand above the new byte; the cast cuts them off.
        bytes += static_cast<char>(bits >> waiting);
    }
    return bytes;
}

std::string rsaEncrypt(u32 exponent, u32 modulus, std::string_view bytes) {
    std::string result;
    if (modulus == 0) return result;
    for (const char c : bytes) {
        // Modulus 1 must give 0 even for exponent 0.
        u64 power = 1 % modulus;
        u64 square = static_cast<u8>(c) % modulus;
        for (u32 bits = exponent; bits > 0; bits >>= 1) {
            // Both factors are below 2^32, so the product fits 64 bits.
            if (bits & 1) power = power * square % modulus;
            square = square * square % modulus;
        }
        for (int shift = 0; shift < 32; shift += 8) result += static_cast<char>(power >> shift);
    }
    return result;
}
