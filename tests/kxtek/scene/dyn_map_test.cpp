/*
 * Tile maps are drawn and compared with a PlainCanvas on which the test places the same bricks by
 * plain arithmetic; other tests ask which brick textures are in GL after the camera has moved. A
 * MapConfig from mapOf goes into a KXMapData together with a set of bricks, and a map gets only a
 * pointer to that data. So bricks and data are declared first and outlive the maps.
 */
#include "kxtek/scene/dyn_map.h"

#include <set>

#include "engine/gl/batch.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/scene/dir_game_map.h"
#include "tests/kxtek/scene/scene_test.h"

namespace {

constexpr int kCell = 16;
constexpr int kBricks = 6;

/// `tile(layer, col, row)` says what lies where.
template <class Tile>
MapConfig mapOf(int layers, int columns, int rows, Tile tile) {
    MapConfig config(1, "map");
    config.xcount = columns;
    config.ycount = rows;
    config.cellw = config.cellh = kCell;
    config.layer_count = layers;
    config.tile_matrix.assign(layers, std::vector(rows, std::vector<s32>(columns)));
    // The flips and flags are copied while the tiles are still zero: they get the same shape and
    // stay all zero. Copied after the loop below, they would hold brick numbers.
    config.flip_matrix = config.flag_matrix = config.tile_matrix;
    for (int layer = 0; layer < layers; ++layer)
        for (int row = 0; row < rows; ++row)
            for (int col = 0; col < columns; ++col) config.tile_matrix[layer][row][col] = tile(layer, col, row);
    return config;
}

/// Bricks that each have a texture of their own.
class GameMapTest : public SceneTest {
  protected:
    GameMapTest() {
        KXImageConfig record = recordOf(std::vector(kBricks, KXRect(0, 0, kCell, kCell)));
        record.tile = true;
        for (int i = 0; i < kBricks; ++i)
            pictures_.push_back(newPicture("sheets/set/" + std::to_string(i) + ".png", 20, 20));
        bricks_ = std::make_unique<BricksClips>(record, "save://sheets");
        bricks_->init();
    }

    [[nodiscard]] std::set<int> loaded() const {
        std::set<int> all;
        for (int i = 0; i < kBricks; ++i)
            if (bricks_->getABrick(i)->getGLName()) all.insert(i);
        return all;
    }
    void draws(KXNode& map, int count) {
        drawn([&] {
            for (int i = 0; i < count; ++i) map.visit();
        });
    }
    /// Waits for the worker's pictures.
    void finishLoading() {
        // The wait goes by the state of each brick and not by a number of frames, so no test
        // depends on how fast the worker is.
        for (int i = 0; i < kBricks; ++i)
            while (bricks_->getABrick(i)->isAsyncLoading()) frames(1);
    }

