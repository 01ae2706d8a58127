/*
 * Times frames of KXDynMap seen through a window of 960 x 640. Ground makes a two-layer map from
 * eight tiles by formula; it is drawn with a moving camera and compared with a fixed set of quads
 * sent in one GL call. BM_MapPan instead widens a map from the scene's resources and travels along
 * it, noting the slowest frame and the most memory held. A frame moves the camera, visits the map,
 * flushes the batch and then waits for GL.
 */
#include "kxtek/scene/dyn_map.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <memory>
#include <vector>

#include "engine/base/gl_thread.h"
#include "engine/gl/batch.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/resource/res_manager.h"
#include "kxtek/resource/resource_unit.h"
#include "kxtek/texture/texture_2d_ext.h"

// A window onto a map of two layers, beside the same quads in one plain GL call.

namespace {

constexpr int kCell = 32;
constexpr int kColumns = 4;  // of bricks in the picture, the sample's lotus of 128 x 64

// Gives 0 to 7 for arguments that are not negative: layer 1, column 2, row 3 make 3 + 10 + 21 =
// 34, so tile 2. Neighbours in a row or column and cells above each other always differ, as 5, 7
// and 3 are no multiples of 8.
int tileAt(int layer, int col, int row) { return (layer * 3 + col * 5 + row * 7) % 8; }

struct Ground {
    Ground(int columns, int rows) {
        KXImageConfig images(0, "lotus");
        images.output_file = "png";
        // Tile 5 lies at x = 1 * 32 and y = 1 * 32.
        for (int i = 0; i < 8; ++i) {
            images.x.push_back(i % kColumns * kCell);
            images.y.push_back(i / kColumns * kCell);
            images.width.push_back(kCell);
            images.height.push_back(kCell);
        }
        bricks = std::make_unique<BricksGroup>(images, "textures/plain");
        bricks->init();
        MapConfig config(0, "ground");
        config.xcount = columns;
        config.ycount = rows;
        config.cellw = config.cellh = kCell;
        config.layer_count = 2;
        config.tile_matrix.assign(2, std::vector(rows, std::vector<s32>(columns)));
        // Copied while the tiles are still zero, so flips and flags stay zero in the right shape.
        // After the loop below they would take over the tile numbers.
        config.flip_matrix = config.flag_matrix = config.tile_matrix;
        for (int layer = 0; layer < 2; ++layer)
            for (int row = 0; row < rows; ++row)
                for (int col = 0; col < columns; ++col) config.tile_matrix[layer][row][col] = tileAt(layer, col, row);
        map = std::make_unique<KXMapData>(config, bricks.get());
    }
    // Declared before map, which is given a bare pointer to it, and so destroyed after it.
    std::unique_ptr<BricksGroup> bricks;
    std::unique_ptr<KXMapData> map;
};

/// The camera moves on by 3 pixels a frame, to the map's end and back.
void BM_MapFrame(benchmark::State& state) {
    const Ground ground(static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
    KXDynMap map(ground.map.get(), 960, 640);
    float step = 3;
    for (auto _ : state) {
        const float before = map.getMapCamera().x;
        map.moveCamera(step, step / 2);
        // A move that leaves x as it was means the edge is reached, so the way is turned. With 100
        // columns the map is 3,200 pixels wide and the camera has 2,240 to go, about 747 frames.
        // Only x decides; y follows at half the step.
        if (map.getMapCamera().x == before) step = -step;
        map.visit();
        engine::Batch::flush();
        glFinish();
    }
    state.counters["cells"] = map.getAllNodesCount();
}
BENCHMARK(BM_MapFrame)->Args({100, 80})->Args({400, 320})->Unit(benchmark::kMicrosecond)->UseRealTime();

void BM_MapFrameInOnePlainCall(benchmark::State& state) {
    const Ground ground(100, 80);
    std::vector<float> corners;  // x, y, s, t
    // Both limits are included: 31 columns and 21 rows, since a window that is not aligned to the
    // cells touches one more than the 30 x 20 that fill it. Two layers make 1,302 quads, or 7,812
    // vertices.
    for (int layer = 0; layer < 2; ++layer)
        for (int col = 0; col <= 960 / kCell; ++col)
            for (int row = 0; row <= 640 / kCell; ++row)
                for (const int corner : {0, 1, 2, 2, 1, 3}) {
                    const int tile = tileAt(layer, col, row);
                    const int right = corner % 2;
                    const int down = corner / 2;
                    corners.push_back(static_cast<float>((col + right) * kCell));
                    corners.push_back(static_cast<float>((row + down) * kCell));
                    // The picture holds 4 x 2 tiles. The lower right corner of tile 5 gives s = (1
                    // + 1) / 4 = 0.5 and, by whole-number division of the tile, t = (1 + 1) / 2 =
                    // 1.
                    corners.push_back(static_cast<float>(tile % kColumns + right) / kColumns);
                    corners.push_back(static_cast<float>(tile / kColumns + down) / 2);
                }
    // The vertices were built before the loop and do not move, so only the GL calls and the
    // drawing are timed.
    for (auto _ : state) {
        engine::Program::named(engine::Program::kPositionTextureColor)->use();
        engine::gl::bindTexture(ground.bricks->getKXTextuer()->getGLName());
        engine::gl::enableAttributes(1u << engine::gl::kPositionAttribute | 1u << engine::gl::kTexCoordAttribute);
        const GLsizei stride = 4 * sizeof(float);
        glVertexAttribPointer(engine::gl::kPositionAttribute, 2, GL_FLOAT, GL_FALSE, stride, corners.data());
        glVertexAttribPointer(engine::gl::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, stride, corners.data() + 2);
        glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(corners.size() / 4));
        glFinish();
    }
}
BENCHMARK(BM_MapFrameInOnePlainCall)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// What this thread has worked: others on the machine don't count.
double threadSeconds() {
    timespec time{};
    // Time that the thread spends asleep is left out as well.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

/// A long way over land whose bricks are large pictures of their own. What comes into sight is read from the package
/// meanwhile, unless everything stays loaded.
void BM_MapPan(benchmark::State& state) {
    YQResManager resources;
    const KXResourceUnit* const scene = resources.addResource("v2q/scene/scene_000001/output/scene.xml.bin");
    // A copy, so the changes below do not touch the map held by the resources.
    MapConfig config = *scene->getSetMap("sky");
    const s32 bricks = scene->getImages(config.images_name)->getCount();
    config.xcount = 200;
    config.tile_matrix[0].resize(config.ycount);
    for (auto& row : config.tile_matrix[0]) {
        row.resize(config.xcount);
        // Each brick fills two columns: with three bricks the row reads 0, 0, 1, 1, 2, 2, 0. The
        // image set must not be empty, or this would divide by zero.
        for (s32 col = 0; col < config.xcount; ++col) row[col] = col / 2 % bricks;
    }
    // The assignment gives both matrices the new width. The flips of the first layer are then set
    // to zero; the flags stay as copied.
    config.flip_matrix = config.flag_matrix = config.tile_matrix;
    for (auto& row : config.flip_matrix[0]) std::fill(row.begin(), row.end(), 0);
    const KXMapData data(config, scene->getImages(config.images_name));
    KXDynMap map(&data, 960, 640);
    map.setDynamic(state.range(0) != 0);
    // Some frames go by untimed, so that what the first sight of the map costs does not count as
    // the worst frame.
    for (int i = 0; i < 12; ++i) map.visit();
    engine::Batch::flush();
    glFinish();

    double worst = 0;
    u64 peak = 0;
    for (auto _ : state) {
        const double start = threadSeconds();
        // Runs inside the measured part, so work handed to this thread counts towards the frame
        // that has to do it.
        engine::runPostedWork();
        map.moveCamera(8, 0);
        map.visit();
        engine::Batch::flush();
        glFinish();
        // Keeps the single slowest frame, which the average over thousands would hide.
        worst = std::max(worst, threadSeconds() - start);
        peak = std::max(peak, scene->getMemSize());
    }
    state.counters["worst_ms"] = worst * 1000;
    state.counters["peak_MiB"] = static_cast<double>(peak) / (1 << 20);
}
// 4000 frames at 8 pixels ask for 32,000 pixels of travel. The number is fixed so that both
// settings cover the same way and their worst frame and peak can be compared.
BENCHMARK(BM_MapPan)
    ->ArgName("dynamic")
    ->Arg(1)
    ->Arg(0)
    ->Iterations(4000)
    ->Unit(benchmark::kMicrosecond)
    ->UseRealTime();

}  // namespace
