/*
 * Runs the benchmarks with a window, a GL surface and the app package ready, and counts each
 * thread's calls of operator new for allocations(). A process started by OwnProcess does its one
 * piece of work and leaves before any of this is set up.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <cstdlib>
#include <new>

#include "bench/support/allocations.h"
#include "bench/support/own_process.h"
#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/object.h"
#include "engine/files/package.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"
#include "engine/host/window.h"
#include "engine/run/application.h"

namespace {
struct Nothing : engine::Application {
    bool applicationDidFinishLaunching() override { return true; }
};

// One counter a thread, so other threads don't disturb a measurement and no lock is needed.
thread_local std::size_t allocated = 0;
}  // namespace

std::size_t allocations() { return allocated; }

void* operator new(std::size_t size) {
    ++allocated;
    if (void* const memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

// The allocator and the package as the client has them, a GL surface of 960 x 640 with one design unit a pixel, and no
// log lines among the figures.
int main(int argc, char** argv) {
    // The 0 keeps a driver that the caller has already chosen.
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    if (OwnProcess::doWork()) return 0;
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    engine::claimGLThread();
    engine::setLogLevel(engine::LogLevel::Error);
    // Declared before the window and the application, so it is emptied after they are gone.
    const engine::AutoreleasePool pool;
    engine::AppPackage::open(PELK_PACKAGE);
    Nothing application;
    engine::Window window(application);
    if (!window.open(960, 640, true)) return 1;
    engine::gl::setView({0, 0, 960, 640}, {960, 640});
    engine::setProjectionMatrix(engine::Matrix4::orthographic(0, 960, 0, 640, -1024, 1024));
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
