#pragma once

#include <string>

#include "Classes/store/download_data.h"
#include "kxtek/base/int_types.h"

// The files of resource packs. Names count from the writable storage, and from the files of the app package: a pack may
// ship with the app. Any thread.

inline constexpr char kResFolder[] = "res/";
inline constexpr char kManifest[] = "update_Log.yq";
inline constexpr int kNoFlowSeconds = 20;  // that a manifest may stall

/// In bytes; -1 when there is no such file.
[[nodiscard]] s64 sizeOnDisk(const std::string& name);
/// Whether the app package has the file in this size. In another size it is an older one.
[[nodiscard]] bool isPackaged(const std::string& name, s64 size);
/// Whether the file is in one of the two places. A larger one on the disk is deleted: it can't grow to this one.
bool isThere(const std::string& name, s64 size);

/// Where a pack's patch archive comes from.
enum class PackPlace {
    Disk,     // it is in its place
    Package,  // copied out of the app package
    Zip,      // unpacked from the zip archive, which is complete
    Server,
};
/// The one answer to whether a pack is there. A patch archive on the disk that is another version is deleted.
PackPlace placeOf(const DownLoadData& pack);

/// Writes the packaged file to its name on the disk.
bool copyAssetFile(const std::string& name);
void removeAnything(const std::string& name);  // a file, or a folder with all in it

// The names of a pack's two archives.
[[nodiscard]] std::string zipOf(const DownLoadData& pack);
[[nodiscard]] std::string patchOf(const DownLoadData& pack);
/// The bytes that are still to be written until it can be used.
[[nodiscard]] s64 roomNeededBy(const DownLoadData& pack);
