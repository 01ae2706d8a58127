#pragma once

#include <optional>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

/// A resource pack: a patch archive, and the zip archive that it is downloaded in. Paths have "/" between their parts
/// and count from the folder "res/" of the writable storage, and from the address of the resource server.
struct DownLoadData {
    s64 zipSize = 0;  // bytes
    s64 patchSize = 0;
    std::string zipPath;
    std::string patchPath;
    std::string zipMd5;  // 32 lower-case hexadecimal digits
    std::string patchMd5;
    std::string resDir;            // what the pack is for: "res" is always needed, "res50" from level 50 on
    bool loaded = false;           // its files are in the patch store
    bool md5Checked = false;       // the patch archive on the disk has the digest of the manifest
    bool packageOutdated = false;  // what the app package has of this pack hasn't
};

/// What the update manifest "update_Log.yq" says: a line "digest:size:path" for a patch archive, and right below it one
/// for its zip archive.
struct UpdateManifest {
    /// Nothing when there is no text in the file, when it names more than 10,000 packs, or when it has to be `marked`
    /// and isn't: such a one begins with "#start#" and ends with "#end#".
    [[nodiscard]] static std::optional<UpdateManifest> load(const std::string& name, bool marked, bool inGame = false);
    /// Packs that lie elsewhere than in a resource directory, "res_etc/res10/a.patch" say, are left out.
    /// The paths of one that the running game reads begin with their directory: they get the packs' folder before it.
    [[nodiscard]] static UpdateManifest parse(const std::vector<std::string>& lines, bool inGame = false);

    std::vector<DownLoadData> packs;
    bool whole = true;  // false: a pair lacks something, and what comes behind it wasn't read
};
