/*
 * Pack makes one patch in memory and keeps it twice, as a zip archive on the disk and as a zlib
 * stream, so that installPack and inflateAndDigest work on the same bytes. ManyPacks lays out
 * small files and their manifest for lookAtPacks and walkThroughFolders, while registerPacks needs
 * no files of its own. The installer reports its end through a callback, so waitFor() keeps
 * running posted work until the flag is set. Relative paths depend on the writable folder, which a
 * Folder sets for the whole process.
 */
#include <benchmark/benchmark.h>
#include <minizip/zip.h>
#include <zlib.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "Classes/download/download_resources.h"
#include "Classes/download/pack_files.h"
#include "Classes/store/resource_data.h"
#include "bench/support/made_files.h"
#include "engine/base/gl_thread.h"
#include "engine/files/package.h"
#include "kxtek/base/md5.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/zip_archive.h"
#include "kxtek/net/http_client.h"

// A pack of 64 MiB from its zip archive into the patch store, beside a bare inflate and one digest of the same bytes;
// and a look at 5,000 packs on the disk, beside a walk through their folders.

namespace {

using Clock = std::chrono::steady_clock;
constexpr std::size_t kPackSize = 64 << 20;
constexpr int kPacks = 5000;

/// The writable folder.
struct Folder : ScratchFolder {
    // The setting is global, so the Folder built last decides where relative paths lead.
    Folder() { engine::setWritableFolder(path()); }
};

/// One file, of which a half can be compressed.
std::string patchArchive() {
    std::string content;
    content.reserve(kPackSize);
    // Each step adds four bytes, of which the shift leaves two at zero: that is the half that
    // compresses. The multiplication wraps at 32 bits, so the content is the same in every run. 64
    // MiB is a multiple of four, so the size is met exactly.
    for (u32 value = 1; content.size() < kPackSize; value = value * 1664525 + 1013904223) content += raw(value >> 16);
    const std::string index = std::string(16, '\0') + raw(0) + raw(s32(content.size())) + raw(s64{1}) +
                              text("/bench.raw") + text(getMd5WithString("/bench.raw")) + text("");
    const std::string body = "KXEN" + raw(1) + index + "KXTR" + content + "KXED";
    // The 16 is this header's own length: four letters, four bytes of raw(0) and eight of the
    // size. The size therefore covers the whole archive.
    return "KXHD" + raw(0) + raw(s64(16 + body.size())) + body;
}

struct Pack {
    Pack() {
        const std::string patch = patchArchive();
        data = {.zipSize = 0,
                .patchSize = static_cast<s64>(patch.size()),
                .zipPath = "res_etc/res/bench.patch.zip",
                .patchPath = "res_etc/res/bench.patch",
                .zipMd5 = "",
                .patchMd5 = getMd5WithString(patch),
                .resDir = "res"};
        // Works because the folder is the first member: the writable folder is set before this
        // body runs.
        FileControl::createDirRecursion("res/res_etc/res");
        const zipFile zip = zipOpen64((folder.path() + "kept.zip").c_str(), APPEND_STATUS_CREATE);
        zipOpenNewFileInZip(zip, "bench.patch", nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
        zipWriteInFileInZip(zip, patch.data(), static_cast<unsigned>(patch.size()));
        zipCloseFileInZip(zip);
        zipClose(zip, nullptr);
        // Known only now, since zipClose() still writes the archive's directory.
        data.zipSize = sizeOnDisk("kept.zip");

        // compressBound() gives the room needed in the worst case; compress2() puts the real
        // length into `size`. Level 6, as in the zip archive, gives both inflates similar work.
        packed.resize(compressBound(patch.size()));
        uLongf size = packed.size();
        compress2(packed.data(), &size, reinterpret_cast<const Bytef*>(patch.data()), patch.size(), 6);
        packed.resize(size);
    }
    Folder folder;
    DownLoadData data;
    std::vector<Bytef> packed;
};

/// Runs frames until the step has ended; the longest one in milliseconds.
double waitFor(const bool& ended) {
    double longest = 0;
    while (!ended) {
        const auto start = Clock::now();
        engine::runPostedWork();
        longest = std::max(longest, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return longest;
}

void installPack(benchmark::State& state) {
    const Pack pack;
    double longest = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // A fresh copy for each pass, off the clock, so that it doesn't matter what the
        // installation before did to its archive.
        std::filesystem::copy_file(pack.folder.path() + "kept.zip", pack.folder.path() + "res/" + pack.data.zipPath,
                                   std::filesystem::copy_options::overwrite_existing);
        state.ResumeTiming();
        PackInstaller installer;
        bool ended = false;
        const auto end = [&](PackInstaller::Error error) {
            if (error) state.SkipWithError("can't install the pack");
            ended = true;
        };
        installer.unpack({pack.data}, end);
        longest = std::max(longest, waitFor(ended));
        // Without this the second wait would end at once, with load() still under way.
        ended = false;
        installer.load({pack.data}, true, end);
        longest = std::max(longest, waitFor(ended));
    }
    state.SetBytesProcessed(state.iterations() * pack.data.patchSize);
    state.counters["longest frame in ms"] = longest;
}

void inflateAndDigest(benchmark::State& state) {
    const Pack pack;
    std::vector<Bytef> content(static_cast<std::size_t>(pack.data.patchSize));
    for (auto _ : state) {
        // Goes in as the room in `content` and comes back as the length written, which is what the
        // digest covers.
        uLongf size = content.size();
        uncompress(content.data(), &size, pack.packed.data(), pack.packed.size());
        CMD5 digest;
        digest.GenerateMD5(content.data(), size);
        benchmark::DoNotOptimize(digest);
    }
    state.SetBytesProcessed(state.iterations() * pack.data.patchSize);
}

/// 5,000 small packs in five directories.
struct ManyPacks {
    // The remainder picks the directory: pack 7 goes to res30. The first five packs meet each
    // directory for the first time and create it. The manifest has two lines for a pack: the patch
    // with its true size of 5 bytes, and a zip archive that isn't on the disk.
    ManyPacks() {
        std::string manifest;
        for (int i = 0; i < kPacks; ++i) {
            const std::string directory = "res_etc/res" + std::to_string(i % 5 * 10 + 10);
            const std::string path = directory + "/pack" + std::to_string(i) + ".patch";
            if (i < 5) FileControl::createDirRecursion("res/" + directory);
            std::ofstream(folder.path() + "res/" + path) << "patch";
            manifest += "00000000000000000000000000000000:5:" + path + "\n00000000000000000000000000000000:3:" + path +
                        ".zip\n";
        }
        const std::string packed = ZipArchive::zipTextData(manifest);
        FileControl::saveDataToFile("res/update_Log.yq", packed.data(), static_cast<u32>(packed.size()), false);
    }
    Folder folder;
};

void lookAtPacks(benchmark::State& state) {
    // The updater is created while the writable folder is this one, without packs. ManyPacks then
    // moves the setting to its own folder, so the packs are there only for the timed calls.
    const Folder other;
    DownLoadResources::setIsCheckUpdate(false);
    DownLoadResources* const updater = DownLoadResources::getInstance(true);
    NHttpClient::destroyInstance();  // nobody answers its request for a manifest
    const ManyPacks packs;
    for (auto _ : state) updater->initDownload();
    DownLoadResources::destroyInstance();
}

void walkThroughFolders(benchmark::State& state) {
    const ManyPacks packs;
    for (auto _ : state) {
        std::uintmax_t bytes = 0;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(packs.folder.path()))
            if (entry.is_regular_file()) bytes += entry.file_size();
        benchmark::DoNotOptimize(bytes);
    }
}

void registerPacks(benchmark::State& state) {
    DownLoadData pack;
    pack.resDir = "bench";
    for (auto _ : state) {
        // The paths are the same in each pass, so from the second one on they are registered
        // again.
        for (int i = 0; i < kPacks; ++i) {
            pack.zipPath = "res_etc/bench/pack" + std::to_string(i) + ".patch.zip";
            ResourceData::getInstnce()->addResourceData(pack, true);
        }
    }
}

// Real time, since the wait for the installer sleeps, and CPU time would leave that out. The
// yardstick below uses it too, so that the two can be compared.
BENCHMARK(installPack)->Name("install a pack")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(inflateAndDigest)->Name("inflate and digest it")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(lookAtPacks)->Name("look at 5000 packs")->Unit(benchmark::kMillisecond);
BENCHMARK(walkThroughFolders)->Name("walk through their folders")->Unit(benchmark::kMillisecond);
BENCHMARK(registerPacks)->Name("register 5000 packs")->Unit(benchmark::kMillisecond);

}  // namespace
