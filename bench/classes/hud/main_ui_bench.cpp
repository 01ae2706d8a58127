// A frame of the meadow at rest with the HUD, beside the same without it; and the HUD built anew. The game runs in a
// process of its own, which leaves its figures in a file.

#include "Classes/hud/main_ui.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>

#include "Classes/app/app_delegate.h"
#include "Classes/app/main_controller.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "bench/support/allocations.h"
#include "bench/support/own_process.h"
#include "engine/base/log.h"
#include "engine/gl/batch.h"
#include "engine/host/host.h"
#include "engine/nodes/census.h"
#include "engine/run/director.h"

namespace {

const std::filesystem::path kHudBenchData = std::filesystem::path(PELK_PACKAGE).replace_filename("hud_bench");
const std::filesystem::path kHudFigures = kHudBenchData.string() + ".txt";

struct HudCost {
    double microseconds = 0;  // the median, of all threads: the driver's may do the drawing
    double allocations = 0;
    double drawCalls = 0;
};

template <class Work>
HudCost costOf(int times, Work work) {
    std::vector<double> durations;
    durations.reserve(static_cast<std::size_t>(times));
    const std::size_t allocatedBefore = allocations();
    for (int i = 0; i < times; ++i) {
        engine::Batch::resetCounts();
        const std::clock_t start = std::clock();
        work();
        durations.push_back(static_cast<double>(std::clock() - start) * 1e6 / CLOCKS_PER_SEC);
    }
    std::sort(durations.begin(), durations.end());
    return {durations[durations.size() / 2], static_cast<double>(allocations() - allocatedBefore) / times,
            static_cast<double>(engine::Batch::counts().calls)};
}

void hudBenchFrame() {
    engine::Director::get().mainLoop(1 / 60.0f);
    glFinish();
}

void enterMeadow() {
    store().unitId = u64{EntityId::kPlayer} << 56 | 7;
    store().name = "Rowan";
    store().level = 30;
    store().weaponType = 1;
    store().hp = store().maxHp = store().mp = store().maxMp = 100;
    store().maxExp = 1000;
    store().mapId = 102;
    store().mapResId = 3;
    store().mapSubKind = 50;
    store().enterTile = {47, 27};
    MainController::getInstance()->changeScene(GAMESTATE_GAME);
    costOf(600, hudBenchFrame);
}

class HudMeasurement : public AppDelegate {
    bool applicationDidFinishLaunching() override {
        if (!AppDelegate::applicationDidFinishLaunching()) return false;
        enterMeadow();
        if (!MainUI::getInstance()) return false;
        const std::size_t renderedBefore = engine::countRenderedLabels();
        const HudCost with = costOf(300, hudBenchFrame);
        const std::size_t rendered = engine::countRenderedLabels() - renderedBefore;
        const engine::Ref<MainUI> hud(MainUI::getInstance());
        hud->removeFromParent();
        const HudCost without = costOf(300, hudBenchFrame);
        const HudCost built = costOf(20, [] {
            const engine::AutoreleasePool pool;
            MainUI::node()->init();
        });
        std::ofstream figures(kHudFigures);
        figures << "frame_us " << with.microseconds << " map_alone_us " << without.microseconds << " ratio "
                << with.microseconds / without.microseconds << " hud_allocations "
                << with.allocations - without.allocations << " hud_draw_calls " << with.drawCalls - without.drawCalls
                << " rendered_texts " << rendered << " build_us " << built.microseconds << std::endl;
        std::_Exit(0);
    }
};

void measureHud() {
    engine::setLogLevel(engine::LogLevel::Error);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    std::string arguments[] = {"pelk", "--offscreen", "--package", PELK_PACKAGE, "--data", kHudBenchData};
    char* pointers[std::size(arguments)];
    std::transform(std::begin(arguments), std::end(arguments), pointers, [](std::string& text) { return text.data(); });
    HudMeasurement application;
    engine::runHost(std::size(pointers), pointers, application);
    std::_Exit(1);
}

const OwnProcess kHudAtRest("HUD at rest", measureHud);

void hudAtRest(benchmark::State& state) {
    for (auto _ : state)
        if (kHudAtRest.run() == 0) return state.SkipWithError("the game didn't run");
    std::ifstream figures(kHudFigures);
    std::string name;
    for (double value = 0; figures >> name >> value;) state.counters[name] = value;
}
BENCHMARK(hudAtRest)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
