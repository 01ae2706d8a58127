/*
 * Draws parts of a small tile map and compares them with the cells placed one by one on a
 * PlainCanvas. A rectangle in map pixels selects the cells, and each layer refers to bricks by
 * index and to a transform by code. Further tests feed sizes that make no map, leave out the
 * bricks, or give more block types than the map keeps.
 */
#include "kxtek/graphics/map_data.h"

#include "engine/gl/batch.h"
#include "tests/kxtek/graphics/drawing_test.h"

namespace {

constexpr int kCell = 16;

/// Two layers of 10 x 8 cells: the lower one full, the upper one with holes.
MapConfig twoLayers() {
    MapConfig config(1, "map");
    config.xcount = 10;
    config.ycount = 8;
    config.cellw = kCell;
    config.cellh = kCell;
    config.layer_count = 2;
    config.tile_matrix.assign(2, std::vector(8, std::vector<s32>(10)));
    // Both copies are taken while the tiles are still zero, so cells have no transform and no flag
    // unless set below.
    config.flip_matrix = config.flag_matrix = config.tile_matrix;
    for (int row = 0; row < 8; ++row)
        for (int col = 0; col < 10; ++col) {
            config.tile_matrix[0][row][col] = (row + col) % 3;
            // Odd columns of the upper layer hold -1, which means no brick. Even ones show brick
            // 3, mirrored by code 4 in odd rows.
            config.tile_matrix[1][row][col] = col % 2 ? -1 : 3;
            config.flip_matrix[1][row][col] = row % 2 ? 4 : 0;
        }
    return config;
}

class MapDataTest : public DrawingTest {
  protected:
    MapDataTest() { bricks_->init(); }
    // The sheet has to be on disk before init() in the constructor loads the bricks, so it comes
    // first among the members.
    const engine::Ref<engine::Image> sheet_ = newPicture("sheets/set.png", 64, 32);
    const std::vector<KXRect> clips_ = {
        {0, 0, kCell, kCell}, {16, 0, kCell, kCell}, {32, 3, kCell, kCell}, {9, 16, 12, 9}};
    const std::unique_ptr<KXBricks> bricks_ = KXBricks::create(recordOf(clips_), "save://sheets");
};

TEST_F(MapDataTest, DrawsTheCellsUnderARectangle) {
    const MapConfig config = twoLayers();
    const KXMapData map(config, bricks_.get());
    EXPECT_EQ(map.getWidthPixel(), 160);
    EXPECT_EQ(map.getHeighPixel(), 128);
    const struct {
        // Cells run from x / 16 to (x + w) / 16, both included, and stop at the map's borders.
        // From 17 with width 10 that is 1 to 1, from 40 with height 10 it is 2 to 3. In the last
        // case the first column, 12, lies behind the last, 9, so no cell is left.
        int x, y, w, h;
        int x0, y0, x1, y1;  // the cells expected
    } kCases[] = {
        {0, 0, 32, 32, 0, 0, 2, 2},                                        // the cell under the far edge counts
        {17, 40, 10, 10, 1, 2, 1, 3},   {100, 100, 960, 640, 6, 6, 9, 7},  // stops at the map's end
        {-40, -40, 60, 60, 0, 0, 1, 1}, {200, 0, 10, 10, 12, 0, 9, 0},     // beside the map
    };
    for (const auto& c : kCases) {
        PlainCanvas canvas = emptyCanvas();
        int cells = 0;
        // The count goes up for holes too, since renderBath() counts cells visited and not bricks
        // drawn. The first case gives 3 * 3 cells in two layers, so 18.
        for (int layer = 0; layer < 2; ++layer)
            for (int row = c.y0; row <= c.y1; ++row)
                for (int col = c.x0; col <= c.x1; ++col, ++cells) {
                    const s32 tile = config.tile_matrix[layer][row][col];
                    if (tile < 0) continue;
                    const bool mirrored = config.flip_matrix[layer][row][col] == 4;
                    const auto place = [&](KXPoint p) {
                        // A mirrored brick turns within its own width, not the cell's: brick 3 is
                        // 12 wide and still starts at the cell's left edge. The rectangle selects
                        // cells but doesn't shift them, so x and y of the case are missing here.
                        return KXPoint{(mirrored ? clips_[tile].width - p.x : p.x) + col * kCell, p.y + row * kCell};
                    };
                    canvas.draw(*sheet_, clips_[tile], place);
                }
        int drawnCells = 0;
        engine::Batch::resetCounts();
        const auto screen = drawn([&] { drawnCells = map.renderBath(graphics_, c.x, c.y, c.w, c.h); });
        EXPECT_TRUE(canvas.isShownBy(*screen)) << c.x << ", " << c.y;
        EXPECT_EQ(drawnCells, cells);
        EXPECT_LE(engine::Batch::counts().calls, 1u);
    }
}

TEST_F(MapDataTest, SizesThatMakeNoMapGiveAnEmptyOne) {
    const struct {
        s32 cellw, cellh, xcount, ycount;
    } kCases[] = {{0, 16, 10, 8}, {16, -1, 10, 8}, {16, 16, -2147483647, 8}, {2147483647, 16, 10, 8}};
    // Zero, negative and overflowing sizes all end as width 0, and then no cell may be visited.
    for (const auto& c : kCases) {
        MapConfig config = twoLayers();
        config.cellw = c.cellw;
        config.cellh = c.cellh;
        config.xcount = c.xcount;
        config.ycount = c.ycount;
        const KXMapData map(config, bricks_.get());
        EXPECT_EQ(map.getWidthPixel(), 0);
        EXPECT_EQ(map.renderBath(graphics_, 0, 0, 100, 100), 0);
    }
    EXPECT_EQ(KXMapData(twoLayers(), nullptr).renderBath(graphics_, 0, 0, 15, 15), 2) << "cells without bricks";
}

TEST_F(MapDataTest, KeepsEightBlockTypes) {
    MapConfig config = twoLayers();
    for (int i = 0; i < 9; ++i) {  // a ninth was written past the table
        // Type 1 is a rectangle and type 2 a line, so even entries are rectangles and odd ones
        // lines.
        config.type.push_back(i % 2 + 1);
        config.mask.push_back(i);
        config.x1.push_back(30);
        config.y1.push_back(40);
        config.x2.push_back(10);
        config.y2.push_back(5);
    }
    const KXMapData map(config, bricks_.get());
    const CollisionShap& rectangle = map.getBlockTypes()[0];
    // A rectangle's corners are put in order: x from 30 and 10 becomes 10 to 30, y from 40 and 5
    // becomes 5 to 40. A line keeps its ends as given, so its x1 stays 30.
    EXPECT_EQ(rectangle.x1, 10);
    EXPECT_EQ(rectangle.y2, 40);
    const CollisionShap& line = map.getBlockTypes()[7];
    EXPECT_EQ(line.kind, CollisionShap::Line);
    EXPECT_EQ(line.x1, 30);
    EXPECT_EQ(line.mask, 7);
    EXPECT_EQ(KXMapData(twoLayers(), nullptr).getBlockTypes()[3].mask, 0);
}

}  // namespace
