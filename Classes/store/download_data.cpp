/*
 * Turns the text of an update manifest into a list of resource packs. load reads the lines, takes
 * off the marks where they are demanded and passes the rest to parse. That pairs each patch line
 * with the zip line below it, lets readEntry split both, and keeps the pair if resourceDirectory
 * accepts both paths. A malformed pair ends the parsing, while a misplaced one is skipped.
 */
#include "Classes/store/download_data.h"

#include <algorithm>
#include <cctype>

#include "engine/base/log.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/load_data.h"
#include "kxtek/texture/yq_texture_manager.h"

namespace {

// Far beyond any disk, and far from where sums overflow.
constexpr u64 kLargestSize = u64{1} << 52;
// Tested after each pair, which adds at most 2^53, so the sum can't overflow before the test.
constexpr s64 kLargestTotal = s64{1} << 60;
constexpr std::size_t kMostPacks = 10'000;

/// One line of the manifest.
struct Entry {
    std::string md5;
    s64 size;
    std::string path;
};

std::optional<Entry> readEntry(const std::string& line, const std::string& folder) {
    const std::vector<std::string> fields = stringSplit(line, ":");
    u64 size = 0;
    if (fields.size() < 3 || fields[1].empty() || !stringToU64(fields[1], size) || size > kLargestSize)
        return std::nullopt;
    return Entry{stringTrim(fields[0]), static_cast<s64>(size),
                 folder + stringTrim(stringReplace(fields[2], "\\", "/"))};
}

/// Of a path like "res_etc/res10/a.patch" the "res10". Empty for all others: a pack can't be unpacked elsewhere, and a
/// path may lead to files that are none of ours.
std::string resourceDirectory(const std::string& path) {
    if (std::any_of(path.begin(), path.end(), [](u8 c) { return std::iscntrl(c); })) return {};
    const std::vector<std::string> parts = stringSplit(path, "/");
    // Exactly three parts: "res_etc/res10/sub/a.patch" has four and is turned down.
    if (parts.size() != 3 || parts[0] + "/" != YQTextureManager::getDownloadResourceDir()) return {};
    for (const std::string& part : parts)
        if (part.empty() || part == "." || part == "..") return {};
    return parts[1];
}

}  // namespace

std::optional<UpdateManifest> UpdateManifest::load(const std::string& name, bool marked, bool inGame) {
    std::vector<std::string> lines;
    if (loadSplitWithLine(name.c_str(), lines) < 0 || lines.empty()) return std::nullopt;
    if (marked) {
        // Three lines are the least: both marks and something between them.
        if (lines.size() < 3 || stringTrim(lines.front()) != "#start#" ||
            lines.back().find("#end#") == std::string::npos)
            return std::nullopt;
        lines.pop_back();
        lines.erase(lines.begin());
    }
    UpdateManifest manifest = parse(lines, inGame);
    if (manifest.packs.size() <= kMostPacks) return manifest;
    engine::logWarning("the manifest has too many packs");
    return std::nullopt;
}

UpdateManifest UpdateManifest::parse(const std::vector<std::string>& lines, bool inGame) {
    const std::string folder = inGame ? YQTextureManager::getDownloadResourceDir() : "";
    UpdateManifest manifest;
    s64 total = 0;
    // A line that doesn't start a pair moves on by one, a pair by two. After a lone "a.patch", the
    // lines "b.patch" and "b.patch.zip" are still found.
    for (std::size_t i = 0; i + 1 < lines.size(); ++i) {
        const std::string patchLine = stringTrim(lines[i]);
        const std::string zipLine = stringTrim(lines[i + 1]);
        if (!stringEndWith(patchLine, ".patch") || !stringEndWith(zipLine, ".patch.zip")) continue;
        ++i;
        std::optional<Entry> patch = readEntry(patchLine, folder);
        std::optional<Entry> zip = readEntry(zipLine, folder);
        if (patch && zip) total += patch->size + zip->size;
        if (!patch || !zip || total > kLargestTotal) {
            engine::logWarning("the manifest is broken at \"%s\"", patchLine.c_str());
            manifest.whole = false;
            break;
        }
        const std::string directory = resourceDirectory(patch->path);
        if (directory.empty() || resourceDirectory(zip->path).empty()) {
            engine::logWarning("the manifest has a pack in the wrong place: %s", patch->path.c_str());
            continue;
        }
        manifest.packs.push_back({zip->size, patch->size, std::move(zip->path), std::move(patch->path),
                                  std::move(zip->md5), std::move(patch->md5), directory});
    }
    return manifest;
}
