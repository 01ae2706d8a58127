/*
 * Measures what a panel manager adds to the bare surfaces of its panels, both when a panel opens
 * and when ten stand idle. Layer sets up a scene for each benchmark and tears it down at the end,
 * and every panel or surface is built from the same layout file. The managed runs call update
 * before each draw, while the yardsticks only draw. Each manager is declared after its Layer, so
 * it is destroyed before the node it works on.
 */
#include "Classes/ui/panel/menu_manage.h"

#include <benchmark/benchmark.h>

#include <utility>

#include "Classes/ui/panel/menu_controller.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/support/allocations.h"
#include "bench/ui/ui_edit/panel_file.h"
#include "engine/gl/batch.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"

namespace {

using engine::Ref;

TopUIEditNode* openLayout() { return KXUIEditDecode::getInstance()->createFromFile(panelFile()); }

/// A panel of 300 widgets. Each number is a class of its own, for a manager shows but one panel of a class.
template <int Number>
class Panel : public MenuController {
  public:
    Panel() { addChild(openLayout()); }
    void setUIAppearEffect() override { growFromMiddle(); }
};

/// The UI layer on the screen.
class Layer {
  public:
    // The scale of -1 and the shift by 640 turn the y axis round, so that y grows downwards: a
    // child at 0 lies at 640 in the scene and one at 100 lies at 540. One turn of the main loop
    // with no time passing follows the change of scene, before anything is drawn.
    Layer() {
        node_->setScaleY(-1);
        node_->setPosition({0, 640});
        scene_->addChild(node_.get());
        engine::Director::get().replaceScene(scene_.get());
        engine::Director::get().mainLoop(0);
    }
    // The director and the decoder outlive a Layer, so both are cleared here and the next
    // benchmark does not inherit this one's scenes or layouts.
    ~Layer() {
        engine::Director::get().releaseScenes();
        KXUIEditDecode::destoryInstance();
    }
    [[nodiscard]] engine::Node* get() const { return node_.get(); }
    void draw() const {
        scene_->visit();
        engine::Batch::flush();
        glFinish();
    }

  private:
    Ref<engine::Scene> scene_ = engine::Scene::create();
    Ref<engine::Node> node_ = engine::Node::create();
};

void BM_PanelOpensUntilItsFirstFrame(benchmark::State& state) {
    const Layer layer;
    MenuManage panels(layer.get());
    // Held through all rounds, so that pictures shared with this layout need not be loaded anew
    // each time. The yardstick does the same.
    Ref<engine::Node> keepsPictures(openLayout());
    for (auto _ : state) {
        // Drained at the end of each round, after the panel has been taken off the layer, so that
        // panels do not pile up. Both the removal and the draining are part of the measured time,
        // as in the yardstick.
        const engine::AutoreleasePool pool;
        panels.setMenuController(engine::autoreleased(new Panel<0>), false, true);
        panels.update(0);
        layer.draw();
        layer.get()->removeAllChildren();
    }
}
BENCHMARK(BM_PanelOpensUntilItsFirstFrame)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The yardstick: its surface alone. It is seen at once, while a panel begins to grow.
void BM_SurfaceOpensUntilItsFirstFrame(benchmark::State& state) {
    const Layer layer;
    Ref<engine::Node> keepsPictures(openLayout());
    for (auto _ : state) {
        const engine::AutoreleasePool pool;
        layer.get()->addChild(openLayout());
        layer.draw();
        layer.get()->removeAllChildren();
    }
}
BENCHMARK(BM_SurfaceOpensUntilItsFirstFrame)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// All but the front one lie below it. Nothing should be allocated.
void BM_TenPanelsStandIdle(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    const Layer layer;
    MenuManage panels(layer.get());
    // The fold over the comma runs from left to right, so Panel<0> opens first and Panel<9> ends
    // up in front.
    const auto open = [&]<int... Numbers>(std::integer_sequence<int, Numbers...>) {
        (panels.setMenuController(engine::autoreleased(new Panel<Numbers>), false, true), ...);
    };
    open(std::make_integer_sequence<int, 10>());
    // Makes all ten visible, so that as many surfaces are there to be drawn as in the yardstick.
    for (const auto& panel : layer.get()->getChildren()) panel->setVisible(true);
    // Ten steps of 0.1 give the opening effects a second to run before anything is measured.
    for (int i = 0; i < 10; ++i) {
        panels.update(0.1f);
        engine::Director::get().mainLoop(0.1f);
    }
    // The first draw may allocate things that later ones reuse, so it comes before the count is
    // taken.
    layer.draw();
    const std::size_t before = allocations();
    for (auto _ : state) {
        panels.update(1 / 60.0f);
        layer.draw();
    }
    // Divided by the number of rounds: 50 allocations in 100 rounds show as 0.5.
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_TenPanelsStandIdle)->Unit(benchmark::kMicrosecond)->UseRealTime();

/// The yardstick: the same surfaces without panels.
void BM_TenSurfacesStandIdle(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    const Layer layer;
    for (int i = 0; i < 10; ++i) layer.get()->addChild(openLayout());
    layer.draw();
    const std::size_t before = allocations();
    for (auto _ : state) layer.draw();
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_TenSurfacesStandIdle)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
