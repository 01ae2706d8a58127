/*
 * Keeps the resource packs grouped by directory and answers whether a directory is ready and how
 * many bytes it holds. addResourceData files each pack under its resDir, and inside that under its
 * zipPath; renewMissing may later replace what is known of it. The pack pointers handed out lead
 * into the register itself, so a change of `loaded` through them counts at the next resetResult.
 */
#include "Classes/store/resource_data.h"

#include <algorithm>

void PartResourceData::addDLData(const DownLoadData& record) {
    // The reference points into the map, so filling it in also registers a new pack. A known pack
    // is overwritten in place, which keeps pointers handed out earlier valid.
    DownLoadData*& known = byZipPath_[record.zipPath];
    if (!known) known = packs.emplace_back(std::make_unique<DownLoadData>()).get();
    *known = record;
}

DownLoadData* PartResourceData::getDLData(const std::string& zipPath) const {
    const auto found = byZipPath_.find(zipPath);
    return found == byZipPath_.end() ? nullptr : found->second;
}

void PartResourceData::resetResult() {
    // A directory without packs counts as finished.
    finished = std::all_of(packs.begin(), packs.end(), [](const auto& pack) { return pack->loaded; });
}

ResourceData* ResourceData::getInstnce() {
    static ResourceData instance;
    return &instance;
}

void ResourceData::addResourceData(DownLoadData record, bool loaded) {
    std::unique_ptr<PartResourceData>& directory = directories_[record.resDir];
    if (!directory) directory = std::make_unique<PartResourceData>();
    record.loaded = loaded;
    // Holds only for this pack until refreshData runs: after one pack with false and a second with
    // true, the directory says finished.
    directory->finished = loaded;
    directory->name = record.resDir;
    directory->addDLData(record);
}

void ResourceData::renewMissing(const DownLoadData& record) {
    const PartResourceData* const directory = getResourceData(record.resDir);
    DownLoadData* const known = directory ? directory->getDLData(record.zipPath) : nullptr;
    if (!known || known->loaded) return;
    // The mark survives the copy only while the patch is the same; with another patchMd5 it goes.
    const bool packageOutdated = known->packageOutdated && known->patchMd5 == record.patchMd5;
    *known = record;
    known->packageOutdated = packageOutdated;
}

void ResourceData::refreshData() {
    for (const auto& [name, directory] : directories_) directory->resetResult();
}

PartResourceData* ResourceData::getResourceData(const std::string& name) const {
    const auto found = directories_.find(name);
    return found == directories_.end() ? nullptr : found->second.get();
}

void ResourceData::finishDownLoad(const std::string& name) {
    if (PartResourceData* const directory = getResourceData(name)) directory->finished = true;
}

bool ResourceData::isFinishDownLoad(const std::string& name) const {
    const PartResourceData* const directory = getResourceData(name);
    return !directory || directory->finished;
}

std::vector<DownLoadData*> ResourceData::getDownLoadRes(const std::string& name) const {
    std::vector<DownLoadData*> packs;
    if (const PartResourceData* const directory = getResourceData(name))
        for (const auto& pack : directory->packs) packs.push_back(pack.get());
    return packs;
}

s64 ResourceData::needDownloadFileSize(const std::vector<std::string>& names) const {
    // An unknown directory adds nothing; one that is named twice counts twice.
    s64 size = 0;
    for (const std::string& name : names)
        for (const DownLoadData* const pack : getDownLoadRes(name)) size += pack->zipSize;
    return size;
}
