#pragma once

#include <set>
#include <string>
#include <vector>

#include "Classes/download/download_resources.h"

/// The updater of the running game: it brings whole resource directories that the start-up has left out, as the
/// register of packs describes them. Its owner calls doing() in each frame and sets kDownloadResUnpack when the event
/// is kFetched. Destroying it ends what is under way; files that have come in part stay for the next one. GL thread.
class DownloadPartResources {
  public:
    static constexpr kDownloadResEvent kFetched = kDownloadResCopied;  // it has nothing to copy

    DownloadPartResources() = default;
    DownloadPartResources(const DownloadPartResources&) = delete;
    DownloadPartResources& operator=(const DownloadPartResources&) = delete;

    /// Lists the packs of these directories, and empties their folders of all else.
    void startDownLoad(const std::vector<std::string>& directories);
    /// The same after a failure: the server may have renewed a pack, so the start's manifest comes first. Without it
    /// the event is kDownloadResFailed.
    void startRenewed(const std::vector<std::string>& directories);
    [[nodiscard]] const std::vector<std::string>& directories() const { return directories_; }
    void doing();
    /// Looks anew what is on the disk: after a failure the download then goes on where it broke off.
    void initDownload();
    void startDownloadRes() { setDownLoadEvent(kDownloadResFetch); }
    [[nodiscard]] kDownloadResEvent getDownLoadEvent() const;
    void setDownLoadEvent(kDownloadResEvent event);  // also begins what it stands for
    [[nodiscard]] bool isFileSystemLoaded() const { return fileSystemLoaded_; }
    /// Why the packs couldn't be installed. Nothing more happens after that.
    [[nodiscard]] PackInstaller::Error getInstallError() const { return installError_; }
    /// Why a file couldn't be written to the disk, as in errno; 0 when that isn't what failed.
    [[nodiscard]] int getWriteError() const {
        return manifest_.writeError() ? manifest_.writeError() : download_.writeError();
    }

    [[nodiscard]] int getTotalDownNum() const { return static_cast<int>(downLoadData_.size()); }
    [[nodiscard]] int getCurrentIndex() const;  // of the pack that is coming, from 1
    // In bytes.
    [[nodiscard]] u64 getTotalFileSize() const { return static_cast<u64>(totalSize_); }
    [[nodiscard]] u64 getDownLoadFileSize() const { return static_cast<u64>(doneSize_ + download_.fetchedSize()); }
    /// From 0 to 1. For who calls it every frame a download that broke off goes on after a second.
    float downloadPercent(float dt);
    [[nodiscard]] int getUnzipPercent() { return installer_.percent(); }  // from 0 to 100
    [[nodiscard]] NeedDirMem getNeedDirMem() const;

    [[nodiscard]] static std::string getTextureDir() { return DownLoadResources::getTextureDir(); }

    // Only kept: nothing in the game calls these.
    // Folders: of the packs on the disk, of them on the server, and of the manifest on the disk.
    [[nodiscard]] static std::string getExtResDir();
    [[nodiscard]] static std::string getDownLoadDir() { return {}; }
    [[nodiscard]] static std::string getExtpatchDir() { return {}; }
    /// Asks the server for a manifest of further packs, which join the list when it has come.
    void requestConfigFile();
    [[nodiscard]] int getTimeLeft() const {
        return FileFetcher::secondsFor(getTotalFileSize() - getDownLoadFileSize());
    }
    [[nodiscard]] float getCurDownPercent(std::string& name) const {
        return shareOfPresentFile(getDownLoadEvent(), name);
    }
    [[nodiscard]] bool isNeedUnZip() const;  // a zip archive is complete

  private:
    void cleanFileIn(const std::string& directory) const;
    void renewRecords();
    void addPacksOfManifest();
    [[nodiscard]] FileFetcher::File fileOf(const DownLoadData& pack) const;
    void unZipAllFiles();
    void initFileSystem();
    void packsLoaded();

    kDownloadResEvent downLoadEvent_ = kDownloadResNone;
    std::vector<std::string> directories_;
    bool renewing_ = false;  // they wait for the start's manifest
    std::vector<DownLoadData> downLoadData_;
    std::set<std::string> fromManifest_;  // zip archives that the server has outside the directories' folder
    s64 totalSize_ = 0;                   // of the zip archives
    s64 doneSize_ = 0;                    // of those that needn't be fetched
    bool fileSystemLoaded_ = false;
    PackInstaller::Error installError_ = PackInstaller::kNoError;

    FileFetcher manifest_;
    FileFetcher download_;
    PackInstaller installer_;
};
