#pragma once

#include <SDL.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/object.h"
#include "engine/files/package.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"
#include "engine/gl/surface.h"

// The main program of a layer's benchmarks: bench/<layer>/main_bench.cpp includes it, and no other file does. Every
// benchmark finds a GL surface of 960 x 640 with one design unit a pixel, the app package open and an object pool.
int main(int argc, char** argv) {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);  // as the client does: a software renderer maps a lot anew each frame
    engine::claimGLThread();
    engine::setLogLevel(engine::LogLevel::Warning);
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_Window* const window = SDL_CreateWindow("bench", 0, 0, 960, 640, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    if (!window || !SDL_GL_CreateContext(window)) {
        engine::logError("no GL surface: %s", SDL_GetError());
        return 1;
    }
    engine::restoreGL();
    engine::gl::setView({0, 0, 960, 640}, {960, 640});
    engine::setProjectionMatrix(engine::Matrix4::orthographic(0, 960, 0, 640, -1024, 1024));
    engine::AppPackage::open(PELK_PACKAGE);

    const engine::AutoreleasePool pool;
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
