#pragma once

#include <concepts>
#include <string>
#include <utility>

#include "Classes/net/records/player_name.h"

/// What the server itself says. It may have markup, so nothing of a player's turns into it.
class ServerText : public std::string {
  public:
    ServerText() = default;
    ServerText(const PacketText& text) : std::string(text.bytes()) {}
    ServerText(std::string text) : std::string(std::move(text)) {}
    ServerText(const char* text) : std::string(text) {}
    template <std::derived_from<PlayerText> Text>
    ServerText(const Text&) = delete;
};
