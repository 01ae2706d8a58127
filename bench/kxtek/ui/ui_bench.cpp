/*
 * Measures the component tree in two ways: drawing a scrolled list, beside its visible rows alone,
 * and finding the component under a touch. component() and row() build autoreleased nodes, so each
 * benchmark opens a pool first. Stage puts a UIStage into a running scene and turns its y axis
 * downwards; it is declared after the pool and therefore goes before the pool is emptied.
 */
#include <benchmark/benchmark.h>

#include "engine/gl/batch.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/panel_container.h"
#include "kxtek/ui/scroll_node.h"
#include "kxtek/ui/stage.h"

namespace {

using engine::autoreleased;
using engine::Ref;

constexpr float kRowHeight = 50;

UIBaseComponent* component(u16 width, u16 height, KXPoint place) {
    auto* const made = autoreleased(new UIBaseComponent(width, height));
    made->setPosition(place);
    made->setEnable(true, 0, false);
    made->setBaseRect(UIBaseRect::createWithColor({0.2f, 0.4f, 0.6f, 1}, {}));
    return made;
}

/// A row as lists have them: a picture, two fields and a button.
UIBaseComponent* row(int index) {
    // Rows lie 50 apart without gaps, row 3 at y = 150. With its four parts a row makes five
    // components.
    UIBaseComponent* const made = component(400, 50, {0, kRowHeight * static_cast<float>(index)});
    for (const float x : {2.0f, 60.0f, 180.0f, 300.0f}) made->addChild(component(46, 46, {x, 2}));
    return made;
}

class Stage {
  public:
    Stage() {
        flipped_->setScaleY(-1);
        // Scaling by -1 and moving up by 640 puts y = 0 of the stage at the top edge: a point at y
        // = 5 lands at 640 - 5 = 635.
        flipped_->setPosition({0, 640});
        flipped_->addChild(stage_.get());
        scene_->addChild(flipped_.get());
        engine::Director::get().replaceScene(scene_.get());
        // One turn of the loop with no time passed, before anything is measured.
        engine::Director::get().mainLoop(0);
    }
    ~Stage() { engine::Director::get().releaseScenes(); }
    UIStage* operator->() { return stage_.get(); }
    void draw() {
        scene_->visit();
        engine::Batch::flush();
        // Waits for GL, so that the time of a frame includes its rendering.
        glFinish();
    }

  private:
    Ref<engine::Scene> scene_ = engine::Scene::create();
    Ref<engine::Node> flipped_ = engine::Node::create();
    Ref<UIStage> stage_ = Ref<UIStage>::adopt(new UIStage);
};

void BM_ListIsDrawn(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    Stage stage;
    auto* const list = autoreleased(new KXUIScrollNode(400, 500));
    const int rows = static_cast<int>(state.range(0));
    for (int i = 0; i < rows; ++i) list->getPanContainer()->addChild(row(i));
    // Comes after the rows are added, as the bounds depend on them, and before the camera is
    // placed.
    list->resetBounds();
    stage->addChild(list);
    // A third of the way down, rows are cut at both edges. With 20 rows the window spans 333.3 to
    // 833.3, which touches rows 6 to 16, eleven in all; with 2000 rows it touches 666 to 676,
    // eleven again.
    list->setCameraAt(0, kRowHeight * static_cast<float>(rows) / 3, false);
    for (auto _ : state) stage.draw();
}
BENCHMARK(BM_ListIsDrawn)->Arg(20)->Arg(2000)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The yardstick: the rows of the window alone, visited by hand.
void BM_VisibleRowsAreDrawn(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    Stage stage;
    // Eleven, to match the rows that the list's window touches.
    for (int i = 0; i < 11; ++i) stage->addChild(row(i));
    for (auto _ : state) stage.draw();
}
BENCHMARK(BM_VisibleRowsAreDrawn)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// A panel of 1000 components, four deep; the touch lies on the one that is asked last.
void BM_TouchFindsItsNode(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    Stage stage;
    UIBaseComponent* const panel = component(960, 640, {});
    stage->addChild(panel);
    for (int i = 0; i < 9; ++i) {
        UIBaseComponent* const group = component(960, 60, {0, 64.0f * static_cast<float>(i)});
        panel->addChild(group);
        for (int k = 0; k < 22; ++k) {
            UIBaseComponent* const cell = component(40, 60, {42.0f * static_cast<float>(k), 0});
            group->addChild(cell);
            // The tree holds 1 + 9 + 9 * 22 + 9 * 22 * 4 = 1000 components, and siblings never
            // overlap.
            for (int m = 0; m < 4; ++m) cell->addChild(component(40, 14, {0, 15.0f * static_cast<float>(m)}));
        }
    }
    engine::TouchDispatcher& touches = engine::Director::get().touches();
    for (auto _ : state) {
        // On the stage this is (5, 5), inside the first group, its first cell and that cell's
        // first part.
        touches.touchDown(0, {5, 635});
        touches.touchUp(0, {5, 635});
    }
}
BENCHMARK(BM_TouchFindsItsNode)->Unit(benchmark::kMicrosecond);

}  // namespace
