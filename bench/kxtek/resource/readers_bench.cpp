#include <benchmark/benchmark.h>
#include <tinyxml.h>

#include <cstring>
#include <memory>

#include "engine/files/package.h"
#include "kxtek/resource/binary_reader.h"

// The sample's scene from memory: its binary form, beside a bare parser over its XML form, which has yet to make sense
// of what it parsed, and beside a copy of the bytes.

namespace {

std::string sceneIn(const std::string& form) {
    const auto bytes = engine::AppPackage::read("v2q/scene/scene_000001/output/scene." + form);
    return {bytes->begin(), bytes->end()};
}

void readBinary(benchmark::State& state) {
    const std::string file = sceneIn("xml.bin");
    for (auto _ : state) {
        const YQBNReader reader(file.data(), static_cast<u32>(file.size()), "scene.xml.bin");
        if (reader.getMaps().size() != 2) state.SkipWithError("the scene has two maps");
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * file.size()));
}
BENCHMARK(readBinary);

void parseXmlWithoutReading(benchmark::State& state) {
    const std::string file = sceneIn("xml");
    for (auto _ : state) {
        TiXmlDocument document;
        document.SetTabSize(0);
        document.Parse(file.c_str());
        if (!document.RootElement()) state.SkipWithError("the scene is a document");
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * file.size()));
}
BENCHMARK(parseXmlWithoutReading);

void copyBinary(benchmark::State& state) {
    const std::string file = sceneIn("xml.bin");
    for (auto _ : state) {
        const auto copy = std::make_unique_for_overwrite<char[]>(file.size());
        std::memcpy(copy.get(), file.data(), file.size());
        benchmark::DoNotOptimize(copy.get());
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * file.size()));
}
BENCHMARK(copyBinary);

}  // namespace
