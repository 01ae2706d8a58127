#include "kxtek/graphics/map_data.h"

#include <algorithm>
#include <cmath>

#include "kxtek/graphics/bricks.h"

namespace {

constexpr int kLongestSide = 1 << 24;  // pixels; beyond it floats skip some

bool makesASide(int cell, int count) { return cell > 0 && count > 0 && count <= kLongestSide / cell; }

}  // namespace

KXMapData::KXMapData(const KXBricks* bricks, int cellW, int cellH, int layerCount, int widthBlock, int heightBlock)
    : bricks_(bricks) {
    if (layerCount < 1 || !makesASide(cellW, widthBlock) || !makesASide(cellH, heightBlock)) return;
    cellW_ = cellW;
    cellH_ = cellH;
    layerCount_ = layerCount;
    widthBlock_ = widthBlock;
    heightBlock_ = heightBlock;
    cells_.resize(std::size_t{1} * layerCount * widthBlock * heightBlock);
}

/// The number of all cells for one outside the map.
std::size_t KXMapData::indexOf(int layer, int col, int row) const {
    const bool inside =
        layer >= 0 && layer < layerCount_ && col >= 0 && col < widthBlock_ && row >= 0 && row < heightBlock_;
    return inside ? (std::size_t{1} * layer * heightBlock_ + row) * widthBlock_ + col : cells_.size();
}

void KXMapData::fillTMap(int layer, int col, int row, s32 tile, s32 flip, s32 flag) {
    const std::size_t index = indexOf(layer, col, row);
    if (index < cells_.size()) cells_[index] = {tile, flip, flag};
}

const KXMapData::Cell& KXMapData::getCell(int layer, int col, int row) const {
    static const Cell none;
    const std::size_t index = indexOf(layer, col, row);
    return index < cells_.size() ? cells_[index] : none;
}

void KXMapData::defineBlockType(int index, int kind, s32 mask, s32 x1, s32 y1, s32 x2, s32 y2) {
    if (index < 0 || index >= static_cast<int>(blockTypes_.size())) return;
    const auto make = kind == 1 ? CollisionShap::createRectCollisionWithPoint : CollisionShap::createLineCollsion;
    blockTypes_[index] =
        make(mask, static_cast<float>(x1), static_cast<float>(y1), static_cast<float>(x2), static_cast<float>(y2));
}

KXMapData::Region KXMapData::getCellRegion(float x, float y, float w, float h) const {
    const auto pixels = [](float value) { return static_cast<int>(std::ceil(std::clamp(value, -1e9f, 1e9f))); };
    const int left = pixels(x);
    const int top = pixels(y);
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
