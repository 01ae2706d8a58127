/*
 * Reads and blocks single cells of a world's grid, both through one bounds check that gives null
 * outside.
 */
#include "kxtek/resource/world_records.h"

#include <iterator>

namespace {

template <class Terrain>
auto* cellOf(Terrain& terrain, s32 x, s32 y) {
    // The test of x must come first, since y is measured against column x.
    const bool inside = x >= 0 && y >= 0 && x < std::ssize(terrain) && y < std::ssize(terrain[x]);
    return inside ? &terrain[x][y] : nullptr;
}

}  // namespace

s32 KXWorldConfig::getBlockCell(s32 cellX, s32 cellY) const {
    const s32* const cell = cellOf(terrain, cellX, cellY);
    return cell ? *cell : -1;
}

void KXWorldConfig::setBlockCell(s32 cellX, s32 cellY) {
    if (s32* const cell = cellOf(terrain, cellX, cellY)) *cell = -1;
}
