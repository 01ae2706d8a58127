/*
 * Times reading single files by name from an app package of a thousand deflated entries, and zlib
 * inflating one such text that is already in memory. textOf gives both the same bytes for the same
 * size, and both count bytes after inflation, so their rates can be compared directly.
 */
#include "engine/files/package.h"

#include <benchmark/benchmark.h>
#include <minizip/zip.h>
#include <zlib.h>

#include <filesystem>
#include <random>

// Reading from the package, beside plain inflation of the same data in memory.

namespace {

engine::Bytes textOf(std::size_t size) {
    static const char* const kWords[] = {"<node ",         "x=\"12\" ", "y=\"640\" ",
                                         "name=\"list\" ", "/>\n",      "width=\"96\" "};
    std::mt19937 random(1);
    engine::Bytes text;
    // Adding 0 or 1 to each character keeps the words from repeating exactly, so deflate has some
    // work to do. The fixed seed gives the same text each time, and the resize cuts off what the
    // last word has too much.
    while (text.size() < size)
        for (const char* c = kWords[random() % 6]; *c; ++c)
            text.push_back(static_cast<std::uint8_t>(*c + random() % 2));
    text.resize(size);
    return text;
}

void readPackage(benchmark::State& state) {
    const std::string path = (std::filesystem::temp_directory_path() / "pelk-package-bench.zip").string();
    const engine::Bytes text = textOf(static_cast<std::size_t>(state.range(0)));
    const zipFile zip = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
    for (int i = 0; i < 1000; ++i) {
        const zip_fileinfo info{};
        const std::string name = "assets/file" + std::to_string(i);
        zipOpenNewFileInZip(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
        zipWriteInFileInZip(zip, text.data(), static_cast<unsigned>(text.size()));
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
    // Opening a package replaces the one in use. The usual one is opened again at the end, before
    // the made file is removed.
    const std::string usual = engine::AppPackage::path();
    engine::AppPackage::open(path);
    int i = 0;
    for (auto _ : state) benchmark::DoNotOptimize(engine::AppPackage::read("file" + std::to_string(i++ % 1000)));
    state.SetBytesProcessed(state.iterations() * state.range(0));
    engine::AppPackage::open(usual);
    std::filesystem::remove(path);
}
BENCHMARK(readPackage)->Arg(1000)->Arg(100000);

void inflateInMemory(benchmark::State& state) {
    const engine::Bytes text = textOf(static_cast<std::size_t>(state.range(0)));
    engine::Bytes packed(compressBound(text.size()));
    // Holds the room in the buffer before compress() and the length of the packed data after it,
    // which uncompress() needs.
    uLongf packedSize = packed.size();
    compress(packed.data(), &packedSize, text.data(), text.size());
    for (auto _ : state) {
        engine::Bytes out(text.size());
        uLongf size = out.size();
        uncompress(out.data(), &size, packed.data(), packedSize);
        benchmark::DoNotOptimize(out);
    }
    state.SetBytesProcessed(state.iterations() * state.range(0));
}
BENCHMARK(inflateInMemory)->Arg(1000)->Arg(100000);

}  // namespace
