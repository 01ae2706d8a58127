#pragma once

#include <array>
#include <vector>

#include "kxtek/graphics/collision_shape.h"

class KXBricks;
struct MapConfig;

/// A tile map of the content editor: layers of equal cells, each showing a brick. Layer 0 lies at the bottom. Cells
/// outside the map show nothing.
class KXMapData {
  public:
    struct Cell {
        s32 tile = -1;  // brick
        s32 flip = 0;   // see stringToTrans
        s32 flag = 0;
    };

    /// Sizes that make no map give an empty one. The brick set is not owned and outlives the map; without one nothing
    /// is drawn.
    KXMapData(const MapConfig& config, const KXBricks* bricks);

    [[nodiscard]] const Cell& getCell(int layer, int col, int row) const;

    [[nodiscard]] const KXBricks* getTiles() const { return bricks_; }
    [[nodiscard]] int getLayerCount() const { return layerCount_; }
    [[nodiscard]] int getCellW() const { return cellW_; }  // pixels
    [[nodiscard]] int getCellH() const { return cellH_; }
    [[nodiscard]] int getWidthBlock() const { return widthBlock_; }  // cells
    [[nodiscard]] int getHeighBlock() const { return heightBlock_; }
    [[nodiscard]] int getWidthPixel() const { return cellW_ * widthBlock_; }
    [[nodiscard]] int getHeighPixel() const { return cellH_ * heightBlock_; }

    /// First and last cells under a rectangle of map pixels, the cell at its far edge included. When there are none,
    /// the last lies before the first.
    struct Region {
        int x0, y0, x1, y1;
        friend bool operator==(const Region&, const Region&) = default;
    };
    [[nodiscard]] Region getCellRegion(float x, float y, float w, float h) const;

    void renderCell(const KXGraphics* graphics, int layer, int col, int row, float x, float y) const;
    /// Draws the cells under a rectangle, with the map's corner at the origin. Returns their number.
    int renderBath(const KXGraphics* graphics, int x, int y, int w, int h) const;

    // Only kept: nothing in the game calls this.
    /// What cells can be for those who walk; those that the file leaves out are rectangles without a category.
    [[nodiscard]] const std::array<CollisionShap, 8>& getBlockTypes() const { return blockTypes_; }

  private:
    const KXBricks* bricks_;
    int cellW_ = 1, cellH_ = 1;
    int layerCount_ = 0, widthBlock_ = 0, heightBlock_ = 0;
    std::vector<Cell> cells_;  // layer by layer, row by row
    std::array<CollisionShap, 8> blockTypes_;
};
