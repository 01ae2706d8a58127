/*
 * Takes the start-up from a manifest to opened packs: it compares the manifest's list with the
 * disk, then fetches, copies, unpacks and loads what is missing. downLoadEvent_ holds the present
 * step, and setDownLoadEvent() both stores it and begins its work, while the installer's callbacks
 * move it on. The steps share downLoadData_, so initDownload() has to fill it before any of them
 * can do something useful. getNextScene() leads through the manifest and, when nothing is missing,
 * straight to loading; otherwise the steps between are set from outside.
 */
#include "Classes/download/download_resources.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <set>
#include <unordered_set>

#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/download/pack_files.h"
#include "Classes/download/pack_record.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/resource_data.h"
#include "engine/base/log.h"
#include "engine/java/java_side.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"
#include "kxtek/platform/cc_platform_config_ext.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/yq_texture_manager.h"

namespace {

constexpr int kMessageTable = 9;

std::unique_ptr<DownLoadResources> instance;
// Atomic because Java may ask while the GL thread writes it. It is false until an updater is made,
// so Java reads 1 before that.
std::atomic<bool> packsMissing = false;  // for the Java side

}  // namespace

DownLoadResources* DownLoadResources::getInstance(bool create) {
    // The static owns the updater; callers borrow a pointer that ends with destroyInstance().
    if (!instance && create) instance.reset(new DownLoadResources);
    return instance.get();
}

void DownLoadResources::destroyInstance() { instance.reset(); }

DownLoadResources::DownLoadResources()
    : resAddress_(PublicConst::getInstance()->resourceAddress),
      resPort_(static_cast<u16>(PublicConst::getInstance()->getResourcePort())) {
    // The folders are made before the request, as the manifest is written into kResFolder. The
    // event needn't be set: its initial value is already kDownloadResManifest.
    packsMissing = true;
    FileControl::cdUserDirectory(kWritableLocation);
    FileControl::createDirRecursion(kResFolder + getTextureDir());
    FileControl::addSkipBackupAttribute(kResFolder);
    requestConfigFile();
}

DownLoadResources::~DownLoadResources() {
    engine::logInfo("var -----release download");
    packsMissing = false;
}

// ---- The list of packs ----

FileFetcher::File DownLoadResources::manifestFile() {
    // An address that was set wins over the resource server. The texture directory is part of the
    // URL only; on the disk the manifest lies directly in kResFolder. No size is given, whereas
    // packs are listed with theirs.
    const std::string& folder =
        m_pVersionAddress.empty() ? PublicConst::getInstance()->resourceAddress : m_pVersionAddress;
    return {folder + getTextureDir() + kManifest, 0, std::string(kResFolder) + kManifest};
}

void DownLoadResources::requestConfigFile() {
    const FileFetcher::File file = manifestFile();
    engine::logInfo("config add=%s", file.url.c_str());
    NHttpClient::getInstance()->setNoFlowTimeout(kNoFlowSeconds);
    manifest_.setFiles({file});
    manifest_.start();
}

void DownLoadResources::renewManifest() {
    // Fetching and installing end first, as they belong to the old list. Going back to
    // kDownloadResManifest also makes initDownload() refuse an unreadable manifest instead of
    // going on with the packs it had.
    download_.setFiles({});
    installer_.stop();
    downLoadEvent_ = kDownloadResManifest;
    requestConfigFile();
}

bool DownLoadResources::readNewManifest() {
    // True means both "still coming" and "read"; the event tells them apart, since initDownload()
    // changes it to kDownloadResListed.
    if (manifest_.state() == FileFetcher::State::Running) return true;
    return manifest_.state() == FileFetcher::State::Finished && initDownload();
}

int DownLoadResources::getNextScene() {
    // One step for each call: the manifest is read in one, the scene chosen or the loading begun
    // in a later one, and GAMESTATE_LOGIN follows once packsLoaded() has set fileSystemLoaded_.
    if (downLoadEvent_ == kDownloadResManifest) {
        // A refused connection fails at once: it isn't asked again in the same frame.
        manifest_.retryWhenDue(engine::Director::get().getFrameTime());
        if (manifest_.state() == FileFetcher::State::Finished && !initDownload()) return kNoManifest;
    } else if (downLoadEvent_ == kDownloadResListed) {
        if (needDownload_) return GAMESTATE_DOWNLOAD;
        setDownLoadEvent(kDownloadResLoad);
    } else if (fileSystemLoaded_) {
        return GAMESTATE_LOGIN;
    }
    return kNotYet;
}

