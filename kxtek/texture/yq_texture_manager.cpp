/*
 * Chooses which form of a picture to read, and works out from two text files in the writable
 * folder whether the device keeps to the small set of resources. The manifest, once there, settles
 * the second question alone. Without it, the sizes in the list of waiting patches are weighed
 * against the free space, and that check itself changes the files, by turning the list into the
 * manifest or deleting it.
 */
#include "kxtek/texture/yq_texture_manager.h"

#include <cstdlib>
#include <vector>

#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/zip_archive.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

const char* const kManifest = "res/update_Log.yq";
const char* const kWaiting = "res/update_version_b.txt";
int fullVersion = 0;

bool exists(const char* name) { return FileControl::isFileOrDirExist(name, FileControl::kWritable); }

/// The bytes of all waiting patches, each of which takes two lines: "name:size...patch" and "name:size...patch.zip".
u64 waitingBytes(const std::vector<std::string>& lines) {
    u64 sum = 0;
    for (std::size_t i = 0; i + 1 < lines.size(); ++i) {
        const std::string patch = stringTrim(lines[i]);
        const std::string zip = stringTrim(lines[i + 1]);
        // A line that doesn't start a pair is passed over alone, so pairs may begin at any line
        // and other text may stand between them.
        if (!stringEndWith(patch, ".patch") || !stringEndWith(zip, ".patch.zip")) continue;
        const std::vector<std::string> patchFields = stringSplit(patch, ":");
        const std::vector<std::string> zipFields = stringSplit(zip, ":");
        if (patchFields.size() < 2 || zipFields.size() < 2) break;
        // The patch and its zip both count: "a:100:x.patch" followed by "a:40:x.patch.zip" adds
        // 140. A field without leading digits counts as 0.
        sum += std::strtoull(patchFields[1].c_str(), nullptr, 10) + std::strtoull(zipFields[1].c_str(), nullptr, 10);
        // Together with the loop's own step this moves past both lines of the pair.
        ++i;
    }
    return sum;
}

/// The manifest is a packed text, the list is not.
bool promoteList() {
    const LoadedFile list(std::string("save://") + kWaiting);
    const std::string packed = ZipArchive::zipTextData({list.data(), list.size()});
    const u32 size = static_cast<u32>(packed.size());
    // The list is removed only after the manifest has been written in full, so a failed or short
    // write leaves the list for another try.
    return FileControl::saveDataToFile(kManifest, packed.data(), size, /*createParents=*/true) == size &&
           FileControl::removeFile(kWaiting);
}

}  // namespace

std::string YQTextureManager::redirectTextureFile(const std::string& path) {
    // All endings count as three letters: "a.jpeg" looks for "a.jetc.kxr".
    const std::string base = path.size() < 3 ? path : path.substr(0, path.size() - 3);
    // "bag.png" gives "bag.etc.kxr", then "bag.pvr.kxr" where PVR is supported, and the picture
    // itself last. The PVR name takes part only after listSupportCompressedFormats has found
    // support. A path shorter than three characters is kept whole as the base.
    const std::string etc = base + "etc.kxr";
    return isSupportPVR() ? formThatIsThere({etc, base + "pvr.kxr", path}) : formThatIsThere({etc, path});
}

void YQTextureManager::setIsFullVersion(int flag) { fullVersion = flag; }
int YQTextureManager::getFullVersion() { return fullVersion; }

int YQTextureManager::isTinyConfigFile() {
    std::vector<std::string> lines;
    if (!exists(kManifest) || loadSplitWithLine((std::string("save://") + kManifest).c_str(), lines) < 0 ||
        lines.empty())
        return 2;
    // A 'y' anywhere in the first line means the small set; later lines are not looked at.
    return lines[0].find('y') != std::string::npos ? 1 : 0;
}

int YQTextureManager::checkIsTinyRes() {
    // A manifest that can't be read or is empty yields 2 and so counts as the full set here.
    if (exists(kManifest)) return isTinyConfigFile() == 1;
    if (!exists(kWaiting)) return 0;
    std::vector<std::string> lines;
    loadSplitWithLine((std::string("save://") + kWaiting).c_str(), lines);
    constexpr u64 kMargin = 30720;
    // Counted in KiB, with 30 MiB to spare: patches of 10485760 bytes need 10240 + 30720 = 40960,
    // and the free space must be greater than that, not equal. A list that gave no lines needs the
    // margin alone.
    const s64 neededKiB = static_cast<s64>(waitingBytes(lines) / 1024 + kMargin);
    if (CCPlatformConfigExt::getDirFreeMemory() > neededKiB) {
        promoteList();
        return 0;
    }
    FileControl::removeFile(kWaiting);
    return 1;
}
