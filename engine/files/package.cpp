/*
 * Reads files out of one open zip from any thread, and holds the writable folder and the reader
 * behind readFile. Opening walks the zip once and indexes each name with its position and size. A
 * read looks the name up, borrows an idle zip handle or opens another, and gives it back after
 * success. Callers hold the package by shared pointer, so a read under way finishes on its own
 * package even when open or close replaces it. One mutex guards the process-wide places, another
 * in each package its idle handles.
 */
#include "engine/files/package.h"

#include <minizip/unzip.h>

#include <cstdlib>
#include <filesystem>
#include <memory>
#include <mutex>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/files/deflate.h"

namespace engine {
namespace {

struct CloseZip {
    void operator()(void* zip) const { unzClose(zip); }
};
using Zip = std::unique_ptr<void, CloseZip>;

constexpr std::string_view kFolder = "assets/";

// "a//b" and "a///b" both become "a/b"; a single leading slash stays.
std::string withoutDoubledSlashes(const std::string& name) {
    std::string clean;
    clean.reserve(name.size());
    for (const char c : name)
        if (c != '/' || clean.empty() || clean.back() != '/') clean += c;
    return clean;
}

/// A package that is open: its index never changes, and each read has a zip handle to itself.
class OpenPackage {
  public:
    explicit OpenPackage(std::string path) : path_(std::move(path)) {}

    // Must be done before the package is shared, because lookups read the index without a lock.
    bool buildIndex() {
        Zip zip(unzOpen64(path_.c_str()));
        if (!zip) return false;
        int state = unzGoToFirstFile(zip.get());
        for (; state == UNZ_OK; state = unzGoToNextFile(zip.get())) {
            char name[1024];
            unz_file_info64 info;
            Entry entry;
            if (unzGetCurrentFileInfo64(zip.get(), &info, name, sizeof name, nullptr, 0, nullptr, 0) != UNZ_OK ||
                unzGetFilePos64(zip.get(), &entry.place) != UNZ_OK)
                return false;
            entry.size = info.uncompressed_size;
            // A name of 1024 bytes or more didn't fit the buffer with its terminator; that entry
            // is left out and the others still count.
            if (info.size_filename >= sizeof name) continue;
            const std::string_view full(name, info.size_filename);
            // A name that ends in a slash is a folder. "assets/a.png" is indexed as "a.png"; of
            // two equal names the first stays.
            if (full.substr(0, kFolder.size()) == kFolder && full.back() != '/')
                index_.emplace(full.substr(kFolder.size()), entry);
        }
        // The handle is still good, so the first read needn't open the zip again.
        giveBack(std::move(zip));
        // Any other state means the walk broke off, and a partial index counts as failure.
        return state == UNZ_END_OF_LIST_OF_FILE;
    }

    [[nodiscard]] const std::string& path() const { return path_; }
    [[nodiscard]] bool contains(const std::string& name) const { return index_.count(withoutDoubledSlashes(name)) > 0; }

    [[nodiscard]] std::uint64_t size(const std::string& name) const {
        const auto found = index_.find(withoutDoubledSlashes(name));
        return found == index_.end() ? 0 : found->second.size;
    }

    std::optional<Bytes> read(const std::string& name) {
        const auto found = index_.find(withoutDoubledSlashes(name));
        if (found == index_.end()) {
            logWarning("package: no file %s", name.c_str());
            return std::nullopt;
        }
        Zip zip = takeHandle();
        std::optional<Bytes> data = zip ? readEntry(zip.get(), found->second) : std::nullopt;
        // Only a handle whose read went through is used again. After a failure it may stand in the
        // middle of an entry, so it is closed instead.
        if (data)
            giveBack(std::move(zip));
        else
            logError("package: damaged file %s", name.c_str());
        return data;
    }

  private:
    struct Entry {
        unz64_file_pos place;
        std::uint64_t size;
    };