    std::vector<engine::Ref<engine::Image>> pictures_;
    std::unique_ptr<BricksClips> bricks_;
};

TEST_F(GameMapTest, TheCameraStaysOnTheMap) {
    const KXMapData data(mapOf(1, 50, 125, [](int, int, int) { return 0; }), bricks_.get());  // 800 x 2000
    KXDynMap map(&data, 960, 640);
    const auto corner = [&map] { return KXPoint{map.getMapCamera().x, map.getMapCamera().y}; };
    // The view of 960 is cut to the map's 800. That leaves only 0 for x, while y can go up to 2000
    // - 640 = 1360, so (500, 1500) below ends at (0, 1360).
    EXPECT_EQ(map.getMapCamera(), KXRect(0, 0, 800, 640));
    map.locateCamera(500, 1500);
    EXPECT_EQ(corner(), (KXPoint{0, 1360}));
    map.locateCamera(-20, -20);
    EXPECT_EQ(corner(), (KXPoint{0, 0}));
    map.setCameraSize(300, 300);
    map.moveCamera(10, 20);
    map.moveCamera(10, -50);
    EXPECT_EQ(corner(), (KXPoint{20, 0}));
}

// Also between two pixels.
TEST_F(GameMapTest, ShowsEveryPixelUnderItsCamera) {
    const auto tile = [](int layer, int col, int row) { return layer ? (col + row) % 3 - 1 : (col * row) % kBricks; };
    const KXMapData data(mapOf(2, 12, 12, tile), bricks_.get());
    // The map is 192 pixels wide and high, so a view of 100 x 90 can go as far as (92, 102) and
    // none of these places is clamped.
    const KXPoint cameras[] = {{0, 0}, {31.5f, 15.25f}, {32, 48}};
    for (const KXPoint camera : cameras) {
        KXDynMap map(&data, 100, 90);
        map.locateCamera(camera.x, camera.y);
        PlainCanvas canvas = emptyCanvas();
        for (int layer = 0; layer < 2; ++layer)
            for (int col = 0; col < 12; ++col)
                for (int row = 0; row < 12; ++row) {
                    const int brick = tile(layer, col, row);
                    const KXPoint corner =
                        KXPoint{static_cast<float>(col * kCell), static_cast<float>(row * kCell)} - camera;
                    // Cells are expected whole: with the camera at 0, column 6 starts at 96 and is
                    // drawn up to 112, past the view's 100.
                    const bool shown = corner.x > -kCell && corner.y > -kCell && corner.x <= 100 && corner.y <= 90;
                    if (brick < 0 || !shown) continue;
                    canvas.draw(*pictures_[brick], {0, 0, kCell, kCell}, [corner](KXPoint p) { return p + corner; });
                }
        EXPECT_TRUE(canvas.isShownBy(*drawn([&] { map.visit(); }))) << camera.x;
    }
}

TEST_F(GameMapTest, EqualBricksAreOneCall) {
    // From one column to the next the brick goes up by one (7 % 6), so each layer in view has all
    // six. The layers may not be mixed, hence six calls for each of the two.
    const auto tile = [](int layer, int col, int row) { return (layer + col * 7 + row * 3) % kBricks; };
    const KXMapData data(mapOf(2, 100, 80, tile), bricks_.get());
    KXDynMap map(&data, 256, 256);
    map.locateCamera(500, 400);
    engine::Batch::resetCounts();
    draws(map, 1);
    EXPECT_EQ(engine::Batch::counts().calls, 2u * kBricks);
    EXPECT_EQ(engine::Batch::counts().quads, static_cast<unsigned>(map.getAllNodesCount()));
    // Columns 31 to 47 lie under x 500 to 756. Rows 25 to 40 fill y 400 to 656 exactly, but row
    // 41, which only touches the edge, counts too: 17 each way.
    EXPECT_EQ(map.getAllNodesCount(), 2 * 17 * 17);
}

// Bricks that reach over their cells cover those before them.
TEST_F(GameMapTest, LargeBricksLieInTheOrderOfTheCells) {
    KXImageConfig record = recordOf({{0, 0, 20, 20}, {0, 0, 20, 20}});
    record.tile = true;
    BricksClips large(record, "save://sheets");
    large.init();
    // Each brick reaches 4 pixels into the cells to its right and below. Gathering equal bricks
    // would draw cell (1, 1) with brick 0 before cell (0, 1) with brick 1, and the strip where
    // they meet would show the wrong one.
    const KXMapData data(mapOf(1, 6, 6, [](int, int col, int row) { return (col + row) % 2; }), &large);
    KXDynMap map(&data, 6 * kCell, 6 * kCell);
    PlainCanvas canvas = emptyCanvas();
    for (int col = 0; col < 6; ++col)
        for (int row = 0; row < 6; ++row)
            canvas.draw(*pictures_[(col + row) % 2], {0, 0, 20, 20}, [col, row](KXPoint p) {
                return p + KXPoint{static_cast<float>(col * kCell), static_cast<float>(row * kCell)};
            });
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] { map.visit(); })));
}

