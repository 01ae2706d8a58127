/*
 * Copies sounds from the patch store to single files on the disk, guided by a text list and by
 * comparing sizes, not contents.
 */
#include "Classes/download/sound_files.h"

#include "Classes/download/pack_files.h"
#include "engine/base/log.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"

void processSoundFile() {
    std::vector<std::string> lines;
    loadSplitWithLine("/sound/soundlist.txt", lines);
    for (const std::string& line : lines) {
        const std::vector<std::string> fields = stringSplit(stringTrim(line), ":");
        u64 size = 0;
        // A usable line looks like "a:1234:music\b.mp3": the size stands second and the path
        // third. Others are skipped silently.
        if (fields.size() < 3 || !stringEndWith(fields.back(), ".mp3") || !stringToU64(fields[1], size)) continue;
        const std::string path = stringReplace(fields[2], "\\", "/");
        // A path that climbs out of its folder is refused before anything is deleted or written.
        if (path.find("..") != std::string::npos)
            engine::logWarning("no sound file: %s", path.c_str());
        else if (isNeedCopySound(path, static_cast<s64>(size)))
            copySoundData(path);
    }
}

bool isNeedCopySound(const std::string& path, s64 size) {
    const s64 onDisk = sizeOnDisk(path);
    // A negative size means that there is no such file; a copy is then needed only if the package
    // lacks it in this size too.
    if (onDisk < 0) return !isPackaged(path, size);
    if (onDisk == size) return false;
    FileControl::removeFile(path);
    return true;
}

bool copySoundData(const std::string& path) {
    const LoadedFile sound("patch://" + path);
    // A short write counts as failure. The stump has the wrong size, so isNeedCopySound() deletes
    // it next time.
    return sound &&
           FileControl::saveDataToFile(path, sound.data(), sound.size(), /*createParents=*/true) == sound.size();
}
