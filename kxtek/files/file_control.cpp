/*
 * Turns relative names into paths in the app package or the writable folder, and does the reading,
 * writing and folder work there. Names that go to the writable folder pass through
 * fullWritePathFromRelative(), which joins a base folder, a root folder and the name from settings
 * shared by the whole process under one mutex. An open file is either a stream or, when it comes
 * from the package, a block of memory with no stream; the value readers and writers use only the
 * stream. That mutex isn't recursive, so functions here release it before they call one another.
 */
#include "kxtek/files/file_control.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <filesystem>
#include <mutex>

#include "engine/base/log.h"
#include "engine/files/package.h"

namespace fs = std::filesystem;

namespace {

// Process-wide settings behind the mutex. `roots` is indexed by eDirectoryLocation; a root is
// empty or ends in '/', as does `sdWritable`, because paths are made by plain concatenation.
struct Places {
    std::mutex mutex;
    bool hasSDCard = true;
    std::string innerPath;
    std::string sdCardPath;
    std::string sdWritable;  // empty: the platform's writable folder
    std::array<std::string, 3> roots;
    eDirectoryLocation userLocation = kRootLocation;
    void (*convert)(std::string&) = nullptr;
};

// Never deleted, so that destructors of static objects can still resolve names while the process
// ends.
Places& places() {
    static auto* const all = new Places;
    return *all;
}

// Copies the pointer under the lock but calls it after the release, so a convert function may
// itself call FileControl without a deadlock.
std::string converted(std::string name) {
    void (*convert)(std::string&);
    {
        const std::lock_guard lock(places().mutex);
        convert = places().convert;
    }
    if (convert) convert(name);
    return name;
}

// Takes the mutex on its way, so it must not be called with the mutex held.
std::string writable(const std::string& name) {
    return FileControl::fullWritePathFromRelative(name.c_str(), /*skipConvert=*/false);
}

bool exists(const std::string& path) { return access(path.c_str(), F_OK) == 0; }

bool isFullPath(const std::string& name) { return name.starts_with('/') || (name.size() > 1 && name[1] == ':'); }

// True for a name that climbs above its start: "a/../../b" normalises to "../b" and is caught,
// while "a/../b" becomes "b" and passes. The leading '/' goes first, because normalising "/../b"
// would swallow the "..". A zero byte is refused since the path would be cut there and another
// name opened than the one checked.
bool leavesItsFolder(const std::string& name) {
    const fs::path path = fs::path(name).relative_path().lexically_normal();
    return name.find('\0') != std::string::npos || (!path.empty() && *path.begin() == "..");
}

constexpr mode_t kOwnerOnly = 0700;

// Makes one level only: the parent must be there already.
bool makeFolder(const std::string& path) { return exists(path) || mkdir(path.c_str(), kOwnerOnly) == 0; }

/// False as soon as something can't be removed.
bool removeTree(const fs::path& folder) {
    std::error_code failure;
    for (fs::directory_iterator entry(folder, failure), end; !failure && entry != end; entry.increment(failure)) {
        std::error_code problem;
        // Looks at the link itself, not its target, so a link to a folder is removed as an entry
        // and not entered.
        const fs::file_status status = entry->symlink_status(problem);
        // An entry that can't be examined is left where it is; the folder is then not empty, and
        // its own removal below fails.
        if (problem) continue;
        // The nested result isn't needed: whatever it leaves behind keeps this folder from being
        // removed, which gives false at the end.
        if (fs::is_directory(status))
            removeTree(entry->path());
        else if ((!fs::is_regular_file(status) && !fs::is_symlink(status)) || !fs::remove(entry->path(), problem))
            return false;
    }
    return !failure && fs::remove(folder, failure);
}

// Copies the bytes as they lie in memory. With three bytes left, readInt() gives 0, yet those
// three bytes are consumed.
template <class Value>
Value readValue(FileControl& file) {
    Value value{};
    // A value that is cut off counts as missing.
    return file.getData(&value, sizeof value) == sizeof value ? value : Value{};
}

template <class Value>
int writeValue(FileControl& file, Value value) {
    return file.writeData(&value, sizeof value);
}

std::size_t lineLength(const u8* text, std::size_t size) {
    return static_cast<std::size_t>(std::find_if(text, text + size, [](u8 c) { return c == '\r' || c == '\n'; }) -
                                    text);
}

/// Takes the first line; returns where the next one starts.
std::size_t takeLine(std::string& line, const u8* text, std::size_t size) {
    // Swallows the whole run of line ends, so blank lines between two texts vanish: "ab\r\n\r\ncd"
    // gives "ab" and returns 6, the index of 'c'.
    std::size_t end = lineLength(text, size);
    line.assign(reinterpret_cast<const char*>(text), end);
    while (end < size && (text[end] == '\r' || text[end] == '\n')) ++end;
    return end;
}

}  // namespace

