#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/object.h"
#include "engine/files/package.h"

// The allocator and the package as the client has them, and no log lines among the figures.
int main(int argc, char** argv) {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    engine::claimGLThread();
    engine::setLogLevel(engine::LogLevel::Error);
    const engine::AutoreleasePool pool;
    engine::AppPackage::open(PELK_PACKAGE);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
