#include "Classes/download/download_part_resources.h"

#include <algorithm>

#include "Classes/download/pack_files.h"
#include "Classes/download/pack_record.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/resource_data.h"
#include "engine/base/log.h"
#include "engine/run/director.h"
#include "kxtek/files/file_control.h"
#include "kxtek/resource/resource_manager.h"

std::string DownloadPartResources::getExtResDir() { return kResFolder; }

void DownloadPartResources::startDownLoad(const std::vector<std::string>& directories) {
    directories_ = directories;
    for (const std::string& directory : directories) {
        for (const DownLoadData* const pack : ResourceData::getInstnce()->getDownLoadRes(directory)) {
            downLoadData_.push_back(*pack);
            downLoadData_.back().md5Checked &= pack->loaded;  // the file of any other is still to come
        }
        cleanFileIn(directory);
    }
    initDownload();
}

void DownloadPartResources::startRenewed(const std::vector<std::string>& directories) {
    directories_ = directories;
    renewing_ = true;
    NHttpClient::getInstance()->setNoFlowTimeout(kNoFlowSeconds);
    manifest_.setFiles({DownLoadResources::manifestFile()});
    manifest_.start();
    downLoadEvent_ = kDownloadResManifest;
}

/// Packs that are in use stay as they are.
void DownloadPartResources::renewRecords() {
    const auto manifest = UpdateManifest::load(std::string("save://res/") + kManifest, /*marked=*/false);
    if (!manifest) return setDownLoadEvent(kDownloadResFailed);
    for (const DownLoadData& pack : manifest->packs) ResourceData::getInstnce()->renewMissing(pack);
    manifest_.setFiles({});
    renewing_ = false;
    startDownLoad(directories_);
}

/// Makes its folder, with nothing in it that is out of date.
void DownloadPartResources::cleanFileIn(const std::string& directory) const {
    const std::string folder = kResFolder + getTextureDir() + directory;
    FileControl::createDirRecursion(folder);
    std::vector<std::string> names;
    FileControl::searchAllFile(folder, names);
    for (const std::string& name : names) {
        const std::string file = folder + "/" + name;
        const auto owns = [&file](const DownLoadData& pack) { return file == zipOf(pack) || file == patchOf(pack); };
        if (name != kManifest && std::ranges::none_of(downLoadData_, owns)) removeAnything(file);
    }
}

void DownloadPartResources::requestConfigFile() {
    const PublicConst& app = *PublicConst::getInstance();
    NHttpClient::getInstance()->setNoFlowTimeout(kNoFlowSeconds);
    manifest_.setFiles({{app.resourceAddress + "/" + kManifest, static_cast<u16>(app.getResourcePort()), kManifest}});
    manifest_.start();
    downLoadEvent_ = kDownloadResManifest;
}

void DownloadPartResources::addPacksOfManifest() {
    if (manifest_.state() != FileFetcher::State::Finished) return;
    const auto manifest = UpdateManifest::load(std::string("save://") + kManifest, /*marked=*/false, /*inGame=*/true);
    if (!manifest) return;
    for (const DownLoadData& pack : manifest->packs) {
        if (std::ranges::count(downLoadData_, pack.zipPath, &DownLoadData::zipPath) != 0) continue;
        FileControl::createDirRecursion(kResFolder + getTextureDir() + pack.resDir);
        fromManifest_.insert(pack.zipPath);
        downLoadData_.push_back(pack);
    }
}

FileFetcher::File DownloadPartResources::fileOf(const DownLoadData& pack) const {
    const PublicConst& app = *PublicConst::getInstance();
    const std::string path = pack.zipPath.substr(fromManifest_.contains(pack.zipPath) ? getTextureDir().size() : 0);
    return {app.resourceAddress + path, static_cast<u16>(app.getResourcePort()), zipOf(pack), pack.zipSize};
}