    static std::optional<Bytes> readEntry(unzFile zip, const Entry& entry) {
        unz_file_info64 info;
        if (unzGoToFilePos64(zip, &entry.place) != UNZ_OK ||
            unzGetCurrentFileInfo64(zip, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK ||
            unzOpenCurrentFile(zip) != UNZ_OK)
            return std::nullopt;
        // Tested before the buffer is made, so that a false size can't claim memory: 10 packed
        // bytes that promise 11440 give 11440 / 1040 = 11 and are refused. The second limit is
        // there because minizip reports the bytes read as an int.
        if (info.uncompressed_size / kBestDeflateRatio > info.compressed_size || info.uncompressed_size > INT32_MAX)
            return std::nullopt;
        Bytes data(info.uncompressed_size);
        const int size = static_cast<int>(data.size());
        // An empty file skips the read and gives empty data, which is not the same as nothing.
        if (size > 0 && unzReadCurrentFile(zip, data.data(), static_cast<unsigned>(size)) != size) return std::nullopt;
        if (unzCloseCurrentFile(zip) != UNZ_OK) return std::nullopt;  // the checksum
        return data;
    }

    Zip takeHandle() {
        {
            // Held for the list only; opening a zip below doesn't block other readers. There are
            // as many handles as reads ran at one time.
            const std::lock_guard lock(mutex_);
            if (!idle_.empty()) {
                Zip zip = std::move(idle_.back());
                idle_.pop_back();
                return zip;
            }
        }
        return Zip(unzOpen64(path_.c_str()));
    }
    void giveBack(Zip zip) {
        const std::lock_guard lock(mutex_);
        idle_.push_back(std::move(zip));
    }

    std::string path_;
    std::unordered_map<std::string, Entry> index_;
    std::mutex mutex_;
    std::vector<Zip> idle_;
};

struct Places {
    std::mutex mutex;
    std::shared_ptr<OpenPackage> package;
    std::shared_ptr<FileReader> reader;
    std::string writable;  // empty: the user's own, not asked for yet
    bool writableMade = false;
};

Places& places() {
    static auto* const all = new Places;  // background loaders may outlive the static objects
    return *all;
}

std::shared_ptr<OpenPackage> currentPackage() {
    const std::lock_guard lock(places().mutex);
    return places().package;
}

void usePackage(std::shared_ptr<OpenPackage> package) {
    const std::lock_guard lock(places().mutex);
    // The former package leaves in the parameter, which outlives the lock, so its handles are
    // closed without holding up others.
    places().package.swap(package);
}

/// Where the desktop keeps what programs save for a user.
std::string userDataFolder() {
    const auto variable = [](const char* name) {
        const char* const value = std::getenv(name);
        return std::string(value ? value : "");
    };
    // Relative values are passed over, as they would depend on the working directory: "data" here
    // leads on to HOME.
    if (const std::string data = variable("XDG_DATA_HOME"); data.starts_with('/')) return data + "/pelk/";
    if (const std::string home = variable("HOME"); home.starts_with('/')) return home + "/.local/share/pelk/";
    return "/tmp/pelk/";
}

}  // namespace

bool AppPackage::open(const std::string& path) {
    auto package = std::make_shared<OpenPackage>(path);
    const bool readable = package->buildIndex();
    if (!readable) logError("package: %s is no readable zip", path.c_str());
    // A failed open also takes away the package that was there before.
    usePackage(readable ? package : nullptr);
    return readable;
}

void AppPackage::close() { usePackage(nullptr); }

std::string AppPackage::path() {
    const auto package = currentPackage();
    return package ? package->path() : std::string();
}

bool AppPackage::contains(const std::string& name) {
    const auto package = currentPackage();
    return package && package->contains(name);
}

std::uint64_t AppPackage::size(const std::string& name) {
    const auto package = currentPackage();
    return package ? package->size(name) : 0;
}

std::optional<Bytes> AppPackage::read(const std::string& name) {
    const auto package = currentPackage();
    if (package) return package->read(name);
    logWarning("package: none is open for %s", name.c_str());
    return std::nullopt;
}

std::string writableFolder() {
    const std::lock_guard lock(places().mutex);
    std::string& folder = places().writable;
    if (folder.empty()) folder = userDataFolder();
    if (!places().writableMade) {
        std::error_code failure;
        // True only when the folder is new, so the permissions of an existing one stay as they
        // are.
        if (std::filesystem::create_directories(folder, failure))
            std::filesystem::permissions(folder, std::filesystem::perms::owner_all, failure);
        if (failure) logError("can't create the folder %s: %s", folder.c_str(), failure.message().c_str());
    }
    // Set after a failure too: creation is tried, and its error logged, once for each folder that
    // is set.
    places().writableMade = true;
    return folder;
}

void setWritableFolder(const std::string& folder) {
    const std::lock_guard lock(places().mutex);
    // Only the path is kept here; the next writableFolder call creates it. "save" becomes "save/",
    // and an empty one brings back the user's own folder.
    places().writable = folder.empty() || folder.back() == '/' ? folder : folder + "/";
    places().writableMade = false;
}

void setFileReader(FileReader reader) {
    auto shared = reader ? std::make_shared<FileReader>(std::move(reader)) : nullptr;
    const std::lock_guard lock(places().mutex);
    places().reader.swap(shared);
}

std::optional<Bytes> readFile(const std::string& name) {
    std::shared_ptr<FileReader> reader;
    {
        const std::lock_guard lock(places().mutex);
        // Copied under the lock but called without it: AppPackage::read takes the same mutex, so a
        // reader that falls back on it would otherwise deadlock.
        reader = places().reader;
    }
    return reader ? (*reader)(name) : AppPackage::read(name);
}

}  // namespace engine
