/*
 * Builds a zip archive through one minizip handle and, apart from it, packs memory with zlib.
 * Opening first closes what was open, adding writes a file's data as one deflated entry, and
 * closing finishes the archive; the destructor closes too and reports a failure. The static
 * packers touch no archive state.
 */
#include "kxtek/files/zip_archive.h"

#include <minizip/zip.h>
#include <zlib.h>

#include <cstdlib>
#include <utility>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "kxtek/files/file_control.h"

ZipArchive::~ZipArchive() {
    if (!closeZipArchive()) engine::assertionFailed("kxtek/KXFile", "~ZipArchive", __LINE__);
}

bool ZipArchive::openZipArchive(const char* path, bool append, const char* password) {
    closeZipArchive();
    path_ = path;
    if (password) password_ = password;
    const bool exists = FileControl::isFileOrDirExist(path, FileControl::kWritable);
    zip_ = zipOpen64(FileControl::fullWritePathFromRelative(path, /*skipConvert=*/false).c_str(),
                     append && exists ? APPEND_STATUS_ADDINZIP : APPEND_STATUS_CREATE);
    return zip_ != nullptr;
}

bool ZipArchive::addFileToZipArchive(const char* fileName, const char* nameInZip) {
    if (!zip_) return false;
    const auto file = FileControl::createFileControl(fileName, "rb", FileControl::kPackage | FileControl::kWritable,
                                                     /*createParents=*/true);
    if (!file) return false;
    const char* data = file->getFileData();
    const u32 size = data ? file->getFileSize() : 0;

    const zip_fileinfo noDate{};
    const char* password = password_.empty() ? nullptr : password_.c_str();
    // minizip wants the checksum before the data when there is a password, so it is computed ahead
    // of the entry.
    const uLong checksum = password ? crc32(0, reinterpret_cast<const Bytef*>(data), size) : 0;
    if (zipOpenNewFileInZip3(zip_, nameInZip ? nameInZip : fileName, &noDate, nullptr, 0, nullptr, 0, nullptr,
                             Z_DEFLATED, Z_DEFAULT_COMPRESSION, 0, -MAX_WBITS, DEF_MEM_LEVEL, Z_DEFAULT_STRATEGY,
                             password, checksum) != ZIP_OK) {
        engine::logWarning("%s: can't add %s%s", path_.c_str(), fileName,
                           password ? "; the zip library writes no password-protected files" : "");
        return false;
    }
    // The entry is closed even after a failed write, so the result is kept until then.
    const bool written = zipWriteInFileInZip(zip_, data, size) == ZIP_OK;
    return zipCloseFileInZip(zip_) == ZIP_OK && written;
}

bool ZipArchive::closeZipArchive() {
    // Cleared before the close, so a second call finds nothing open and returns true.
    void* zip = std::exchange(zip_, nullptr);
    return !zip || zipClose(zip, nullptr) == ZIP_OK;
}

bool ZipArchive::zipData(void** out, u32* outSize, const void* data, u32 size) {
    *out = nullptr;
    // The worst case at first; compress() takes it as the room in the buffer and replaces it with
    // the real length.
    uLongf packed = compressBound(size);
    void* buffer = std::malloc(packed);
    if (!buffer || compress(static_cast<Bytef*>(buffer), &packed, static_cast<const Bytef*>(data), size) != Z_OK) {
        std::free(buffer);
        return false;
    }
    // Gives back the unused end. When realloc fails, the old block is still valid and is handed
    // out instead.
    void* fitting = std::realloc(buffer, packed);
    *out = fitting ? fitting : buffer;
    if (outSize) *outSize = static_cast<u32>(packed);
    return true;
}

std::string ZipArchive::zipTextData(std::string_view text) {
    const u32 length = static_cast<u32>(text.size());
    std::string packed;
    // The unpacked length goes first in four bytes, lowest first: 300 becomes 44, 1, 0, 0. The
    // zlib stream follows.
    for (int shift = 0; shift < 32; shift += 8) packed += static_cast<char>(length >> shift);
    void* stream;
    u32 size;
    if (!zipData(&stream, &size, text.data(), length)) return {};
    packed.append(static_cast<const char*>(stream), size);
    std::free(stream);
    return packed;
}

bool zipData(void** out, u32* outSize, const void* data, u32 size) {
    return ZipArchive::zipData(out, outSize, data, size);
}
