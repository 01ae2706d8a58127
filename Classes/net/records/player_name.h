#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <utility>

#include "kxtek/net/packet_text.h"

/// Plain text on one line, and no longer than this many characters.
[[nodiscard]] std::string oneLine(std::string_view text, std::size_t most);

/// What other players choose or write, in all its forms. It is shown as it stands: markup() doesn't take it.
class PlayerText : public std::string {
  protected:
    PlayerText() = default;
    explicit PlayerText(std::string bounded) : std::string(std::move(bounded)) {}
};

/// What other players choose freely: the names of roles, guilds and stalls. However one arrives, it is one line of
/// bounded length, so that nobody covers the screen of those who see him.
class PlayerName : public PlayerText {
  public:
    static constexpr std::size_t kMostCharacters = 32;

    PlayerName() = default;
    PlayerName(const PacketText& text) : PlayerName(text.bytes()) {}
    template <std::convertible_to<std::string_view> Text>
    PlayerName(const Text& text) : PlayerText(oneLine(text, kMostCharacters)) {}
};

/// What players write at length, as letters, comments and announcements.
class PlayerWords : public PlayerText {
  public:
    static constexpr std::size_t kMostCharacters = 1024;

    PlayerWords() = default;
    PlayerWords(const PacketText& text) : PlayerWords(text.bytes()) {}
    template <std::convertible_to<std::string_view> Text>
    PlayerWords(const Text& text) : PlayerText(bounded(text)) {}

  private:
    static std::string bounded(std::string_view text);
};