std::unique_ptr<FileControl> FileControl::createFileControl(const std::string& name, const std::string& mode,
                                                            short location, bool createParents) {
    auto file = std::make_unique<FileControl>();
    if (!file->init(name, mode, location, createParents)) return nullptr;
    return file;
}

FileControl::~FileControl() {
    if (stream_) std::fclose(stream_);
}

// Tries the package first if asked, then the writable folder, else takes the name as a plain path.
// The package wins over a writable file of the same name.
bool FileControl::init(const std::string& name, const std::string& mode, short location, bool createParents) {
    mode_ = mode;
    fullPath_ = name;
    if ((location & kPackage) && isFileExistInAndroidZip(name)) {
        // Whatever mode was asked for, a packaged file is read-only; isWriteable() and
        // isReadable() go by this.
        mode_ = "rb";
        auto data = engine::AppPackage::read(name);
        if (!data) return false;
        content_ = std::move(*data);
        contentRead_ = true;
        size_ = static_cast<u32>(content_.size());
        return true;
    }
    if (location & kWritable) {
        // Must come before the path is joined, while the name still stands alone.
        if (leavesItsFolder(name)) return false;
        fullPath_ = writable(name);
        // Only modes that write make folders; opening for reading leaves the disk as it was. This
        // relies on `mode_` being set above.
        if (createParents && isWriteable() && !createFileParentsDir(name)) return false;
    }
    // A path that doesn't exist fails in stat and goes on to fopen, which may create it.
    struct stat status;
    // fopen would take a folder, and wait for ever at a pipe.
    if (stat(fullPath_.c_str(), &status) == 0 && (S_ISDIR(status.st_mode) || S_ISFIFO(status.st_mode))) return false;
    stream_ = std::fopen(fullPath_.c_str(), mode.c_str());
    return stream_ != nullptr;
}

u32 FileControl::getFileSize() {
    if (size_ == 0 && stream_) {
        std::fseek(stream_, 0, SEEK_END);
        // ftell gives -1 on failure, which becomes 0. As 0 also means "not known", an empty file
        // is measured, and rewound, at each call.
        size_ = static_cast<u32>(std::clamp<long>(std::ftell(stream_), 0, UINT32_MAX));
        std::rewind(stream_);
    }
    return size_;
}

char* FileControl::getFileData() {
    if (!isReadable()) return nullptr;
    if (!contentRead_ && stream_) {
        content_.resize(getFileSize());
        // Needed although getFileSize() rewinds: with a size already known it leaves the position
        // alone, and the read would start midway.
        std::rewind(stream_);
        // Shrinks to what was really read, so content and size agree even after a short read.
        content_.resize(std::fread(content_.data(), 1, content_.size(), stream_));
        size_ = static_cast<u32>(content_.size());
        contentRead_ = true;
    }
    return content_.empty() ? nullptr : reinterpret_cast<char*>(content_.data());
}

int FileControl::writeData(const void* data, u32 length) {
    if (!isWriteable() || !stream_) return 0;
    // The known size is out of date from here on; the next getFileSize() measures again.
    size_ = 0;
    return static_cast<int>(std::fwrite(data, 1, length, stream_));
}

int FileControl::getData(void* buffer, u32 length) {
    return stream_ ? static_cast<int>(std::fread(buffer, 1, length, stream_)) : 0;
}

