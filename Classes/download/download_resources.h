#pragma once

#include <string>
#include <vector>

#include "Classes/download/file_fetcher.h"
#include "Classes/download/pack_installer.h"
#include "Classes/store/download_data.h"

/// How far the updater is. The scenes ask every frame, and set what is to happen next.
enum kDownloadResEvent {
    kDownloadResNone = 0,
    kDownloadResUnpack = 2,
    kDownloadResFetch = 4,
    kDownloadResManifest = 5,  // waits for it
    kDownloadResLoad = 6,      // checks the packs and opens them
    kDownloadResFailed = 7,    // a pack didn't come
    kDownloadResListed = 8,    // the list of packs is there
    kDownloadResCopied = 9,    // or there was nothing to copy
    kDownloadResFetched = 10,
    kDownloadResCopy = 11,  // out of the app package
};

/// From 0 to 1, at this event. Files have no names for the player.
[[nodiscard]] float shareOfPresentFile(kDownloadResEvent event, std::string& name);

/// Room on the disk, in KiB.
struct NeedDirMem {
    [[nodiscard]] static NeedDirMem of(s64 bytes);  // that are to be written

    s64 needed;
    s64 lacking;
    s64 free;
};

/// The start-up updater: it asks the resource server which packs there are, removes what is out of date, and brings
/// what is missing into the patch store. The update scene makes it and asks where to go; when something is missing the
/// download scene leads it from step to step. GL thread.
class DownLoadResources {
  public:
    /// Null when there is none and none is to be made. A new one asks for the manifest at once.
    static DownLoadResources* getInstance(bool create);
    /// Ends what is under way. Files that have come in part stay for the next one.
    static void destroyInstance();
    ~DownLoadResources();
    DownLoadResources(const DownLoadResources&) = delete;
    DownLoadResources& operator=(const DownLoadResources&) = delete;

    // ---- For the update scene ----

    static constexpr int kNotYet = -1;
    static constexpr int kNoManifest = -2;  // what came is none; requestConfigFile() asks again
    /// The scene state that comes next, or one of these. Call it every frame: it also does what is due.
    int getNextScene();
    void requestConfigFile();
    /// The manifest's address, and its place on the disk.
    [[nodiscard]] static FileFetcher::File manifestFile();
    /// Why the manifest or a pack couldn't be written to the disk, as in errno; 0 when that isn't what is missing.
    [[nodiscard]] int getWriteError() const {
        return manifest_.writeError() ? manifest_.writeError() : download_.writeError();
    }
    /// Whether the manifest has to have its marks; see UpdateManifest.
    static void setIsCheckUpdate(bool check) { isCheckUpdateFile = check; }

    // ---- For the download scene ----

    /// Reads the manifest on the disk, and looks which of its packs are there. False, and the list of packs is as it
    /// was, when it can't be read.
    bool initDownload();
    /// After a failure, in place of initDownload(): the server may have renewed the pack. Until the manifest is there
    /// the event is kDownloadResManifest, and readNewManifest() is to be called every frame; false when none comes.
    void renewManifest();
    bool readNewManifest();
    void startDownloadRes() { setDownLoadEvent(kDownloadResFetch); }
    [[nodiscard]] kDownloadResEvent getDownLoadEvent() const;
    /// Also begins what the event stands for.
    void setDownLoadEvent(kDownloadResEvent event);
    /// All packs are open: there is nothing left to do.
    [[nodiscard]] bool isFileSystemLoaded() const { return fileSystemLoaded_; }
    /// Hears of packs that can't be installed, with a PackInstaller::Error. Not held; null for none.
    void setUnzipListener(UnzipListener* listener) { unzipListener_ = listener; }

