/*
 * Turns a map record into one flat array of cells and draws those under a rectangle. The
 * constructor fills the array in the order that getCell computes its index for. getCellRegion
 * turns pixels into a range of cells, which renderBath walks layer by layer from the bottom,
 * leaving each cell to renderCell and the brick set.
 */
#include "kxtek/graphics/map_data.h"

#include <algorithm>
#include <cmath>

#include "kxtek/graphics/bricks.h"
#include "kxtek/resource/records.h"

namespace {

constexpr int kLongestSide = 1 << 24;  // pixels; beyond it floats skip some

// Dividing the limit avoids a product that could overflow: cells of 16 pixels allow 1048576 of
// them.
bool makesASide(int cell, int count) { return cell > 0 && count > 0 && count <= kLongestSide / cell; }

}  // namespace

KXMapData::KXMapData(const MapConfig& config, const KXBricks* bricks) : bricks_(bricks) {
    // Done before the sizes are checked, so an empty map has its block types too.
    for (std::size_t i = 0; i < std::min(blockTypes_.size(), config.type.size()); ++i) {
        const auto make =
            config.type[i] == 1 ? CollisionShap::createRectCollisionWithPoint : CollisionShap::createLineCollsion;
        blockTypes_[i] = make(config.mask[i], config.x1[i], config.y1[i], config.x2[i], config.y2[i]);
    }
    // Leaves the cell size at 1, which keeps the divisions in getCellRegion valid, and the counts
    // at 0.
    if (!makesASide(config.cellw, config.xcount) || !makesASide(config.cellh, config.ycount)) return;
    cellW_ = config.cellw;
    cellH_ = config.cellh;
    layerCount_ = config.layer_count;
    widthBlock_ = config.xcount;
    heightBlock_ = config.ycount;
    for (int layer = 0; layer < layerCount_; ++layer) {
        for (int row = 0; row < heightBlock_; ++row) {
            for (int col = 0; col < widthBlock_; ++col)
                cells_.push_back({config.tile_matrix[layer][row][col], config.flip_matrix[layer][row][col],
                                  config.flag_matrix[layer][row][col]});
        }
    }
}

const KXMapData::Cell& KXMapData::getCell(int layer, int col, int row) const {
    static const Cell none;
    const bool inside =
        layer >= 0 && layer < layerCount_ && col >= 0 && col < widthBlock_ && row >= 0 && row < heightBlock_;
    // With 3 columns and 2 rows, layer 1, row 1, column 2 is (1 * 2 + 1) * 3 + 2 = 11. The leading
    // factor makes the sum std::size_t instead of int.
    return inside ? cells_[(std::size_t{1} * layer * heightBlock_ + row) * widthBlock_ + col] : none;
}

KXMapData::Region KXMapData::getCellRegion(float x, float y, float w, float h) const {
    // Clamped before the cast, so that each value, and the sum of two, at most 2e9, fits an int.
    const auto pixels = [](float value) { return static_cast<int>(std::ceil(std::clamp(value, -1e9f, 1e9f))); };
    const int left = pixels(x);
    const int top = pixels(y);
    // Cells 16 wide, x 20 and w 30 give columns 20 / 16 = 1 to 50 / 16 = 3.
    return {std::max(0, left / cellW_), std::max(0, top / cellH_),
            std::min(widthBlock_ - 1, (left + pixels(w)) / cellW_),
            std::min(heightBlock_ - 1, (top + pixels(h)) / cellH_)};
}

void KXMapData::renderCell(const KXGraphics* graphics, int layer, int col, int row, float x, float y) const {
    const Cell& cell = getCell(layer, col, row);
    if (bricks_) bricks_->render(graphics, cell.tile, x, y, cell.flip);
}

int KXMapData::renderBath(const KXGraphics* graphics, int x, int y, int w, int h) const {
    const Region region =
        getCellRegion(static_cast<float>(x), static_cast<float>(y), static_cast<float>(w), static_cast<float>(h));
    // Counts visited cells, also those that show nothing.
    int count = 0;
    for (int layer = 0; layer < layerCount_; ++layer) {
        for (int col = region.x0; col <= region.x1; ++col) {
            for (int row = region.y0; row <= region.y1; ++row, ++count)
                renderCell(graphics, layer, col, row, static_cast<float>(col * cellW_),
                           static_cast<float>(row * cellH_));
        }
    }
    return count;
}
