/*
 * Walks UTF-8 by telling the bytes that start a character from those that continue one. Counting
 * looks at starts only, so a stray continuation byte adds nothing there, while decoding gives it a
 * U+FFFD of its own.
 */
#include "engine/base/utf8.h"

#include <algorithm>

namespace engine::utf8 {
namespace {

constexpr char32_t kReplacement = 0xFFFD;

bool startsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

}  // namespace

Character characterAt(std::string_view text, std::size_t place) {
    const auto first = static_cast<unsigned char>(text[place]);
    if (first < 0x80) return {first, 1, true};
    // A stray continuation byte gets 0, which `size` never equals, so it comes out as not whole.
    const std::size_t wanted = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
    // Keeps the lead byte's payload: for 0xE2 `wanted` is 3, the mask 0x7F >> 3 = 0x0F, and the
    // code begins as 2.
    char32_t code = first & (0x7Fu >> wanted);
    std::size_t size = 1;
    // Stops before the next start, so a cut-off character doesn't swallow its neighbour.
    for (; size < wanted && place + size < text.size() && !startsCharacter(text[place + size]); ++size)
        code = code << 6 | (text[place + size] & 0x3Fu);
    return {size == wanted ? code : kReplacement, size, size == wanted};
}

std::u32string decoded(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (std::size_t place = 0; place < text.size();) {
        const Character character = characterAt(text, place);
        characters.push_back(character.code);
        place += character.size;
    }
    return characters;
}

std::size_t count(std::string_view text) {
    return static_cast<std::size_t>(std::count_if(text.begin(), text.end(), startsCharacter));
}

std::string_view firstCharacters(std::string_view text, std::size_t count) {
    std::size_t end = 0;
    while (end < text.size() && (!startsCharacter(text[end]) || count-- > 0)) ++end;
    return text.substr(0, end);
}

std::string_view firstBytes(std::string_view text, std::size_t size) {
    if (text.size() <= size) return text;
    // Looks one byte past the limit, to see whether a character ends exactly there. The bytes 61
    // C3 A9 with size 2 have their last start at 1, which leaves 61.
    return text.substr(0, startOfLastCharacter(text.substr(0, size + 1)));
}

std::size_t startOfLastCharacter(std::string_view text) {
    const auto last = std::find_if(text.rbegin(), text.rend(), startsCharacter);
    return last == text.rend() ? 0 : static_cast<std::size_t>(text.rend() - last) - 1;
}

}  // namespace engine::utf8