// Without a stream a seek fails, but refresh() succeeds below, as there is nothing to flush.
int FileControl::seek(long offset, int whence) { return stream_ ? std::fseek(stream_, offset, whence) : -1; }
int FileControl::refresh() { return stream_ ? std::fflush(stream_) : 0; }

bool FileControl::getLineTextWithAllData(std::string& line) {
    const char* data = getFileData();
    if (!data) return false;
    // getFileData() has filled `content_` by now. At the end the rest has length 0, which gives an
    // empty line and so false.
    lineCursor_ += takeLine(line, content_.data() + lineCursor_, content_.size() - lineCursor_);
    return !line.empty();
}

const u8* FileControl::getLineTextFromBuf(std::string& line, const u8* buffer, u32 length) {
    if (!buffer) return nullptr;
    const std::size_t next = takeLine(line, buffer, length);
    return line.empty() ? nullptr : buffer + next;
}

bool FileControl::saveToFile(const std::string& name, bool createParents) {
    // Opening the same path with "wb" would empty the source before it is read.
    if (writable(name) == fullPath_) return false;
    const auto copy = createFileControl(name, "wb", kWritable, createParents);
    if (!copy) return false;
    engine::logDebug("Open saved file success %s", copy->getFullPath().c_str());
    const char* data = getFileData();
    const int written = data ? copy->writeData(data, getFileSize()) : 0;
    // The flush counts too, since a full disk may show only then. An empty source writes 0 of 0
    // bytes and succeeds.
    return copy->refresh() == 0 && static_cast<u32>(written) == getFileSize();
}

bool FileControl::readBool() { return readValue<u8>(*this) == 1; }
char FileControl::readChar() { return readValue<char>(*this); }
short FileControl::readShort() { return readValue<s16>(*this); }
int FileControl::readInt() { return readValue<s32>(*this); }

// The count is limited to the bytes left, so a damaged one can't demand a huge buffer: a count of
// 1000 with 10 bytes left allocates and returns 10. A negative or cut-off count gives an empty
// text.
std::string FileControl::readString() {
    const s64 count = readInt();
    if (!stream_ || count <= 0) return {};
    const long here = std::ftell(stream_);
    std::fseek(stream_, 0, SEEK_END);
    const s64 left = std::ftell(stream_) - here;
    std::fseek(stream_, here, SEEK_SET);
    std::string text(static_cast<std::size_t>(std::clamp<s64>(count, 0, left)), '\0');
    text.resize(static_cast<std::size_t>(getData(text.data(), static_cast<u32>(text.size()))));
    return text;
}

int FileControl::writeBool(bool value) { return writeValue<u8>(*this, value ? 1 : 0); }
int FileControl::writeChar(char value) { return writeValue(*this, value); }
int FileControl::writeShort(short value) { return writeValue<s16>(*this, value); }
int FileControl::writeInt(int value) { return writeValue<s32>(*this, value); }

// The returned count leaves out the four bytes of the length: "abc" puts 7 bytes in the file and
// returns 3. Only the length up to the first zero byte is stored, so that readString() stays in
// step.
int FileControl::writeString(const std::string& text) {
    const auto length = static_cast<u32>(std::strlen(text.c_str()));
    writeInt(static_cast<int>(length));
    return writeData(text.data(), length);
}

// Copies both paths, so the caller's texts needn't last; neither may be null.
void FileControl::setSDCardData(bool hasSDCard, const char* innerPath, const char* sdCardPath) {
    const std::lock_guard lock(places().mutex);
    places().hasSDCard = hasSDCard;
    places().innerPath = innerPath;
    places().sdCardPath = sdCardPath;
}

// The pointer leads into the shared settings and holds until setSDCardData() is called again.
const char* FileControl::getSdCardPath() {
    const std::lock_guard lock(places().mutex);
    return places().hasSDCard ? places().sdCardPath.c_str() : places().innerPath.c_str();
}

