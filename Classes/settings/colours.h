#pragma once

#include <cstdint>

// The colours that texts have all over the game, as 0xRRGGBB.
inline constexpr int kWarningRed = 0xD86262;
inline constexpr int kParchment = 0xE0D8C7;
inline constexpr int kGoldYellow = 0xF1D955;
inline constexpr int kLeafGreen = 0xA3F08B;
inline constexpr int kSkyBlue = 0x34C1E9;
inline constexpr int kSand = 0xEFD4AA;

/// As the style of a label wants it.
[[nodiscard]] constexpr std::uint32_t opaqueArgb(int rgb) { return 0xFF000000 | static_cast<std::uint32_t>(rgb); }
