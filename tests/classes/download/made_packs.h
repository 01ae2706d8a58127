/*
 * Builds patch packs for tests: makePack zips the given bytes under the patch's name and takes
 * sizes and digests from the very bytes it returns, so record and content agree until a test
 * changes one of them. workUntil serves the asynchronous side by running posted work between looks
 * at a condition.
 */
#pragma once

#include "Classes/download/pack_files.h"
#include "Classes/store/download_data.h"
#include "engine/base/gl_thread.h"
#include "kxtek/base/md5.h"
#include "kxtek/files/zip_archive.h"
#include "tests/classes/download/file_server.h"
#include "tests/kxtek/files/file_places.h"

/// A pack as the server has it.
struct MadePack {
    DownLoadData data;
    std::string zip;
    std::string patch;

    // Two lines of digest:size:path, the patch before its zip, each ended by a newline.
    [[nodiscard]] std::string manifestLines() const {
        return data.patchMd5 + ":" + std::to_string(data.patchSize) + ":" + data.patchPath + "\n" + data.zipMd5 + ":" +
               std::to_string(data.zipSize) + ":" + data.zipPath + "\n";
    }
};

/// Nothing of it stays on the disk.
inline MadePack makePack(const FilePlaces& places, const std::string& directory, const std::string& name,
                         const std::string& patch) {
    places.write("made.patch", patch);
    ZipArchive zip;
    EXPECT_TRUE(zip.openZipArchive("made.zip", false, nullptr));
    EXPECT_TRUE(zip.addFileToZipArchive("made.patch", (name + ".patch").c_str()));
    EXPECT_TRUE(zip.closeZipArchive());
    MadePack pack;
    pack.patch = patch;
    // A zip's directory is written at its end on closing, so the bytes are read after that.
    pack.zip = places.read("made.zip");
    pack.data.resDir = directory;
    // With directory "res" and name "done" the paths are res_etc/res/done.patch and
    // res_etc/res/done.patch.zip.
    pack.data.patchPath = "res_etc/" + directory + "/" + name + ".patch";
    pack.data.zipPath = pack.data.patchPath + ".zip";
    pack.data.patchSize = static_cast<s64>(pack.patch.size());
    pack.data.zipSize = static_cast<s64>(pack.zip.size());
    pack.data.patchMd5 = getMd5WithString(pack.patch);
    pack.data.zipMd5 = getMd5WithString(pack.zip);
    FileControl::removeFile("made.patch");
    FileControl::removeFile("made.zip");
    return pack;
}

/// A patch archive from the sample.
inline std::string samplePatch() { return FilePlaces::packaged("res/small.patch"); }

/// Runs frames' posted work until the condition holds.
template <class Condition>
bool workUntil(Condition holds) {
    return waitUntil([&] {
        engine::runPostedWork();
        return holds();
    });
}
