/*
 * Decides by file sizes alone where a pack can be taken from; contents aren't checked here.
 * placeOf looks from the cheapest source to the dearest, and the other functions supply its sizes
 * and names or act on its answer. Asking can delete files that are no use.
 */
#include "Classes/download/pack_files.h"

#include <filesystem>

#include "engine/base/log.h"
#include "engine/files/package.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/unzip_archive.h"

s64 sizeOnDisk(const std::string& name) {
    // With the error code a missing file gives -1 instead of an exception.
    std::error_code missing;
    const auto size = std::filesystem::file_size(
        FileControl::fullWritePathFromRelative(name.c_str(), /*skipConvert=*/false), missing);
    return missing ? -1 : static_cast<s64>(size);
}

bool isPackaged(const std::string& name, s64 size) {
    return FileControl::isFileExistInAndroidZip(name) && engine::AppPackage::size(name) == static_cast<u64>(size);
}

bool isThere(const std::string& name, s64 size) {
    const s64 onDisk = sizeOnDisk(name);
    if (onDisk == size) return true;
    if (onDisk > size) FileControl::removeFile(name);
    return isPackaged(name, size);
}

PackPlace placeOf(const DownLoadData& pack) {
    const std::string patch = patchOf(pack);
    const s64 onDisk = sizeOnDisk(patch);
    if (onDisk == pack.patchSize) return PackPlace::Disk;
    // Unlike a zip, a patch archive that is too short goes as well: zips are kept because their
    // download can be resumed.
    if (onDisk >= 0) FileControl::removeFile(patch);
    if (!pack.packageOutdated && isPackaged(patch, pack.patchSize)) return PackPlace::Package;
    const s64 zipOnDisk = sizeOnDisk(zipOf(pack));
    if (zipOnDisk == pack.zipSize) return PackPlace::Zip;
    if (zipOnDisk > pack.zipSize) FileControl::removeFile(zipOf(pack));
    return !pack.packageOutdated && isPackaged(zipOf(pack), pack.zipSize) ? PackPlace::Zip : PackPlace::Server;
}

// Opens the app package itself as a zip archive, where the files lie under "assets/".
bool copyAssetFile(const std::string& name) {
    engine::logInfo("copying %s", name.c_str());
    UnzipArchive package;
    return package.openAssetsArchive(engine::AppPackage::path().c_str()) &&
           package.unzipFileFormZipArchive(("assets/" + name).c_str(), name.c_str());
}

std::string zipOf(const DownLoadData& pack) { return kResFolder + pack.zipPath; }
std::string patchOf(const DownLoadData& pack) { return kResFolder + pack.patchPath; }

void removeAnything(const std::string& name) {
    if (!FileControl::removeFile(name)) FileControl::removeDirRecursion(name);
}

s64 roomNeededBy(const DownLoadData& pack) {
    const PackPlace place = placeOf(pack);
    if (place == PackPlace::Disk) return 0;
    // With a patch of 300 bytes and a zip of 100, Server needs 400, Package and Zip 300. A zip
    // that is partly there still counts in full.
    return pack.patchSize + (place == PackPlace::Server ? pack.zipSize : 0);
}
