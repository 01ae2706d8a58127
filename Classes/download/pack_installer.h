#pragma once

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "Classes/download/pack_files.h"
#include "Classes/store/download_data.h"
#include "Classes/ui/panel/weak_link.h"
#include "kxtek/files/unzip_listener.h"
#include "kxtek/platform/kx_thread.h"

class UnzipArchive;

/// Puts resource packs to use that are on the disk or in the app package. The work is done on a worker thread, one step
/// at a time; a step that is started ends the one before. GL thread.
class PackInstaller final : Runnable, UnzipListener {
  public:
    /// Outdated: the app package has another version of a pack. The next attempt fetches that pack.
    enum Error { kNoError = 0, kUnpackError = 1, kDigestError = 200, kOutdatedPackage = 201 };
    /// Comes in a later frame, when a step has ended by itself.
    using Done = std::function<void(Error)>;

    PackInstaller() = default;
    ~PackInstaller() { stop(); }
    PackInstaller(const PackInstaller&) = delete;
    PackInstaller& operator=(const PackInstaller&) = delete;

    /// Copies patch archives out of the app package.
    void copy(std::vector<DownLoadData> packs, Done done);
    /// Writes the patch archives whose zip archives are complete, or that the app package has. A zip archive that can't
    /// be unpacked stays when the disk is to blame.
    void unpack(std::vector<DownLoadData> packs, Done done);
    /// Opens the patch archives. When digests are to be checked and one is wrong, its file is deleted and none is
    /// opened; one that was good once, but can't be opened, is checked again. packs() then tells what was checked and
    /// opened.
    void load(std::vector<DownLoadData> packs, bool checkDigests, Done done);
    /// Ends the step under way, and waits until it has.
    void stop();

    [[nodiscard]] const std::vector<DownLoadData>& packs() const { return packs_; }
    /// How far copying or unpacking is, from 0 to 100. It never goes back.
    [[nodiscard]] int percent();

  private:
    struct Progress {
        s64 finished = 0;  // bytes
        s64 total = 0;
    };

    void start(const char* step, std::vector<DownLoadData> packs, const Progress& progress, Done done);
    void run(const std::string& step) override;
    void end(Error error);
    Error doCopying();
    Error doUnzip();
    bool bring(const DownLoadData& pack, PackPlace place);
    bool unpackPack(const DownLoadData& pack);
    Error loadPacks();
    Error checkSourceByMD5();
    void unZipData(tCurUnzipInfo info) override;
    void unZipErro(int /*code*/) override {}  // the failed extraction tells as much

    std::vector<DownLoadData> packs_;  // the task's while it runs
    bool digestsCount_ = false;
    Done done_;
    int step_ = 0;  // counts them
    ThreadRunning task_;
    std::atomic<bool> stopping_ = false;

    std::mutex mutex_;
    std::condition_variable ended_;
    bool runs_ = false;

    // In bytes. Those of the present file go before they are added to the finished ones: percent() may see too little,
    // never too much.
    s64 total_ = 0;
    std::atomic<s64> finished_ = 0;
    std::atomic<s64> present_ = 0;
    int percent_ = 0;
    UnzipArchive* unzipArchive_ = nullptr;  // the task's

    LinkTarget<PackInstaller> links_{this};
};
