/*
 * Finds files by name and hands out their contents as malloc buffers. placeOf splits off the
 * scheme, which leads to the package or the writable folder through loadFrom, or to the patch
 * store; a bare name tries the patch store and then the package. existData walks the same places
 * without loading. Two objects are shared by all threads and never destroyed: the register of
 * requested names and the patch store, which loadFileSystem fills.
 */
#include "kxtek/files/load_data.h"

#include <cstdlib>
#include <cstring>
#include <mutex>
#include <set>
#include <utility>

#include "engine/files/package.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/patch_file.h"
#include "kxtek/files/unzip_archive.h"

namespace {

constexpr std::string_view kPackageScheme = "res://";
constexpr std::string_view kSaveScheme = "save://";
constexpr std::string_view kPatchScheme = "patch://";

/// Every name that was ever asked for.
class NameRegister {
  public:
    void add(std::string_view name) {
        const std::lock_guard lock(mutex_);
        if (!names_.contains(name)) names_.emplace(name);
    }
    std::string all() {
        const std::lock_guard lock(mutex_);
        std::string text;
        for (const std::string& name : names_) text += name + "\xC2\xA4";
        return text;
    }

  private:
    std::mutex mutex_;
    std::set<std::string, std::less<>> names_;
};

NameRegister& requestedNames() {
    static auto* const names = new NameRegister;  // background loaders may outlive the static objects
    return *names;
}

char* copyOf(const void* data, std::size_t count, u32& size) {
    size = 0;
    // Empty data gives null, as does a size that u32 can't hold. The size is set last, so it is
    // non-zero only with a buffer.
    if (count == 0 || count > UINT32_MAX) return nullptr;
    auto* copy = static_cast<char*>(std::malloc(count));
    if (!copy) return nullptr;
    std::memcpy(copy, data, count);
    size = static_cast<u32>(count);
    return copy;
}

/// The patch store's names have "/" between their parts and in front.
std::string storeName(std::string_view name) {
    // "config\a.ini" becomes "/config/a.ini". Backslashes go first, so that a leading one doesn't
    // get a second slash in front.
    std::string normal = stringReplace(name, "\\", "/");
    if (!normal.starts_with('/')) normal.insert(0, 1, '/');
    return normal;
}

/// Names come from the server and from downloads too, so a plain path is tried only where no app has a package.
std::unique_ptr<FileControl> openIn(short location, const char* name) {
    const bool isPlainPath = location == FileControl::kPackage && !FileControl::isFileExistInAndroidZip(name);
    if (isPlainPath && !engine::AppPackage::path().empty()) return nullptr;
    return FileControl::createFileControl(name, "rb", location, /*createParents=*/true);
}

char* loadFrom(short location, const char* name, u32& size) {
    size = 0;
    const auto file = openIn(location, name);
    if (!file) return nullptr;
    // Without a handle the contents are already in memory. They are copied, so that the caller's
    // buffer can be freed with free() and outlives the file object.
    if (!file->getFileHandle()) return copyOf(file->getFileData(), file->getFileSize(), size);
    const u32 length = file->getFileSize();
    auto* data = length > 0 ? static_cast<char*>(std::malloc(length)) : nullptr;
    // The size is what getData reports, not the length asked for. When nothing was read, the
    // buffer is freed and the caller sees null and 0.
    if (data) size = static_cast<u32>(file->getData(data, length));
    if (size > 0) return data;
    std::free(data);
    return nullptr;
}

bool existsOnDisk(short location, const char* name) {
    const auto file = openIn(location, name);
    return file && file->getFileSize() > 0;
}

/// Where a name leads, and what is left of it there.
struct Place {
    enum Kind { Package, Save, Patch, Anywhere } kind;
    // Points into the text given to placeOf, so a Place is good only as long as that text.
    const char* name;
};
Place placeOf(const char* name) {
    const std::string_view text(name);
    if (text.starts_with(kPackageScheme)) return {Place::Package, name + kPackageScheme.size()};
    if (text.starts_with(kSaveScheme)) return {Place::Save, name + kSaveScheme.size()};
    if (text.starts_with(kPatchScheme)) return {Place::Patch, name + kPatchScheme.size()};
    return {Place::Anywhere, name};
}

}  // namespace

// Frees what loadData took from malloc; null is fine. In the class size_ must stay declared before
// data_, or its initialiser would reset the size that loadData has just written.
LoadedFile::~LoadedFile() { std::free(data_); }

