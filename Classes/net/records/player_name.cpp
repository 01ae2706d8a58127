/*
 * Limits text by UTF-8 characters rather than bytes. oneLine also turns control bytes into spaces,
 * while the longer player words keep their line breaks.
 */
#include "Classes/net/records/player_name.h"

#include <algorithm>

#include "engine/base/utf8.h"

namespace {

std::string firstCharacters(std::string_view text, std::size_t most) {
    constexpr std::size_t kLongestCharacter = 4;
    // The byte cut bounds the work on a huge text without losing a wanted character: 32 characters
    // take at most 32 * 4 = 128 bytes.
    return std::string(engine::utf8::firstCharacters(text.substr(0, most * kLongestCharacter), most));
}

}  // namespace

std::string oneLine(std::string_view text, std::size_t most) {
    std::string line = firstCharacters(text, most);
    // The byte has to be unsigned: where char is signed, UTF-8 bytes from 0x80 on would count as
    // negative and become spaces.
    std::ranges::replace_if(
        line, [](unsigned char byte) { return byte < ' '; }, ' ');
    return line;
}

std::string PlayerWords::bounded(std::string_view text) { return firstCharacters(text, kMostCharacters); }