bool DownLoadResources::initDownload() {
    download_.setFiles({});
    installer_.stop();
    const auto manifest = UpdateManifest::load(std::string("save://res/") + kManifest, isCheckUpdateFile);
    if (manifest) {
        downLoadData_ = manifest->packs;
        // Cleaning deletes whatever the list doesn't name, so a manifest that isn't whole must not
        // lead to it: packs it merely leaves out would be lost.
        if (manifest->whole) cleanFile();
        std::set<std::string> directories;
        for (const DownLoadData& pack : downLoadData_) directories.insert(pack.resDir);
        for (const std::string& name : directories)
            FileControl::createDirRecursion(kResFolder + getTextureDir() + name);
    } else if (downLoadEvent_ == kDownloadResManifest) {
        // The event stays at kDownloadResManifest, and the old list isn't looked at.
        return false;
    }
    // An unreadable manifest comes here too when the event was a later one: the old list is
    // examined again and the event becomes kDownloadResListed, though the result is false.
    initDownLoadFile();
    downLoadEvent_ = kDownloadResListed;
    return manifest.has_value();
}

/// Removes what the manifest doesn't name.
void DownLoadResources::cleanFile() const {
    engine::logInfo("do clean");
    const std::string textures = getTextureDir();
    std::unordered_set<std::string> directories;
    std::unordered_set<std::string> files;
    // Names are compared as paths from kResFolder. With textures "a/", directory "res10" and file
    // "p.zip" the loops below build "a/res10/p.zip", and zipPath or patchPath has to read just so
    // for the file to stay.
    for (const DownLoadData& pack : downLoadData_) {
        directories.insert(pack.resDir);
        files.insert(pack.zipPath);
        files.insert(pack.patchPath);
    }

    std::vector<std::string> names;
    FileControl::searchAllFile(kResFolder, names);
    for (const std::string& name : names)
        if (name + "/" != textures) FileControl::removeDirRecursion(kResFolder + name);  // plain files stay

    names.clear();
    FileControl::searchAllFile(kResFolder + textures, names);
    for (const std::string& name : names) {
        const std::string path = textures + name;
        if (!directories.count(name)) {
            // An unknown directory goes as a whole, so its entries needn't be listed.
            removeAnything(kResFolder + path);
            continue;
        }
        std::vector<std::string> entries;
        FileControl::searchAllFile(kResFolder + path, entries);
        for (const std::string& entry : entries)
            if (const std::string file = path + "/" + entry; !files.count(file)) removeAnything(kResFolder + file);
    }
}

/// Looks which packs are there.
void DownLoadResources::initDownLoadFile() {
    engine::logInfo("do init");
    needDownload_ = false;
    totalSize_ = 0;
    doneSize_ = 0;
    // Both calls come before placeOf(), because removeRenewedZips() can take archives off the
    // disk, and the places have to reflect that.
    readPackRecord(downLoadData_);
    removeRenewedZips(downLoadData_);
    std::vector<FileFetcher::File> missing;
    for (const DownLoadData& pack : downLoadData_) {
        const PackPlace place = placeOf(pack);
        // A pack in the app package has to be copied even when its directory is left to the game.
        // One that is only on the server counts just for the other directories, and so do the
        // sizes below.
        needDownload_ |= place == PackPlace::Package;
        if (isSilcedDownloadRes(pack.resDir)) continue;
        needDownload_ |= place != PackPlace::Disk;
        // With a pack of 300 bytes on the server and one of 100 on the disk, totalSize_ is 400 and
        // doneSize_ 100, so a download with nothing fetched yet begins at 0.25.
        totalSize_ += pack.zipSize;
        if (place == PackPlace::Server)
            missing.push_back({resAddress_ + pack.zipPath, resPort_, zipOf(pack), pack.zipSize});
        else
            doneSize_ += pack.zipSize;
        // The archive is still of use while it is to be fetched or unpacked. In the other places
        // it only takes up room.
        const bool needsZip = place == PackPlace::Server || place == PackPlace::Zip;
        if (!needsZip && sizeOnDisk(zipOf(pack)) >= 0) FileControl::removeFile(zipOf(pack));
    }
    // This only lists the files; they are fetched from kDownloadResFetch on.
    download_.setFiles(std::move(missing));
}

bool DownLoadResources::isSilcedDownloadRes(const std::string& resDir) {
    // "res20" is left to the game, unless everything is to be downloaded; then no directory is.
    return !ResourceData::getInstnce()->IsNeedDownloadAll() && resDir != "res" && resDir != "res10" &&
           resDir != "res30";
}