char* loadData(const char* name, u32& size) {
    requestedNames().add(name);
    const Place place = placeOf(name);
    if (place.kind == Place::Package) return loadFromLocal(place.name, size);
    if (place.kind == Place::Save) return loadFromSave(place.name, size);
    char* data = loadFrompatch(place.name, size);
    if (data || place.kind == Place::Patch) return data;

    // Package names have no slash in front: "ui\a.png" turns into "/ui/a.png" and then "ui/a.png".
    const std::string packaged = storeName(place.name).substr(1);
    if (!engine::AppPackage::contains(packaged)) return nullptr;
    const auto bytes = engine::AppPackage::read(packaged);
    return bytes ? copyOf(bytes->data(), bytes->size(), size) : nullptr;
}

FileData loadData(const char* name) {
    FileData file;
    file.data = reinterpret_cast<u8*>(loadData(name, file.size));
    return file;
}

char* loadFromLocal(const char* name, u32& size) { return loadFrom(FileControl::kPackage, name, size); }
char* loadFromSave(const char* name, u32& size) { return loadFrom(FileControl::kWritable, name, size); }
char* loadFrompatch(const char* name, u32& size) {
    size = 0;
    return getFileSystem()->getData(storeName(name), size);
}

bool existData(const char* name) {
    const Place place = placeOf(name);
    switch (place.kind) {
        case Place::Package:
            if (FileControl::isFileExistInAndroidZip(place.name)) return engine::AppPackage::size(place.name) > 0;
            return existsOnDisk(FileControl::kPackage, place.name);
        case Place::Save:
            return existsOnDisk(FileControl::kWritable, place.name);
        default:
            const std::string stored = storeName(place.name);
            if (getFileSystem()->exist(stored)) return true;
            return place.kind == Place::Anywhere && engine::AppPackage::size(stored.substr(1)) > 0;
    }
}

std::string formThatIsThere(std::initializer_list<std::string> forms) {
    // Needs at least one form. The last one alone decides the scheme for all, so the forms must
    // share it.
    const std::string& last = std::data(forms)[forms.size() - 1];
    const bool isAnywhere = placeOf(last.c_str()).kind == Place::Anywhere;
    // A full pass over the patch store comes first. With "a.yq" there and "a.ini" in the package,
    // the forms "a.ini", "a.yq" give "a.yq".
    if (isAnywhere)
        for (const std::string& form : forms)
            if (getFileSystem()->exist(storeName(form))) return form;
    for (const std::string& form : forms) {
        if (&form == &last) break;
        if (isAnywhere ? engine::AppPackage::size(storeName(form).substr(1)) > 0 : existData(form.c_str())) return form;
    }
    return last;
}

std::string getPriFix(const char* name) { return {name, placeOf(name).name}; }
std::string getSubFix(const char* name) { return placeOf(name).name; }

int loadSplitWithLine(const char* name, std::vector<std::string>& lines) {
    const LoadedFile file(name);
    if (!file) return -1;
    lines.clear();
    constexpr int kMostLines = 16777215;
    if (stringEndWith(name, ".xml") || stringEndWith(name, ".yq"))
        stringSplit(lines, UnzipArchive::unzipTextData(file.data(), file.size()), "\n", kMostLines);
    else
        stringSplit(lines, {file.data(), file.size()}, "\n", kMostLines);
    return 1;
}

PatchFile* getFileSystem() {
    static auto* const store = new PatchFile;
    return store;
}

bool newFilesHaveCome(int& countedFiles) {
    // Stores the new count and compares with the old: from 0 to 40 gives true, and the next call
    // false until more entries come. The store's count doesn't shrink, so a change means new
    // entries.
    const int before = std::exchange(countedFiles, getFileSystem()->getSysFileReadDataCount());
    return countedFiles != before;
}

bool loadFileSystem(const char* path) {
    // The writable folder wins: when the archive is there but refused, the package isn't tried.
    if (FileControl::isFileOrDirExist(path, FileControl::kWritable))
        return getFileSystem()->load(FileControl::fullWritePathFromRelative(path, /*skipConvert=*/false).c_str());
    // An archive inside the package has no path of its own to open; the name is all there is.
    return FileControl::isFileOrDirExist(path, FileControl::kPackage) && getFileSystem()->load(path);
}

void writeData2() {
    // Collected under the register's lock; the write then runs without it, so loaders needn't wait
    // for the disk.
    const std::string names = requestedNames().all();
    FileControl::saveDataToFile("fileName.txt", names.data(), static_cast<u32>(names.size()), /*createParents=*/true);
}

bool dataEquals(const char* a, const char* b, int length) {
    // A negative length would turn into a huge count in the cast, so it must not reach memcmp.
    return length <= 0 || std::memcmp(a, b, static_cast<std::size_t>(length)) == 0;
}
