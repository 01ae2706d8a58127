#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Texts in UTF-8, damaged ones too: none of these reads outside the text. Places are bytes.
namespace engine::utf8 {

struct Character {
    char32_t code;     // U+FFFD when it isn't whole
    std::size_t size;  // at least 1
    bool whole;
};
/// The one that begins at a place inside the text.
[[nodiscard]] Character characterAt(std::string_view text, std::size_t place);
[[nodiscard]] std::u32string decoded(std::string_view text);

/// Of characters.
[[nodiscard]] std::size_t count(std::string_view text);
[[nodiscard]] std::string_view firstCharacters(std::string_view text, std::size_t count);
/// At most so many, cut between two characters.
[[nodiscard]] std::string_view firstBytes(std::string_view text, std::size_t size);
[[nodiscard]] std::size_t startOfLastCharacter(std::string_view text);  // 0 in an empty one

}  // namespace engine::utf8