NeedDirMem DownLoadResources::getNeedDirMem() const {
    s64 bytes = 0;
    for (const DownLoadData& pack : downLoadData_) {
        // Unlike in isSilcedDownloadRes(), "res" counts only when everything is to be downloaded.
        const bool counts =
            ResourceData::getInstnce()->IsNeedDownloadAll() || pack.resDir == "res10" || pack.resDir == "res30";
        if (counts) bytes += roomNeededBy(pack);
    }
    return NeedDirMem::of(bytes);
}

NeedDirMem NeedDirMem::of(s64 bytes) {
    const s64 free = CCPlatformConfigExt::getDirFreeMemory();
    engine::logInfo("----------freesize=%lld,need size=%lld", static_cast<long long>(free),
                    static_cast<long long>(bytes));
    // Free memory comes in KiB, so the bytes are converted first. 5242880 bytes are 5120 KiB; with
    // 4096 free, 1024 are lacking. When both are equal, none are.
    const s64 needed = bytes / 1024;
    return {needed, needed < free ? 0 : needed - free, free};
}

// ---- The way of the packs ----

kDownloadResEvent DownLoadResources::getDownLoadEvent() const {
    // Failed and fetched are read from the fetcher and never stored here. downLoadEvent_ stays at
    // kDownloadResFetch, so downloadPercent() can still retry, and a download that runs again
    // reads as fetching by itself.
    if (downLoadEvent_ != kDownloadResFetch) return downLoadEvent_;
    switch (download_.state()) {
        case FileFetcher::State::Failed:
            return kDownloadResFailed;
        case FileFetcher::State::Finished:
            return kDownloadResFetched;
        default:
            return downLoadEvent_;
    }
}

void DownLoadResources::setDownLoadEvent(kDownloadResEvent event) {
    engine::logInfo("var setDownLoadEvent var = %d", event);
    // Stored before the work begins: initCopy() may set kDownloadResCopied within this very call,
    // and storing afterwards would overwrite it.
    downLoadEvent_ = event;
    if (event == kDownloadResFetch) download_.start();
    if (event == kDownloadResCopy) initCopy();
    if (event == kDownloadResUnpack) unZipAllFiles();
    if (event == kDownloadResLoad) initFileSystem();
}

std::string DownLoadResources::getCurDownMsg() const {
    switch (const kDownloadResEvent event = getDownLoadEvent()) {
        case kDownloadResNone:
            return {};
        case kDownloadResLoad:
            return TextParse::getString(kMessageTable, 21);
        case kDownloadResFetched:
        case kDownloadResCopy:
            return TextParse::getString(kMessageTable, 30);
        case kDownloadResFailed:  // it is taken up again
            return TextParse::getString(kMessageTable, kDownloadResFetch + 3);
        default:
            // The text's number follows the event: unpacking is 2 + 3 = 5, and a failure shows the
            // fetching text, 4 + 3 = 7.
            return TextParse::getString(kMessageTable, event + 3);
    }
}

float DownLoadResources::downloadPercent(float dt) {
    if (downLoadEvent_ == kDownloadResUnpack) return 1;
    if (downLoadEvent_ != kDownloadResFetch) return 0;
    // With a total of 0 there is nothing to fetch, which counts as done and avoids a division by
    // zero.
    const float percent =
        totalSize_ == 0 ? 1 : static_cast<float>(getDownLoadFileSize()) / static_cast<float>(totalSize_);
    download_.retryWhenDue(dt);
    return percent;
}

float shareOfPresentFile(kDownloadResEvent event, std::string& name) {
    switch (event) {
        case kDownloadResFetch:
            return 0;
        case kDownloadResLoad:
            return 1;
        case kDownloadResManifest:
            return name.empty() ? 1 : 0;
        default:
            name.clear();
            return 0;
    }
}

void DownLoadResources::initCopy() {
    copyTotal_ = 0;
    std::vector<DownLoadData> packs;
    for (const DownLoadData& pack : downLoadData_) {
        if (placeOf(pack) != PackPlace::Package) continue;
        engine::logInfo("need copy %s", patchOf(pack).c_str());
        copyTotal_ += pack.patchSize;
        packs.push_back(pack);
    }
    if (packs.empty()) {
        engine::logInfo("don't need copy");
        // Moves on within the call that set kDownloadResCopy, so its caller may find the event
        // already changed.
        return setDownLoadEvent(kDownloadResCopied);
    }
    // When room is short nothing starts and the event stays at kDownloadResCopy; whoever set it
    // has to ask isSpaceShort().
    spaceShort_ = CCPlatformConfigExt::getDirFreeMemory() < copyTotal_ / 1024;
    if (spaceShort_) return;
    installer_.copy(std::move(packs), [this](PackInstaller::Error error) {
        if (error) return installFailed(error);
        setDownLoadEvent(kDownloadResCopied);
    });
}

