/*
 * Writes the same 5,000 contents into a zip package and a patch file, then times loads from each
 * beside bare library or system calls. The archives are made once, at first use, and the patch
 * store is loaded with them. Names that begin with "packaged/" are only in the zip, plain ones
 * only in the patch, so the name decides which store a load is about. loadInTurn opens the package
 * and picks the files for every benchmark.
 */
#include "kxtek/files/load_data.h"

#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <minizip/unzip.h>
#include <minizip/zip.h>
#include <unistd.h>

#include <cstring>
#include <filesystem>
#include <fstream>

#include "bench/support/made_files.h"
#include "engine/files/package.h"
#include "kxtek/base/md5.h"
#include "kxtek/files/patch_file.h"

// Loads by name among 5,000 files of 4 KB: from the app package beside a bare zip library that opens, looks up and
// reads; from the patch store beside a read of bytes whose place is known.

namespace {

constexpr int kFiles = 5000;
constexpr int kSize = 4096;

std::string nameOf(int i) { return "config/bench/file" + std::to_string(i) + ".ini"; }
/// Compresses to a third, as configuration does.
std::string contentOf(int i) {
    std::string content;
    // The file's number is the seed, so a file has the same content in both archives. The u32
    // wraps around as it is multiplied, and the resize cuts the last line at 4,096 bytes.
    for (u32 value = static_cast<u32>(i); content.size() < kSize; value = value * 1664525 + 1013904223)
        content += "key" + std::to_string(value >> 24) + "=" + std::to_string(value >> 20 & 0xFF) + "\n";
    content.resize(kSize);
    return content;
}

// Owns the folder with both files. writePatch must come before the load, which reads its file; it
// also sets dataStart_.
class Archives {
  public:
    Archives() {
        writePackage();
        writePatch();
        getFileSystem()->load(patch().c_str());
    }
    [[nodiscard]] std::string package() const { return folder_.path() + "package.zip"; }
    [[nodiscard]] std::string patch() const { return folder_.path() + "all.patch"; }
    [[nodiscard]] s64 dataStart() const { return dataStart_; }

  private:
    void writePackage() const {
        const zipFile zip = zipOpen64(package().c_str(), APPEND_STATUS_CREATE);
        for (int i = 0; i < kFiles; ++i) {
            const std::string content = contentOf(i);
            zipOpenNewFileInZip(zip, ("assets/packaged/" + nameOf(i)).c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr,
                                Z_DEFLATED, 6);
            zipWriteInFileInZip(zip, content.data(), kSize);
            zipCloseFileInZip(zip);
        }
        zipClose(zip, nullptr);
    }
    void writePatch() {
        std::string index;
        std::string data;
        for (int i = 0; i < kFiles; ++i) {
            const std::string name = "/" + nameOf(i);
            // The first number is the file's offset from the start of the data, taken before its
            // content is added: file 3 lies at 12,288.
            index += std::string(16, '\0') + raw(s32(data.size())) + raw(s32{kSize}) + raw(s64{1}) + text(name) +
                     text(getMd5WithString(name)) + text("");
            data += contentOf(i);
        }
        const std::string body = "KXEN" + raw(s32{kFiles}) + index + "KXTR";
        // The 16 bytes in front are "KXHD", a four-byte zero and the eight-byte end. That end is
        // the size of the whole file, with four bytes for "KXED".
        dataStart_ = static_cast<s64>(16 + body.size());
        const s64 end = dataStart_ + static_cast<s64>(data.size()) + 4;
        // The stream is a temporary, so the file is written out and closed at the end of this
        // statement, before the constructor loads it.
        std::ofstream(patch(), std::ios::binary) << "KXHD" << raw(0) << raw(end) << body << data << "KXED";
    }

    ScratchFolder folder_;
    s64 dataStart_ = 0;
};

const Archives& archives() {
    static const Archives all;
    return all;
}

template <class Load>
void loadInTurn(benchmark::State& state, Load load) {
    // Also makes the archives if nothing has asked for them yet, before the clock starts.
    engine::AppPackage::open(archives().package());
    int i = 0;
    // 1237 shares no factor with 5000, so each file has its turn before one comes again, and
    // neighbours in the archive don't follow each other: 1237, 2474, 3711, 4948, 1185.
    for (auto _ : state) load(i = (i + 1237) % kFiles);
    state.SetItemsProcessed(state.iterations());
    engine::AppPackage::open(PELK_PACKAGE);  // for the benchmarks that follow
}

void loadFromPackage(benchmark::State& state) {
    loadInTurn(state, [](int i) { benchmark::DoNotOptimize(LoadedFile("packaged/" + nameOf(i)).size()); });
}
BENCHMARK(loadFromPackage);

void bareZipLibrary(benchmark::State& state) {
    loadInTurn(state, [](int i) {
        char buffer[kSize];
        // Opened again for each load, so the time includes reading the zip's directory as well as
        // the search for the name.
        const unzFile zip = unzOpen64(archives().package().c_str());
        unzLocateFile(zip, ("assets/packaged/" + nameOf(i)).c_str(), 1);
        unzOpenCurrentFile(zip);
        benchmark::DoNotOptimize(unzReadCurrentFile(zip, buffer, kSize));
        unzCloseCurrentFile(zip);
        unzClose(zip);
    });
}
BENCHMARK(bareZipLibrary);

void loadFromPatchStore(benchmark::State& state) {
    loadInTurn(state, [](int i) { benchmark::DoNotOptimize(LoadedFile(nameOf(i)).size()); });
}
BENCHMARK(loadFromPatchStore);

void barePread(benchmark::State& state) {
    // Opened once, outside the timed loop, so a load is one pread at a known offset and the memory
    // for it.
    const int file = open(archives().patch().c_str(), O_RDONLY);
    loadInTurn(state, [file](int i) {
        auto* buffer = static_cast<char*>(std::malloc(kSize));
        benchmark::DoNotOptimize(pread(file, buffer, kSize, archives().dataStart() + s64{i} * kSize));
        std::free(buffer);
    });
    close(file);
}
BENCHMARK(barePread);

// Asks only whether the name exists, for files that are in the package and not in the patch.
void askForAFile(benchmark::State& state) {
    loadInTurn(state, [](int i) { benchmark::DoNotOptimize(existData(("packaged/" + nameOf(i)).c_str())); });
}
BENCHMARK(askForAFile);

}  // namespace
