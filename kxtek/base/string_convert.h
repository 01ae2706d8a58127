#pragma once

#include <string>
#include <string_view>

/// One element a code point.
using KXString = std::u32string;

/// UTF-8 to code points and back. Each broken sequence becomes a "?".
class StringConvert {
  public:
    [[nodiscard]] static KXString utf8ToKXString(std::string_view utf8);
    /// Appends `count` bytes from `start` on.
    static void utf8ToKXString(std::string_view utf8, std::size_t start, std::size_t count, KXString& out);
    [[nodiscard]] static std::string kXToUTF8String(const KXString& text);
    /// Appends `count` code points from `start` on.
    static void kXToUTF8String(const KXString& text, std::size_t start, std::size_t count, std::string& out);

    // Only kept: nothing in the game calls these.
    // With a byte-order mark in front: written always, and three bytes dropped unseen when reading.
    [[nodiscard]] static std::string kxStringToUTF8(const KXString& text);
    static void kxStringToUTF8(const KXString& text, std::string& out);
    [[nodiscard]] static KXString utf8StringToKXString(std::string_view utf8);
    static void utf8StringToKXString(std::string_view utf8, KXString& out);
};
