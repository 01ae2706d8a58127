#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Classes/social/gifts/red_packet.h"
#include "kxtek/base/int_types.h"

/// The text of chat lines: as it travels, and as rich text shows it.
///
/// A line has faces ("/" and a code of two characters) and links (`<l color="ffa3f08b" link="ird=7|">[Sword]</l>`). The
/// wire knows no escapes, so what a player wrote is taken apart here and only then becomes markup.
namespace chatMarkup {

/// The system may use any markup. Of a player's only well-formed links count; all else shows as it was typed.
enum class Author { System, Player };

/// The codes after the faces stand for what was inserted into the input.
enum Code { kFaceCount = 20, kItemCode = 20, kPetCode, kPlaceCode };

/// What is shown of a player's line, so that none can fill a list.
inline constexpr std::size_t kMostCharacters = 400;

/// The number of the code that begins here with its "/"; -1 when none does.
[[nodiscard]] int codeAt(std::string_view text, std::size_t place);
[[nodiscard]] std::string typedCode(int number);

// Pieces of markup, which may follow each other inside an element.
[[nodiscard]] std::string plainRun(std::string_view text);
[[nodiscard]] std::string picture(const std::string& file);
[[nodiscard]] std::string face(int number);

/// A received text as such pieces.
[[nodiscard]] std::string parseContent(const std::string& text, Author author);
/// One element around a content, with the end of the line.
[[nodiscard]] std::string getContentString(const std::string& content, int rgb, int fontSize);
/// Without its tags, its faces and its button, for the banner.
[[nodiscard]] std::string removeTextFlag(std::string_view text);

/// What a player has typed, for the wire: his own tags go out as the words between them, or others would take them for
/// links.
[[nodiscard]] std::string typedWords(std::string text);
/// Tells the item links whose server has the item.
void insertLogicId(std::string& content, s32 logicId);
/// Of a link's pairs, each "key=value|". The key has its "="; empty when no pair begins with it.
[[nodiscard]] std::string linkValue(std::string_view link, std::string_view key);
/// The red packet that a received text offers. A player's text offers one only with its own element.
[[nodiscard]] RedPacket redPacketOf(const std::string& text, Author author);

struct VoiceTag {
    std::string file;
    std::string seconds;
    std::string text;  // what was said, if it has been written down
    friend bool operator==(const VoiceTag&, const VoiceTag&) = default;
};
[[nodiscard]] std::string formatVoiceContent(const VoiceTag& voice);
/// None unless the text has a whole tag with a file and a length.
[[nodiscard]] std::optional<VoiceTag> parseVoiceChatContent(std::string_view text);

}  // namespace chatMarkup
