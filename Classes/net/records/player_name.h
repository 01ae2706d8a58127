#pragma once

#include <concepts>
#include <string>
#include <string_view>

class NetDataPackage;

/// Plain text on one line, and no longer than this many characters.
[[nodiscard]] std::string oneLine(std::string_view text, std::size_t most);

/// What other players choose freely: the names of roles, guilds and stalls. However one arrives, it is one line of
/// bounded length, so that nobody covers the screen of those who see him.
class PlayerName : public std::string {
  public:
    static constexpr std::size_t kMostCharacters = 32;

    PlayerName() = default;
    template <std::convertible_to<std::string_view> Text>
    PlayerName(const Text& text) : std::string(oneLine(text, kMostCharacters)) {}
    void read(NetDataPackage* package);
};