// Columns of brick 0 to 5, ten cells each; an upper layer shows brick 5 at the very left.
TEST_F(GameMapTest, KeepsTheTexturesNearItsCamera) {
    const KXMapData data(
        mapOf(2, 10 * kBricks, 4, [](int layer, int col, int) { return layer ? (col ? -1 : 5) : col / 10; }),
        bricks_.get());
    KXDynMap map(&data, 8 * kCell, 4 * kCell);
    map.locateCamera(0, 0);
    draws(map, 10);
    EXPECT_EQ(loaded().size(), std::size_t{kBricks}) << "the first draws change nothing";
    // The eleventh draw is the first that frees textures. Bricks 0 and 5 are in sight, and 1 is
    // kept as it was there already; the last step below jumps to the same place and does not fetch
    // it.
    draws(map, 1);
    EXPECT_EQ(loaded(), (std::set{0, 1, 5}));
    const struct {
        float column;
        std::set<int> atOnce, later;
    } kSteps[] = {
        {1, {0, 1, 5}, {0, 1, 5}},                           // at the border of two regions nothing is thrown away
        {3.5f, {0, 1}, {0, 1}},    {11, {0, 1}, {0, 1, 2}},  // what comes into sight next is fetched ahead
        {12, {1, 2}, {1, 2}},      {11.5f, {1, 2}, {1, 2}}, {40, {4}, {3, 4}},  // after a jump nothing is missing
        {0, {0, 5}, {0, 5}},
    };
    for (const auto& step : kSteps) {
        // Moving the camera has to load what is in sight by itself, before any draw. Only what
        // lies near may wait for the worker: at column 40 brick 4 is there at once and 3 follows.
        map.locateCamera(step.column * kCell, 0);
        EXPECT_EQ(loaded(), step.atOnce) << step.column;
        finishLoading();
        EXPECT_EQ(loaded(), step.later) << step.column;
    }
    map.setDynamic(false);
    map.locateCamera(30 * kCell, 0);
    EXPECT_EQ(loaded(), (std::set{0, 5}));
}

// A ground and the map on it may use one set of bricks.
TEST_F(GameMapTest, ShowsABrickThatAnotherMapHasFreed) {
    const KXMapData data(mapOf(1, 10 * kBricks, 4, [](int, int col, int) { return col / 10; }), bricks_.get());
    KXDynMap ground(&data, 8 * kCell, 4 * kCell);
    KXDynMap upper(&data, 8 * kCell, 4 * kCell);
    // Both maps must be past their first ten draws, or the jump of the upper one would free
    // nothing. The ground's camera stays where it is, so its next draw has to notice by itself
    // that brick 0 is gone.
    draws(ground, 11);
    draws(upper, 11);
    upper.locateCamera(50 * kCell, 0);
    ASSERT_FALSE(loaded().contains(0));
    draws(ground, 1);
    EXPECT_TRUE(loaded().contains(0));
}

TEST_F(GameMapTest, PlainRenderersStandOnWholePixels) {
    const KXMapData data(mapOf(1, 8, 8, [](int, int col, int row) { return (col + row) % kBricks; }), bricks_.get());
    PlainCanvas canvas = emptyCanvas();
    // The camera's 16.5 counts as 17, so columns 1 to 5 cover x from -1 to 78, and rows 0 to 4
    // cover y from 0 to 79.
    canvas.fill(0, 0, 78, 79, {0, 0, 0, 1});  // nothing shines through
    for (int col = 1; col < 6; ++col)
        for (int row = 0; row < 5; ++row)
            canvas.draw(*pictures_[(col + row) % kBricks], {0, 0, kCell, kCell}, [col, row](KXPoint p) {
                return p + KXPoint{static_cast<float>(col * kCell - 17), static_cast<float>(row * kCell)};
            });
    KXDirGameMap map(&data, 4 * kCell, 4 * kCell);
    map.locateCamera(16.5f, 0);
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] { map.visit(); })));

    KXBufferMap buffered(&data, 4 * kCell, 4 * kCell);
    canvas = emptyCanvas();
    canvas.outline(10, 20, 10 + 4 * kCell, 20 + 4 * kCell, {0.63f, 0.94f, 0.54f, 1});
    buffered.setPosition(10.5f, 20.5f);  // lines are a pixel wide: now they fill one
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] { buffered.visit(); })));
}

}  // namespace
