/*
 * Keeps what a reader finds in one file and whether the file was refused, and makes zeroed grids.
 * A refusal is only a flag, so reading goes on until the reader itself stops.
 */
#include "kxtek/resource/reader_base.h"

#include <utility>

#include "engine/base/log.h"

// "art/hero.bin" gives the folder "art".
KXReaderBase::KXReaderBase(const std::string& path) : name_(path), folder_(path, 0, path.rfind('/')) {}

void KXReaderBase::refuse(const std::string& reason) {
    if (std::exchange(ok_, false)) engine::logWarning("resource file %s is damaged: %s", name_.c_str(), reason.c_str());
}

// std::move is only a cast here, so record.name can still serve as the key.
void KXReaderBase::add(KXImageConfig record) { images_.insert_or_assign(record.name, std::move(record)); }
void KXReaderBase::add(KXSpriteConfig record) {
    sprites_[record.images_name].insert_or_assign(record.name, std::move(record));
}
void KXReaderBase::add(MapConfig record) { maps_[record.images_name].insert_or_assign(record.name, std::move(record)); }
void KXReaderBase::add(KXWorldConfig record) { worlds_.insert_or_assign(record.name, std::move(record)); }

void makeCells(MapConfig& map) {
    // Sides below 0 must not reach the casts, which would make them huge.
    if (cellsOf(map.layer_count, map.ycount, map.xcount) == 0) return;
    const std::vector<s32> row(static_cast<std::size_t>(map.xcount));
    const std::vector<std::vector<s32>> layer(static_cast<std::size_t>(map.ycount), row);
    for (MapConfig::Cube* cube : {&map.tile_matrix, &map.flip_matrix, &map.flag_matrix})
        cube->assign(static_cast<std::size_t>(map.layer_count), layer);
}

void makeTerrain(KXWorldConfig& world) {
    if (cellsOf(world.grid_x_count, world.grid_y_count) == 0) return;
    // One column per x: a grid of 2 by 3 gives terrain[0] and terrain[1] with 3 cells each.
    const std::vector<s32> column(static_cast<std::size_t>(world.grid_y_count));
    world.terrain.assign(static_cast<std::size_t>(world.grid_x_count), column);
}
