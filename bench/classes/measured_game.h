#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "Classes/app/app_delegate.h"
#include "Classes/app/main_controller.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "bench/support/own_process.h"
#include "engine/base/log.h"
#include "engine/host/host.h"
#include "engine/run/director.h"

using Figures = std::map<std::string, double>;

inline void gameFrame() { engine::Director::get().mainLoop(1 / 60.0f); }

/// Of the processor, so that a busy machine disturbs little.
template <class Work>
double microsecondsOf(Work work) {
    const std::clock_t start = std::clock();
    work();
    return static_cast<double>(std::clock() - start) * 1e6 / CLOCKS_PER_SEC;
}

/// The whole game with its hero on the meadow and no server, in a process of its own. What `Measure` finds there become
/// the counters of a benchmark:
///
///     const MeasuredGame<measureRest> kRest("rest");  // static
///     void BM_Rest(benchmark::State& state) { kRest.report(state); }
template <Figures (*Measure)()>
class MeasuredGame {
  public:
    explicit MeasuredGame(const std::string& name) : process_(name, play) {
        place() = std::filesystem::path(PELK_PACKAGE).replace_filename(name + "_bench");
    }

    void report(benchmark::State& state) const {
        for (auto _ : state)
            if (process_.run() == 0) return state.SkipWithError("the game didn't run");
        std::ifstream file(place() + ".txt");
        std::string name;
        for (double value = 0; file >> name >> value;) state.counters[name] = value;
    }

  private:
    struct Game : AppDelegate {
        bool applicationDidFinishLaunching() override {
            if (!AppDelegate::applicationDidFinishLaunching()) return false;
            enterMeadow();
            std::ofstream file(place() + ".txt");
            for (const auto& [name, value] : Measure()) file << name << ' ' << value << std::endl;
            std::_Exit(0);
        }
    };

    static std::string& place() {  // of the game's data, and of the figures beside them
        static std::string path;
        return path;
    }

    static void enterMeadow() {
        store().unitId = EntityId::createFromType(EntityId::kPlayer) | 7;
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
        for (int i = 0; i < 120; ++i) gameFrame();
    }

    static void play() {
        engine::setLogLevel(engine::LogLevel::Error);
        setenv("SDL_AUDIODRIVER", "dummy", 0);
        std::string arguments[] = {"pelk", "--offscreen", "--package", PELK_PACKAGE, "--data", place()};
        char* pointers[std::size(arguments)];
        std::transform(std::begin(arguments), std::end(arguments), pointers,
                       [](std::string& text) { return text.data(); });
        Game game;
        engine::runHost(std::size(pointers), pointers, game);
        std::_Exit(1);
    }

    OwnProcess process_;
};