void DownLoadResources::unZipAllFiles() {
    // The whole list is handed over, not a selection as in initCopy(). Success leads straight to
    // loading, with no step for the scene between.
    installer_.unpack(downLoadData_, [this](PackInstaller::Error error) {
        if (error) return installFailed(error);
        setDownLoadEvent(kDownloadResLoad);
    });
}

void DownLoadResources::initFileSystem() {
    // A second run would register the same packs with ResourceData again.
    if (fileSystemLoaded_) return;
    const bool check = PublicConst::getInstance()->getSourchCheck();
    installer_.load(downLoadData_, check, [this, check](PackInstaller::Error error) {
        // The installer's list replaces ours and is recorded before the error is looked at, so
        // what the check found is kept even when a pack fails.
        downLoadData_ = installer_.packs();
        if (check) writePackRecord(downLoadData_);
        if (error) return installFailed(error);
        packsLoaded();
    });
}

void DownLoadResources::packsLoaded() {
    ResourceData* const packs = ResourceData::getInstnce();
    // All packs are registered before refreshData(), and the scene list and the sounds are read
    // only after it.
    for (const DownLoadData& pack : downLoadData_) packs->addResourceData(pack, pack.loaded);
    packs->refreshData();
    engine::logInfo("End loading FileSystem");
    YQResourceManager::getInstance()->loadSceneList();
    MainController::closeConnect();
    GameSoundSystem::getInstance()->reloadSoundConfig();
    PublicConst::getInstance()->caculateTotalMemory();
    // Set last, since both scenes leave for the login as soon as they see it.
    fileSystemLoaded_ = true;
    packsMissing = false;
}

void DownLoadResources::installFailed(PackInstaller::Error error) {
    // With a listener the event stays as it is, and the listener decides how to go on. Without one
    // the disk is looked at again, and getNextScene() then picks the download scene if something
    // is missing.
    if (unzipListener_) return unzipListener_->unZipErro(error);
    // Before the download scene is there: the pack is gone from the disk, and has to be fetched.
    initDownLoadFile();
    downLoadEvent_ = kDownloadResListed;
}

// ---- Files ----

std::string DownLoadResources::getTextureDir() { return YQTextureManager::getDownloadResourceDir(); }

bool DownLoadResources::checkFile(const std::string& path, s64 size) { return isThere(kResFolder + path, size); }

bool DownLoadResources::checkFileWithZip(const std::string& path, s64 /*zipSize*/, s64 patchSize) {
    // zipSize plays no part: for "a/p.zip" and a patchSize of 500, either "a/p.zip" or "a/p.patch"
    // has to have 500 bytes.
    return checkFile(path, patchSize) || checkFile(stringReplace(path, ".zip", ".patch"), patchSize);
}

bool DownLoadResources::isNeedUnZip() const {
    return std::any_of(downLoadData_.begin(), downLoadData_.end(),
                       [](const DownLoadData& pack) { return placeOf(pack) == PackPlace::Zip; });
}

std::vector<std::vector<std::string>> DownLoadResources::loadOldData() {
    std::vector<std::string> lines;
    loadSplitWithLine((std::string(kResFolder) + kManifest).c_str(), lines);
    // Fields are parted by colons, and lines with fewer than three are dropped: "a:b" goes,
    // "a:b:c" stays.
    std::vector<std::vector<std::string>> entries;
    for (const std::string& line : lines)
        if (auto fields = stringSplit(stringTrim(line), ":"); fields.size() >= 3) entries.push_back(std::move(fields));
    return entries;
}

void DownLoadResources::setUserDangerControlTake(bool on) { engine::logInfo("Set m_bDangerTake var = %d", on); }

void DownLoadResources::httpConnectInterrupt(const std::string& url) {
    engine::logInfo("var httpConnectInterrupt error %s", url.c_str());
}

// Reads only the atomic and never the instance, which the GL thread may be destroying.
int Java_com_pelk_tools_DownLoadResources_getDownLoadState() { return packsMissing ? -1 : 1; }

namespace {
// "()I" is the JNI signature for no arguments and an int result, and has to match the function.
const engine::java::Methods kDownloadCallbacks{{"com/pelk/tools/DownLoadResources", "getDownLoadState", "()I",
                                                Java_com_pelk_tools_DownLoadResources_getDownLoadState}};
}  // namespace
