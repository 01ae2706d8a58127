/*
 * Times kxStringFormat on a short path and on a longer piece of markup, each beside snprintf,
 * which writes the same text to a buffer on the stack and copies it into a std::string. A number
 * goes up in every round, so no text is made twice in a run.
 */
#include "kxtek/base/string_format.h"

#include <benchmark/benchmark.h>

#include <cstdio>

// Filled placeholders beside snprintf into a string of its own.

namespace {

void kxFormatPath(benchmark::State& state) {
    int role = 1000000;
    for (auto _ : state) benchmark::DoNotOptimize(kxStringFormat("save://{0%d}/FirstAction.ini", ++role));
}
BENCHMARK(kxFormatPath);

void snprintfPath(benchmark::State& state) {
    int role = 1000000;
    for (auto _ : state) {
        char buffer[2048];
        std::snprintf(buffer, sizeof buffer, "save://%d/FirstAction.ini", ++role);
        benchmark::DoNotOptimize(std::string(buffer));
    }
}
BENCHMARK(snprintfPath);

// Each placeholder holds the index of its argument and a printf conversion. The first round gives
// <font color=FFE080>Lotus Lantern</font> x1 (12.5%), where snprintf needs %% for the last sign.
void kxFormatMarkup(benchmark::State& state) {
    const std::string name = "Lotus Lantern";
    int count = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            kxStringFormat("<font color={0%06X}>{1%s}</font> x{2%d} ({3%.1f}%)", 0xFFE080, name, ++count, 12.5));
}
BENCHMARK(kxFormatMarkup);

void snprintfMarkup(benchmark::State& state) {
    const std::string name = "Lotus Lantern";
    int count = 0;
    for (auto _ : state) {
        char buffer[2048];
        std::snprintf(buffer, sizeof buffer, "<font color=%06X>%s</font> x%d (%.1f%%)", 0xFFE080, name.c_str(), ++count,
                      12.5);
        benchmark::DoNotOptimize(std::string(buffer));
    }
}
BENCHMARK(snprintfMarkup);

}  // namespace
