#pragma once

#include "Classes/net/records/player_name.h"

/// What the server says with players' names in it, as an invitation or the outcome of a vote. It is one paragraph, and
/// a dialog has room for it.
class PlayerNotice : public PlayerText {
  public:
    static constexpr std::size_t kMostCharacters = 160;

    PlayerNotice() = default;
    PlayerNotice(const PacketText& text) : PlayerNotice(text.bytes()) {}
    template <std::convertible_to<std::string_view> Text>
    PlayerNotice(const Text& text) : PlayerText(oneLine(text, kMostCharacters)) {}
};
