/*
 * Converts between UTF-8 bytes and code points, one element at a time. The decoder keeps the bits
 * gathered so far and the number of bytes still missing; the encoder derives the length of a
 * sequence from the size of the code. The versions with a range append to what the caller passes,
 * and the others build on them. Those with a byte-order mark replace the output instead.
 */
#include "kxtek/base/string_convert.h"

#include "kxtek/base/int_types.h"

namespace {

constexpr char32_t kBroken = U'?';
constexpr std::string_view kMark = "\xEF\xBB\xBF";

/// What the first byte of a sequence says: how many follow, and its own bits. Up to 0xFC; no sequence
/// starts with more.
struct Lead {
    int following;
    u32 bits;
};
// Expects a byte from 0xC0 on, so testing the upper ends is enough.
Lead readLead(u8 byte) {
    if (byte < 0xE0) return {1, byte & 0x1Fu};
    if (byte < 0xF0) return {2, byte & 0x0Fu};
    if (byte < 0xF8) return {3, byte & 0x07u};
    return {4, byte & 0x03u};
}

void appendUtf8(std::string& out, u32 code) {
    if (code < 0x80) {
        out += static_cast<char>(code);
        return;
    }
    if (code >= 0x80000000) {
        out += static_cast<char>(kBroken);
        return;
    }
    int following = 1;
    // Each further byte adds five bits to what fits: two bytes end below 0x800, three below
    // 0x10000, four below 0x200000.
    for (u32 limit = 0x800; code >= limit && following < 5; limit <<= 5) ++following;
    // One leading 1 for each byte of the sequence: 0xE0 with two following, so 0x20AC becomes E2
    // 82 AC.
    const u32 mark = 0xFF00u >> (following + 1) & 0xFF;
    out += static_cast<char>(mark | code >> (6 * following));
    while (following-- > 0) out += static_cast<char>(0x80 | (code >> (6 * following) & 0x3F));
}

}  // namespace

KXString StringConvert::utf8ToKXString(std::string_view utf8) {
    KXString text;
    utf8ToKXString(utf8, 0, utf8.size(), text);
    return text;
}

void StringConvert::utf8ToKXString(std::string_view utf8, std::size_t start, std::size_t count, KXString& out) {
    if (start >= utf8.size()) return;
    u32 code = 0;
    int missing = 0;
    for (const char c : utf8.substr(start, count)) {
        const u8 byte = static_cast<u8>(c);
        if (byte < 0x80) {
            if (missing > 0) out += kBroken;
            missing = 0;
            out += byte;
        } else if (byte < 0xC0) {
            // Without a lead byte before it these bits don't matter, as the next lead sets the
            // code anew.
            code = code << 6 | (byte & 0x3Fu);
            if (missing == 0)
                out += kBroken;
            else if (--missing == 0)
                out += static_cast<char32_t>(code);
        } else if (byte <= 0xFC) {
            const Lead lead = readLead(byte);
            missing = lead.following;
            code = lead.bits;
        } else {
            missing = 0;
            out += kBroken;
        }
    }
    // The text, or the asked range, ended within a sequence.
    if (missing > 0) out += kBroken;
}

std::string StringConvert::kXToUTF8String(const KXString& text) {
    std::string utf8;
    kXToUTF8String(text, 0, text.size(), utf8);
    return utf8;
}

void StringConvert::kXToUTF8String(const KXString& text, std::size_t start, std::size_t count, std::string& out) {
    if (start >= text.size()) return;
    for (const char32_t code : std::u32string_view(text).substr(start, count)) appendUtf8(out, code);
}

std::string StringConvert::kxStringToUTF8(const KXString& text) {
    std::string utf8;
    kxStringToUTF8(text, utf8);
    return utf8;
}

void StringConvert::kxStringToUTF8(const KXString& text, std::string& out) {
    out = kMark;
    kXToUTF8String(text, 0, text.size(), out);
}

KXString StringConvert::utf8StringToKXString(std::string_view utf8) {
    KXString text;
    utf8StringToKXString(utf8, text);
    return text;
}

void StringConvert::utf8StringToKXString(std::string_view utf8, KXString& out) {
    out.clear();
    // A text no longer than the mark gives an empty result; the count reaches beyond the end and
    // is cut by substr.
    utf8ToKXString(utf8, kMark.size(), utf8.size(), out);
}
