/*
 * Unpacks entries of zip archives to files or memory, and zlib buffers and texts to memory. An
 * archive must be opened first; from then on zip_ carries a current entry, which first/next or
 * unzLocateFile chooses and readInfo and extract then work on. Extraction goes through extract and
 * copyEntry, which hand the count of written bytes to a callback: extractTold passes it to the
 * listener, unzipFileFormZipArchive to the static m_pUnzipSize. The buffer functions use no
 * archive, but share the largestPiece limit with copyEntry.
 */
#include "kxtek/files/unzip_archive.h"

#include <minizip/unzip.h>
#include <zlib.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <utility>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/files/deflate.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/inflate.h"
#include "kxtek/files/load_data.h"

/// What an archive says of one of its files.
struct ZipEntry {
    std::string name;  // with "/" between its parts
    std::string comment;
    u64 size = 0;
    u64 packedSize = 0;
    bool isProtected = false;
};

namespace {

// Read anew by each copyEntry and unzipData call: for the first it is the piece size, for the
// second the capacity beyond which a buffer no longer grows.
std::atomic<u32> largestPiece{5 << 20};
constexpr u32 kLongestText = 16 << 20;

// Asks twice: first for the lengths of name and comment, then for the texts themselves, into
// strings of just that length.
bool readInfo(unzFile zip, ZipEntry& entry) {
    unz_file_info64 info;
    if (unzGetCurrentFileInfo64(zip, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return false;
    std::string name(info.size_filename, '\0');
    entry.comment.resize(info.size_file_comment);
    if (unzGetCurrentFileInfo64(zip, nullptr, name.data(), name.size(), nullptr, 0, entry.comment.data(),
                                entry.comment.size()) != UNZ_OK)
        return false;
    // Later checks split names at "/" only, so a backslash must not survive here.
    entry.name = stringReplace(name, "\\", "/");
    entry.size = info.uncompressed_size;
    entry.packedSize = info.compressed_size;
    // Bit 0 of the flags marks an encrypted entry in the zip format.
    entry.isProtected = info.flag & 1;
    return true;
}

// A protected entry without a password fails at once; for an unprotected one the password is
// ignored.
bool openEntry(unzFile zip, const ZipEntry& entry, const std::string& password) {
    const bool opened = entry.isProtected
                            ? !password.empty() && unzOpenCurrentFilePassword(zip, password.c_str()) == UNZ_OK
                            : unzOpenCurrentFile(zip) == UNZ_OK;
    if (!opened)
        engine::logWarning("zip: %s %s", entry.name.c_str(),
                           entry.isProtected ? "needs a password, which can't be used here" : "is damaged");
    return opened;
}

/// Whether the name stays inside the folder that it is put into.
bool staysInside(const std::string& name) {
    if (name.empty() || name[0] == '/' || (name.size() > 1 && name[1] == ':')) return false;
    // Whole parts are compared: "a/../b" is refused, while "a..b/c" passes.
    const std::vector<std::string> parts = stringSplit(name, "/");
    return std::find(parts.begin(), parts.end(), "..") == parts.end();
}

/// Writes the open entry piece by piece, until `progress` returns false. A wrong checksum shows only when the entry is
/// closed.
template <class Progress>
bool copyEntry(unzFile zip, const ZipEntry& entry, FileControl& target, Progress progress) {
    // With 5 MiB pieces an entry of 12 MiB is copied as 5, 5 and 2. An empty entry skips the loop,
    // so its progress is never called.
    std::vector<char> piece(std::min<u64>(entry.size, largestPiece));
    for (u64 written = 0; written < entry.size;) {
        const int wanted = static_cast<int>(std::min<u64>(entry.size - written, piece.size()));
        // Fewer bytes than wanted mean that the packed data ends before the promised size.
        if (unzReadCurrentFile(zip, piece.data(), static_cast<unsigned>(wanted)) != wanted) return false;
        if (target.writeData(piece.data(), static_cast<u32>(wanted)) != wanted) return false;
        written += static_cast<u64>(wanted);
        if (!progress(written)) return false;
    }
    return target.refresh() == 0 && unzCloseCurrentFile(zip) == UNZ_OK;
}

/// Extracts the archive's present entry. A directory only makes its folders.
template <class Progress>
bool extract(unzFile zip, const ZipEntry& entry, const std::string& destination, const std::string& password,
             Progress progress) {
    if (destination.ends_with('/')) return FileControl::createFileParentsDir(destination);
    // Comes before the target is created, so an entry that can't be opened leaves no empty file
    // behind.
    if (!openEntry(zip, entry, password)) return false;
    auto target = FileControl::createFileControl(destination, "wb", FileControl::kWritable, /*createParents=*/true);
    const bool copied = target && copyEntry(zip, entry, *target, progress);
    if (copied) {
        engine::logDebug("Unzip file <%s> ", destination.c_str());
        return true;
    }
    engine::logWarning("zip: can't %s %s", target ? "unpack" : "write", destination.c_str());
    // Also reached when progress returned false: a stopped extraction leaves no partial file.
    if (target) FileControl::removeFile(destination);
    return false;
}

}  // namespace

std::atomic<int> UnzipArchive::m_pUnzipSize;

// The counter is shared by all archives, so each new object sets it back to 0, also the local ones
// in unzip and getFileDataFromZip.
UnzipArchive::UnzipArchive() { m_pUnzipSize = 0; }

UnzipArchive::~UnzipArchive() {
    if (!closeZipArchive()) engine::assertionFailed("kxtek/KXFile", "~UnzipArchive", __LINE__);
}

bool UnzipArchive::open(const std::string& fullPath) {
    closeZipArchive();
    zip_ = unzOpen64(fullPath.c_str());
    unz_global_info64 info;
    if (!zip_ || unzGetGlobalInfo64(zip_, &info) != UNZ_OK) {
        engine::logWarning("zip: %s is missing or no archive", fullPath.c_str());
        return false;
    }
    info_.fileCount = static_cast<int>(info.number_entry);
    return true;
}

bool UnzipArchive::openZipArchive(const char* path, const char* password) {
    // A null password keeps the one from an earlier call.
    if (password) password_ = password;
    return open(FileControl::fullWritePathFromRelative(path, /*skipConvert=*/false));
}

bool UnzipArchive::openAssetsArchive(const char* path) { return open(path); }

bool UnzipArchive::closeZipArchive() {
    // The handle is forgotten before closing, so a second call, such as the destructor's, finds
    // null and succeeds.
    void* zip = std::exchange(zip_, nullptr);
    return !zip || unzClose(zip) == UNZ_OK;
}

// Keeps the file count, which only open sets, and resets the rest before another extraction.
void UnzipArchive::cleanCurZipInfo() {
    const int count = info_.fileCount;
    info_ = {};
    info_.fileCount = count;
}

bool UnzipArchive::unzipAllFileFromZipArchive(const char* folder) {
    if (!zip_) return false;
    cleanCurZipInfo();
    int state = unzGoToFirstFile(zip_);
    for (; state == UNZ_OK; state = unzGoToNextFile(zip_)) {
        if (!unzipCurrentEntry(folder ? folder : "")) {
            if (listener_) listener_->unZipErro(1);
            return false;
        }
        // Counted after the entry is done: while the first is unpacked, the listener sees index 0.
        ++info_.fileIndex;
    }
    // Running out of entries is the one good end; another code means that the archive's directory
    // couldn't be read on.
    return state == UNZ_END_OF_LIST_OF_FILE;
}

bool UnzipArchive::unzipCurrentEntry(const std::string& folder) {
    ZipEntry entry;
    if (!readInfo(zip_, entry)) return false;
    if (!staysInside(entry.name)) {
        engine::logWarning("zip: %s leads out of its folder", entry.name.c_str());
        return false;
    }
    return extractTold(entry, folder + entry.name);
}

bool UnzipArchive::unzipFileOfSize(const std::string& entryName, u64 size, const std::string& destination) {
    cleanCurZipInfo();
    ZipEntry entry;
    // unzLocateFile makes the entry current, so it must precede readInfo. The 1 asks for exact
    // case, and it compares the stored name, before backslashes are replaced.
    return zip_ && unzLocateFile(zip_, entryName.c_str(), 1) == UNZ_OK && readInfo(zip_, entry) && entry.size == size &&
           extractTold(entry, destination);
}

bool UnzipArchive::extractTold(const ZipEntry& entry, const std::string& destination) {
    info_.fileName = entry.name;
    info_.fileComment = entry.comment;
    info_.fileSize = entry.size;
    info_.unzipSize = 0;
    return extract(zip_, entry, destination, password_, [this](u64 written) {
        info_.unzipSize = written;
        if (listener_) listener_->unZipData(info_);
        // Read after the listener has run, so a stop() from unZipData takes effect right after
        // that piece.
        return !stopped_;
    });
}

bool UnzipArchive::unzipFileFormZipArchive(const char* entryName, const char* destination) {
    m_pUnzipSize = 0;
    ZipEntry entry;
    if (!zip_ || unzLocateFile(zip_, entryName, 1) != UNZ_OK || !readInfo(zip_, entry)) return false;
    // Only the archive's own name is checked; a destination from the caller is used as it stands.
    if (!destination && !staysInside(entry.name)) return false;
    return extract(zip_, entry, destination ? destination : entry.name, password_, [](u64 written) {
        m_pUnzipSize = static_cast<int>(written);
        return true;
    });
}

bool UnzipArchive::unzip(const char* zipPath, const char* folder, const char* password) {
    UnzipArchive archive;
    return archive.openZipArchive(zipPath, password) && archive.unzipAllFileFromZipArchive(folder);
}

std::unique_ptr<char[]> UnzipArchive::getFileDataFromZip(const char* zipPath, const char* entryName, u32* size,
                                                         const char* password) {
    *size = 0;
    UnzipArchive archive;
    ZipEntry entry;
    if (!zipPath || !entryName || !archive.openAssetsArchive(zipPath) ||
        unzLocateFile(archive.zip_, entryName, 1) != UNZ_OK || !readInfo(archive.zip_, entry))
        return nullptr;
    // The directory of a damaged archive may promise anything.
    std::error_code failure;
    const u64 archiveSize = std::filesystem::file_size(zipPath, failure);
    // These tests precede the allocation, so a false size can't claim memory: packed data can't
    // outgrow the archive, nor unpack beyond the best ratio. INT32_MAX keeps the size within the
    // int that unzReadCurrentFile returns.
    if (failure || entry.packedSize > archiveSize || entry.size / engine::kBestDeflateRatio > entry.packedSize ||
        entry.size > INT32_MAX || !openEntry(archive.zip_, entry, password ? password : ""))
        return nullptr;
    // An empty entry still gets a non-null pointer, which tells it from a failure.
    auto data = std::make_unique<char[]>(entry.size);
    const int wanted = static_cast<int>(entry.size);
    if (unzReadCurrentFile(archive.zip_, data.get(), static_cast<unsigned>(wanted)) != wanted ||
        unzCloseCurrentFile(archive.zip_) != UNZ_OK) {
        engine::logWarning("zip: %s in %s is damaged", entryName, zipPath);
        return nullptr;
    }
    *size = static_cast<u32>(entry.size);
    return data;
}

bool UnzipArchive::unzipData(void** out, u32* outSize, const void* data, u32 size) {
    *out = nullptr;
    z_stream stream{};
    stream.next_in = static_cast<Bytef*>(const_cast<void*>(data));
    stream.avail_in = size;
    if (inflateInit(&stream) != Z_OK) return false;
    // 1000 packed bytes start with 2000, and 10 with 64. Widening first keeps the doubling from
    // overflowing 32 bits.
    std::size_t capacity = std::max<std::size_t>(2 * std::size_t{size}, 64);
    auto* buffer = static_cast<Bytef*>(std::malloc(capacity));
    int state = Z_OK;
    while (buffer) {
        // Set anew each round, since realloc may have moved the buffer; total_out is where the
        // last round ended.
        stream.next_out = buffer + stream.total_out;
        stream.avail_out = static_cast<uInt>(capacity - stream.total_out);
        state = inflate(&stream, Z_NO_FLUSH);
        const bool wantsMore = (state == Z_OK || state == Z_BUF_ERROR) && stream.avail_out == 0;
        // The limit is tested before doubling, so the result may exceed it: 1 MiB of input under a
        // 5 MiB limit tries 2, 4 and 8 MiB, then gives up.
        if (!wantsMore || capacity > largestPiece) break;
        capacity *= 2;
        auto* larger = static_cast<Bytef*>(std::realloc(buffer, capacity));
        // The old buffer stays valid when realloc fails, and is freed below because the stream
        // hasn't ended.
        if (!larger) break;
        buffer = larger;
    }
    const std::size_t length = stream.total_out;
    inflateEnd(&stream);
    if (state != Z_STREAM_END) {
        std::free(buffer);
        return false;
    }
    // Trims the spare capacity. At least one byte is asked for, as realloc to 0 may free the
    // buffer and return null.
    void* fitting = std::realloc(buffer, std::max<std::size_t>(length, 1));
    *out = fitting ? fitting : buffer;
    if (outSize) *outSize = static_cast<u32>(length);
    return true;
}

std::string UnzipArchive::unzipTextData(const void* data, u32 size) {
    std::string text;
    u32 length;
    if (size < sizeof length) return text;
    // Copied, since the data needn't be aligned for a u32.
    std::memcpy(&length, data, sizeof length);
    if (length <= kLongestText)
        inflateExactly(static_cast<const char*>(data) + sizeof length, size - sizeof length, length, text);
    else
        engine::logWarning("a packed text of %u bytes is refused", length);
    return text;
}

// A piece of 0 bytes would keep copyEntry looping without progress, and one above INT32_MAX
// wouldn't fit its int.
void UnzipArchive::setMaxBufSize(u32 size) { largestPiece = std::clamp<u32>(size, 1, INT32_MAX); }

bool unzipData(void** out, u32* outSize, const void* data, u32 size) {
    return UnzipArchive::unzipData(out, outSize, data, size);
}

bool unzipFileData(const FileData& in, FileData& out) {
    void* data;
    if (!UnzipArchive::unzipData(&data, &out.size, in.data, in.size)) data = nullptr;
    out.data = static_cast<u8*>(data);
    return data != nullptr;
}
