#include "Classes/ui/util/kx_util_ext.h"

#include <benchmark/benchmark.h>

#include "kxtek/files/ini.h"

// A value of "config/willback.ini": as panels ask for it, beside a look into the parsed file and beside reading the
// file each time.

namespace {

void configString(benchmark::State& state) {
    const engine::AutoreleasePool frame;
    for (auto _ : state)
        benchmark::DoNotOptimize(KXUtilExt::getInstance()->getStringByConfig("willback", "BIGTEAM", "use", "no"));
}
BENCHMARK(configString);

void valueOfParsedFile(benchmark::State& state) {
    IniSimpleToolA file;
    file.LoadFile("config/willback.ini");
    for (auto _ : state) benchmark::DoNotOptimize(std::string(file.GetValue("BIGTEAM", "use", "no")));
}
BENCHMARK(valueOfParsedFile);

void valueOfFileReadAnew(benchmark::State& state) {
    for (auto _ : state) {
        IniSimpleToolA file;
        file.LoadFile("config/willback.ini");
        benchmark::DoNotOptimize(std::string(file.GetValue("BIGTEAM", "use", "no")));
    }
}
BENCHMARK(valueOfFileReadAnew);

}  // namespace