void DownloadPartResources::initDownload() {
    download_.setFiles({});
    addPacksOfManifest();
    removeRenewedZips(downLoadData_);
    totalSize_ = doneSize_ = 0;
    std::vector<FileFetcher::File> missing;
    for (const DownLoadData& pack : downLoadData_) {
        totalSize_ += pack.zipSize;
        if (placeOf(pack) == PackPlace::Server)
            missing.push_back(fileOf(pack));
        else
            doneSize_ += pack.zipSize;
    }
    download_.setFiles(std::move(missing));
    downLoadEvent_ = kDownloadResListed;
}

void DownloadPartResources::doing() {
    if (downLoadEvent_ == kDownloadResManifest && renewing_) {
        if (manifest_.state() == FileFetcher::State::Finished) renewRecords();
        if (manifest_.state() == FileFetcher::State::Failed) setDownLoadEvent(kDownloadResFailed);
    } else if (downLoadEvent_ == kDownloadResManifest) {
        manifest_.retryWhenDue(engine::Director::get().getFrameTime());
        if (manifest_.state() == FileFetcher::State::Finished) initDownload();
    } else if (downLoadEvent_ == kDownloadResListed) {
        setDownLoadEvent(downLoadData_.empty() ? kDownloadResLoad : kDownloadResFetch);
    }
}

kDownloadResEvent DownloadPartResources::getDownLoadEvent() const {
    if (downLoadEvent_ != kDownloadResFetch) return downLoadEvent_;
    const FileFetcher::State state = download_.state();
    if (state == FileFetcher::State::Failed) return kDownloadResFailed;
    return state == FileFetcher::State::Finished ? kFetched : downLoadEvent_;
}

void DownloadPartResources::setDownLoadEvent(kDownloadResEvent event) {
    downLoadEvent_ = event;
    if (event == kDownloadResFetch) download_.start();
    if (event == kDownloadResUnpack) unZipAllFiles();
    if (event == kDownloadResLoad) initFileSystem();
}

int DownloadPartResources::getCurrentIndex() const {
    s64 left = static_cast<s64>(getDownLoadFileSize());
    const auto coming =
        std::ranges::find_if(downLoadData_, [&left](const auto& pack) { return (left -= pack.zipSize) < 0; });
    return std::min(static_cast<int>(coming - downLoadData_.begin()) + 1, getTotalDownNum());
}

float DownloadPartResources::downloadPercent(float dt) {
    if (downLoadEvent_ != kDownloadResFetch) return downLoadEvent_ == kDownloadResUnpack ? 1 : 0;
    download_.retryWhenDue(dt);
    return totalSize_ == 0 ? 1 : static_cast<float>(getDownLoadFileSize()) / static_cast<float>(totalSize_);
}

NeedDirMem DownloadPartResources::getNeedDirMem() const {
    s64 bytes = 0;
    for (const DownLoadData& pack : downLoadData_) bytes += roomNeededBy(pack);
    return NeedDirMem::of(bytes);
}

bool DownloadPartResources::isNeedUnZip() const {
    return std::ranges::any_of(downLoadData_, [](const DownLoadData& pack) { return placeOf(pack) == PackPlace::Zip; });
}

void DownloadPartResources::unZipAllFiles() {
    installer_.unpack(downLoadData_, [this](PackInstaller::Error error) {
        installError_ = error;
        if (!error) setDownLoadEvent(kDownloadResLoad);
    });
}

void DownloadPartResources::initFileSystem() {
    engine::logInfo("begin loading FileSystem");
    const bool check = PublicConst::getInstance()->getSourchCheck();
    installer_.load(downLoadData_, check, [this, check](PackInstaller::Error error) {
        installError_ = error;
        if (check) writePackRecord(installer_.packs());
        for (const DownLoadData& pack : installer_.packs())
            ResourceData::getInstnce()->addResourceData(pack, pack.loaded);
        ResourceData::getInstnce()->refreshData();
        if (!error) packsLoaded();
    });
}

void DownloadPartResources::packsLoaded() {
    engine::logInfo("End loading FileSystem");
    YQResourceManager::getInstance()->loadSceneList();
    fileSystemLoaded_ = true;
}
