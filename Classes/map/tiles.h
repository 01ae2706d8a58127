#pragma once

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

// Maps count pixels from their upper left corner, y down, and are cut into square tiles.

inline constexpr int kTileSize = 32;

/// A cell of the terrain with any of these bits can't be walked on.
inline constexpr s32 kBlockedCell = 0x00FF0000;
[[nodiscard]] constexpr bool isBlockedCell(s32 cell) { return (cell & kBlockedCell) != 0; }

/// Cut toward zero: the 31 pixels left of the map count for its first column.
[[nodiscard]] constexpr int tileOfPixel(float pixel) { return static_cast<int>(pixel / kTileSize); }

[[nodiscard]] constexpr engine::Point tileCorner(int x, int y) {
    return {static_cast<float>(x * kTileSize), static_cast<float>(y * kTileSize)};
}

[[nodiscard]] constexpr engine::Point tileCentre(int x, int y) {
    return {static_cast<float>(x * kTileSize + kTileSize / 2), static_cast<float>(y * kTileSize + kTileSize / 2)};
}