// Makes the folders level by level, since mkdir needs the parent. With card "/sd" and folder "a/b"
// the search starts at index 4, behind the card's own slash, and makes "/sd/a", then "/sd/a/b".
// The card's folder itself must exist.
bool FileControl::setWriteablePathInSD(const std::string& folder) {
    const std::string card = getSdCardPath();
    std::string path = card + "/" + folder + "/";
    bool made = !card.empty();  // without a card the folder would land in the root of the file system
    for (std::size_t end = card.size() + 1; made && (end = path.find('/', end)) != std::string::npos; ++end) {
        made = makeFolder(path.substr(0, end));
        if (!made) engine::logWarning("Create dir fail ! %s", path.c_str());
    }
    // An empty path is what sends fullWritePathFromRelative() back to the platform's folder.
    if (!made) path.clear();
    const std::lock_guard lock(places().mutex);
    places().sdWritable = path;
    return made;
}

const std::string& FileControl::getWriteablePathInSD() { return places().sdWritable; }

// The old root is cleared first because the calls below resolve names through it: with root "a/"
// in use, a new root "b" would end up as "a/b". If the folder can't be made, the root stays empty.
bool FileControl::setRootPath(const std::string& folder) {
    {
        const std::lock_guard lock(places().mutex);
        places().roots[0].clear();
    }
    if (folder.empty()) return true;
    if (!isFileOrDirExist(folder, kPackage | kWritable) && !createDir(folder)) return false;
    const std::lock_guard lock(places().mutex);
    places().roots[0] = folder + "/";
    return true;
}

const std::string& FileControl::getRootPath() { return getRootPath(getUserLocation()); }
const std::string& FileControl::getRootPath(eDirectoryLocation location) {
    return places().roots[static_cast<std::size_t>(location)];
}

// The value becomes an index into `roots`, so it must be one of the three enumerators.
void FileControl::cdUserDirectory(eDirectoryLocation location) {
    const std::lock_guard lock(places().mutex);
    places().userLocation = location;
}

eDirectoryLocation FileControl::getUserLocation() {
    const std::lock_guard lock(places().mutex);
    return places().userLocation;
}

void FileControl::setPathConvertFunc(void (*convert)(std::string&)) {
    const std::lock_guard lock(places().mutex);
    places().convert = convert;
}

void FileControl::setResourcePath(const std::string& path) { engine::AppPackage::open(path); }

bool FileControl::addSkipBackupAttribute(const std::string&) { return false; }

// Converts the name before locking, because converted() takes the same mutex.
std::string FileControl::fullWritePathFromRelative(const char* name, bool skipConvert) {
    const std::string relative = skipConvert ? name : converted(name);
    const std::lock_guard lock(places().mutex);
    // On the card the root folder is the first one, whatever the user location: "/sd/app/" with
    // root "u1/" and "a.txt" gives "/sd/app/u1/a.txt".
    if (!places().sdWritable.empty()) return places().sdWritable + places().roots[0] + relative;
    // The platform has one writable folder for all three locations; only their root folders differ.
    return engine::writableFolder() + places().roots[places().userLocation] + relative;
}

// "ui/main.ini" and "a.png" give "ui/a.png". Without a slash, rfind's npos plus 1 wraps to 0,
// which leaves the bare name.
std::string FileControl::fullWritePathFromRelativeFile(const char* name, const char* relativeFile) {
    const std::string_view file(relativeFile);
    return std::string(file.substr(0, file.rfind('/') + 1)) + name;
}

std::string FileControl::fullPathFromRelativePathIfExist(const char* name) {
    if (isFileExistInAndroidZip(name)) return name;
    return isFileOrDirExist(name, kWritable) ? writable(name) : std::string();
}

std::string FileControl::fullPathFromRelativeFileIfExist(const char* name, const char* relativeFile) {
    const std::string beside = fullWritePathFromRelativeFile(name, relativeFile);
    return isFileExistInAndroidZip(beside) || isFileOrDirExist(name, kWritable) ? beside : std::string();
}

// Package names are relative, so a path that starts with '/' is never looked up there.
bool FileControl::isFileExistInAndroidZip(const std::string& name) {
    return !name.starts_with('/') && engine::AppPackage::contains(name);
}

bool FileControl::isFileOrDirExist(const std::string& name, short location) {
    if (location & kPackage) return isFileExistInAndroidZip(name);
    return (location & kWritable) && exists(writable(name));
}

bool FileControl::touch(const std::string& name) {
    return createFileControl(name, "wb", kWritable, /*createParents=*/true) != nullptr;
}