    /// From 0 to 1. Call it every frame: a second after a download has broken off it is taken up again.
    float downloadPercent(float dt);
    // In bytes.
    [[nodiscard]] u64 getTotalFileSize() const { return static_cast<u64>(totalSize_); }
    [[nodiscard]] u64 getDownLoadFileSize() const { return static_cast<u64>(doneSize_ + download_.fetchedSize()); }
    /// Seconds at the present speed; 1860 while there is none.
    [[nodiscard]] int getTimeLeft() const {
        return FileFetcher::secondsFor(getTotalFileSize() - getDownLoadFileSize());
    }
    [[nodiscard]] float getCurDownPercent(std::string& name) const {
        return shareOfPresentFile(getDownLoadEvent(), name);
    }
    // From 0 to 100.
    [[nodiscard]] int getUnzipPercent() { return installer_.percent(); }
    [[nodiscard]] int getCopyingPercent() { return installer_.percent(); }

    /// What the download takes, as far as it is counted: that of the base packs isn't.
    [[nodiscard]] NeedDirMem getNeedDirMem() const;
    /// There was too little room to copy: nothing was.
    [[nodiscard]] bool isSpaceShort() const { return spaceShort_; }
    [[nodiscard]] s64 getCopySize() const { return copyTotal_; }  // bytes

    // ---- Files. Paths count from "res/". ----

    [[nodiscard]] static std::string getTextureDir();
    /// Whether the start-up leaves this directory to the game, which fetches it when it is needed.
    [[nodiscard]] static bool isSilcedDownloadRes(const std::string& resDir);

    // ---- Only kept: nothing in the game calls these ----

    /// Where the manifest comes from; empty, as at first, for the resource server.
    static void setVersionAddress(const std::string& address) { m_pVersionAddress = address; }
    /// What the player reads about the event.
    [[nodiscard]] std::string getCurDownMsg() const;
    /// Whether the file is there in this size, on the disk or in the app package.
    static bool checkFile(const std::string& path, s64 size);
    /// A file, or the patch archive that came in it.
    static bool checkFileWithZip(const std::string& path, s64 zipSize, s64 patchSize);
    [[nodiscard]] bool isNeedUnZip() const;  // a zip archive is complete
    /// The fields of each line of the manifest that the patch store has.
    [[nodiscard]] static std::vector<std::vector<std::string>> loadOldData();
    static void setPassCheck(int value) { passCheck_ = value; }
    [[nodiscard]] static int getPassCheck() { return passCheck_; }
    static void setShowOption(int value) { showOption_ = value; }
    [[nodiscard]] static int getShowOption() { return showOption_; }
    static void setUserDangerControlTake(bool on);
    static void httpGetRecived() {}
    static void httpGetError() {}
    static void httpConnectInterrupt(const std::string& url);
    [[nodiscard]] static int downloadRequestFinish() { return 0; }
    [[nodiscard]] static int getResCurRange() { return 0; }
    [[nodiscard]] static bool isCopyAssFinish() { return false; }  // the event tells

  private:
    DownLoadResources();

    void cleanFile() const;
    void initDownLoadFile();
    void initCopy();
    void unZipAllFiles();
    void initFileSystem();
    void packsLoaded();
    void installFailed(PackInstaller::Error error);

    inline static bool isCheckUpdateFile = true;
    inline static std::string m_pVersionAddress;
    inline static int passCheck_ = 1;
    inline static int showOption_ = 1;

    const std::string resAddress_;  // of the resource server
    const u16 resPort_;
    kDownloadResEvent downLoadEvent_ = kDownloadResManifest;
    std::vector<DownLoadData> downLoadData_;
    bool needDownload_ = true;  // something has to be fetched, copied or unpacked
    s64 totalSize_ = 0;         // of the zip archives
    s64 doneSize_ = 0;          // of those that needn't be fetched
    s64 copyTotal_ = 0;
    bool spaceShort_ = false;
    bool fileSystemLoaded_ = false;
    UnzipListener* unzipListener_ = nullptr;

    FileFetcher manifest_;
    FileFetcher download_;
    PackInstaller installer_;
};

/// What the Java side asks, on any thread: -1 while packs are missing, else 1.
extern "C" int Java_com_pelk_tools_DownLoadResources_getDownLoadState();
