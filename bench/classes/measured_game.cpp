/*
 * Runs a whole game in a process of its own and turns what it finds into counters of a benchmark.
 * Constructing a `MeasuredGame` only registers the benchmark; when that runs, the process calls
 * `play`, the host launches `Measurement`, and this enters the meadow, measures and writes the
 * figures to a text file. The benchmark then reads them back from there. The helpers at the end
 * play frames and read the processor's clocks for the measurements.
 */
#include "bench/classes/measured_game.h"

#include <GLES2/gl2.h>

#include <ctime>
#include <filesystem>
#include <fstream>

#include "Classes/app/app_delegate.h"
#include "Classes/app/main_controller.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/login_data.h"
#include "engine/base/log.h"
#include "engine/gl/witness.h"
#include "engine/host/host.h"
#include "engine/run/director.h"

namespace {

constexpr float kFrameSeconds = 1 / 60.0f;
constexpr u32 kHeroRole = 7;

double microsecondsOn(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) * 1e6 + static_cast<double>(now.tv_nsec) / 1e3;
}

std::string dataFolderOf(const std::string& name) {
    // A package at a/game.pak gives a/measured/NAME; the figures go beside that folder, into
    // a/measured/NAME.txt.
    return std::filesystem::path(PELK_PACKAGE).replace_filename("measured") / name;
}

std::string figuresFileOf(const std::string& name) { return dataFolderOf(name) + ".txt"; }

void enterMeadow() {
    // With no server to tell it, the hero's state is filled in before the scene changes.
    MainController::loginData->roleId = kHeroRole;
    UserData& hero = store();
    hero.unitId = EntityId::createFromType(EntityId::kPlayer) | kHeroRole;
    hero.name = "Rowan";
    hero.level = 30;
    hero.weaponType = 1;
    hero.hp = hero.maxHp = hero.mp = hero.maxMp = 100;
    hero.maxExp = 1000;
    hero.mapId = 102;
    hero.mapResId = 3;
    hero.mapSubKind = 50;
    hero.enterTile = {47, 27};
    MainController::getInstance()->changeScene(GAMESTATE_GAME);
    // Two seconds unpainted let the entry settle, and one painted frame keeps the first painting
    // out of the figures.
    gameFrames(120);
    paintedFrame();
}

class Measurement : public AppDelegate {
  public:
    Measurement(const std::string& name, Figures (*measure)()) : name_(name), measure_(measure) {}

    bool applicationDidFinishLaunching() override {
        if (!AppDelegate::applicationDidFinishLaunching()) return false;
        enterMeadow();
        std::ofstream file(figuresFileOf(name_));
        // `endl` flushes each line, which matters because `_Exit` runs no destructors and would
        // lose what is still buffered.
        for (const auto& [name, value] : measure_()) file << name << ' ' << value << std::endl;
        std::_Exit(0);
    }

  private:
    const std::string name_;
    Figures (*const measure_)();
};

void play(const std::string& name, Figures (*measure)()) {
    engine::setLogLevel(engine::LogLevel::Error);
    std::filesystem::create_directories(dataFolderOf(name));
    std::string arguments[] = {"pelk", "--offscreen", "--package", PELK_PACKAGE, "--data", dataFolderOf(name)};
    char* pointers[std::size(arguments)];
    std::ranges::transform(arguments, pointers, [](std::string& text) { return text.data(); });
    Measurement game(name, measure);
    engine::runHost(std::size(pointers), pointers, game);
    // Comes here only if the host returns without `Measurement` having ended the process.
    std::_Exit(1);
}

}  // namespace

MeasuredGame::MeasuredGame(const std::string& name, Figures (*measure)())
    : process_(name, [name, measure] { play(name, measure); }) {
    // Captures `this`, so the object has to live until the benchmarks have run.
    const auto report = [this, name](benchmark::State& state) {
        for (auto _ : state)
            if (process_.run() == 0) return state.SkipWithError("the game didn't run");
        std::ifstream file(figuresFileOf(name));
        std::string figure;
        // Reads from blank to blank, so the name of a figure mustn't contain one.
        for (double value = 0; file >> figure >> value;) state.counters[figure] = value;
    };
    // One iteration, as each starts a whole game. The time reported is that of the entire run; the
    // results are in the counters.
    benchmark::RegisterBenchmark(name.c_str(), report)->Iterations(1)->Unit(benchmark::kMillisecond);
}

void require(bool holds, const char* claim) {
    if (holds) return;
    engine::logError("it isn't so that %s", claim);
    std::_Exit(1);
}

void gameFrames(int count) {
    engine::gl::painting = false;
    for (int i = 0; i < count; ++i) engine::Director::get().mainLoop(kFrameSeconds);
    engine::gl::painting = true;
}

double paintedFrame() {
    const double start = microsecondsOn(CLOCK_PROCESS_CPUTIME_ID);
    engine::Director::get().mainLoop(kFrameSeconds);
    // Waits inside the clock until the painting is done, so that its cost counts for this frame
    // and not for a later one.
    glFinish();
    return microsecondsOn(CLOCK_PROCESS_CPUTIME_ID) - start;
}

double threadMicroseconds() { return microsecondsOn(CLOCK_THREAD_CPUTIME_ID); }

double medianOf(std::vector<double> values) {
    std::ranges::sort(values);
    // The upper middle of an even count, such as index 75 of 150. There must be at least one
    // value.
    return values[values.size() / 2];
}

void Comparison::addTo(Figures& figures, const std::string& name) const {
    figures[name + "_us"] = ours;
    figures[name + "_yardstick_us"] = yardstick;
    figures[name + "_ratio"] = ratio();
}
