/*
 * Two functions, one showing a bare SDL window and one running the real application, each end
 * their process themselves through std::_Exit. OwnProcess objects wrap them, and launch() passes
 * the seconds that run() returns to the benchmark as manual time. An exit code of 0 stands for a
 * frame that was shown, 1 for a failure.
 */
#include <GLES2/gl2.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "Classes/app/app_delegate.h"
#include "bench/support/own_process.h"
#include "engine/base/log.h"
#include "engine/host/host.h"
#include "engine/run/director.h"

// From the start of the process to the first frame on the screen, beside an empty window.

namespace {

void showEmptyWindow() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_Window* const window = SDL_CreateWindow("", 0, 0, 960, 640, SDL_WINDOW_OPENGL);
    if (!SDL_GL_CreateContext(window)) std::_Exit(1);
    glClear(GL_COLOR_BUFFER_BIT);
    SDL_GL_SwapWindow(window);
    // Waits until the drawing is done, so that the process doesn't end before its frame is
    // complete.
    glFinish();
    std::_Exit(0);
}

/// Ends when the logo has been shown.
class OneFrame : public AppDelegate {
    bool applicationDidFinishLaunching() override {
        const bool launched = AppDelegate::applicationDidFinishLaunching();
        // Comes after the base class's launch, so that an interval set there doesn't stay in
        // force.
        engine::Director::get().setAnimationInterval(0);
        return launched;
    }
    void onFrame() override {
        AppDelegate::onFrame();
        // The first frame is only counted; the process ends within the second, after the base
        // class has done its part.
        if (++frames_ < 2) return;
        glFinish();
        std::_Exit(0);
    }
    int frames_ = 0;
};

void showLogo() {
    engine::setLogLevel(engine::LogLevel::Error);
    // The array outlives the call of runHost(), whose pointers lead into these strings.
    std::string arguments[] = {"pelk",      "--offscreen",
                               "--package", PELK_PACKAGE,
                               "--data",    std::filesystem::path(PELK_PACKAGE).replace_filename("launch_bench")};
    char* pointers[std::size(arguments)];
    std::transform(std::begin(arguments), std::end(arguments), pointers, [](std::string& text) { return text.data(); });
    OneFrame application;
    engine::runHost(std::size(pointers), pointers, application);
    // Reached only if the host returns before OneFrame has ended the process, so it counts as a
    // failure.
    std::_Exit(1);
}

const OwnProcess kEmptyWindow("empty window", showEmptyWindow);
const OwnProcess kLogo("logo", showLogo);

void launch(benchmark::State& state, const OwnProcess& process) {
    for (auto _ : state) {
        const double seconds = process.run();
        if (seconds == 0) return state.SkipWithError("can't start");
        // Only the process's own seconds count, not what this loop spends around them.
        state.SetIterationTime(seconds);
    }
}
BENCHMARK_CAPTURE(launch, logo, kLogo)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(launch, emptyWindow, kEmptyWindow)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