// The folder is cut from the converted name, as the conversion may change that part too. A name
// without a slash needs no folder.
bool FileControl::createFileParentsDir(const std::string& name) {
    const std::string relative = converted(name);
    const std::size_t end = relative.rfind('/');
    return end == std::string::npos || createDirRecursion(relative.substr(0, end));
}

bool FileControl::createDir(const std::string& name) {
    const std::string path = writable(name);
    if (makeFolder(path)) return true;
    engine::logWarning("Create dir fail ! %s", path.c_str());
    return false;
}

bool FileControl::createDirRecursion(const std::string& name) {
    if (isFileOrDirExist(name, kWritable)) return true;
    // "a/b/c" makes "a", then "a/b"; the full name follows after the loop. A slash at index 0 is
    // skipped, as nothing stands before it.
    for (std::size_t end = name.find('/'); end != std::string::npos; end = name.find('/', end + 1))
        if (end > 0 && !createDir(name.substr(0, end))) return false;
    return createDir(name);
}

// Writes beside the target and renames at the end, so readers of `name` find the old content or
// the new, never a part. Saves of the same name must not overlap, as they share the ".new" file. A
// length of 0 returns 0 in any case.
u32 FileControl::saveDataToFile(const std::string& name, const void* data, u32 length, bool createParents,
                                bool synced) {
    const std::string unfinished = name + ".new";
    auto file = createFileControl(unfinished, "wb", kWritable, createParents);
    if (!file) return 0;
    // fsync covers only what has left the stdio buffer, so the flush has to come before it.
    const bool whole = file->writeData(data, length) == static_cast<int>(length) && file->refresh() == 0 &&
                       (!synced || fsync(fileno(file->getFileHandle())) == 0);
    // Closed before the rename or removal below.
    file.reset();
    if (whole && renameFile(unfinished, name)) return length;
    removeFile(unfinished);
    return 0;
}

u32 FileControl::addDataToFile(const std::string& name, const u8* data, u32 length) {
    const auto file = createFileControl(name, "ab", kWritable, /*createParents=*/false);
    if (!file) return 0;
    const int written = file->writeData(data, length);
    // A failed flush returns 0, though part of the data may already be in the file.
    return file->refresh() == 0 ? static_cast<u32>(written) : 0;
}

// std::remove also takes an empty folder here.
bool FileControl::removeFile(const std::string& name) {
    const std::string path = writable(name);
    const bool removed = std::remove(path.c_str()) == 0;
    engine::logDebug(removed ? "Remove file success(path = %s)" : "Remove file fail (path = %s)", path.c_str());
    return removed;
}

bool FileControl::removeDir(const std::string& name) { return rmdir(writable(name).c_str()) == 0; }

bool FileControl::removeDirRecursion(const std::string& name) {
    const std::string path = isFullPath(name) ? name : writable(name);
    std::error_code failure;
    if (!fs::is_directory(path, failure)) return false;
    const bool removed = removeTree(path);
    engine::logDebug("Remove dir recursion %s: %s", removed ? "true" : "false", path.c_str());
    return removed;
}

// An existing target is replaced in one step, which saveDataToFile() builds on.
bool FileControl::renameFile(const std::string& from, const std::string& to) {
    return std::rename(writable(from).c_str(), writable(to).c_str()) == 0;
}

int FileControl::searchAllFile(const std::string& folder, std::vector<std::string>& names) {
    // Shorter names count as relative: "/" lists the writable folder, "/sd" is taken as it is.
    const std::string path = folder.size() >= 3 && isFullPath(folder) ? folder : writable(folder);
    std::error_code failure;
    // The vector may hold names already, so the result is the growth. A folder that can't be
    // opened adds none and gives 0.
    const std::size_t before = names.size();
    for (fs::directory_iterator entry(path, failure), end; !failure && entry != end; entry.increment(failure))
        names.push_back(entry->path().filename().string());
    return static_cast<int>(names.size() - before);
}

u32 readFileToEnd(void* buffer, u32 length, std::FILE* file) {
    return static_cast<u32>(std::fread(buffer, 1, length, file));
}
