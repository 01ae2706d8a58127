#pragma once

#include <atomic>
#include <memory>
#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/files/unzip_listener.h"

struct ZipEntry;

/// Reads one zip archive, and packed buffers and texts. Names of archives and targets belong to the writable
/// folder unless a line says otherwise.
///
/// An entry that would land outside its folder, is damaged or can't be written fails the extraction with one
/// log line; nothing of it stays. Password-protected entries can't be read by this system's zip library.
class UnzipArchive {
  public:
    UnzipArchive();
    virtual ~UnzipArchive();
    UnzipArchive(const UnzipArchive&) = delete;
    UnzipArchive& operator=(const UnzipArchive&) = delete;

    bool openZipArchive(const char* path, const char* password);
    bool openAssetsArchive(const char* path);  // a full path
    bool closeZipArchive();

    /// Not owned; null for none.
    void setUnzipListener(UnzipListener* listener) { listener_ = listener; }
    void cleanCurZipInfo();

    /// From the listener's unZipData: the extraction fails there.
    void stop() { stopped_ = true; }

    /// One entry, to this name, if it is so large; the listener hears of it.
    bool unzipFileOfSize(const std::string& entryName, u64 size, const std::string& destination);
    /// Without a destination the entry keeps its name.
    bool unzipFileFormZipArchive(const char* entryName, const char* destination);
    /// Bytes written by the running unzipFileFormZipArchive, for whoever shows its progress.
    static std::atomic<int> m_pUnzipSize;

    /// The text behind a 4-byte length and a zlib stream; empty when it isn't exactly that long, or above 16 MiB.
    [[nodiscard]] static std::string unzipTextData(const void* data, u32 size);

    // Only kept: nothing in the game calls these.
    void getCurUnzipInfo(tCurUnzipInfo* out) const { *out = info_; }
    /// Puts each entry at `folder` directly followed by its name: end the folder with "/".
    bool unzipAllFileFromZipArchive(const char* folder);
    /// A whole archive without a listener.
    static bool unzip(const char* zipPath, const char* folder, const char* password);
    /// One entry of an archive at a full path; null, with `size` 0, on failure.
    [[nodiscard]] static std::unique_ptr<char[]> getFileDataFromZip(const char* zipPath, const char* entryName,
                                                                    u32* size, const char* password);
    /// Inflates a zlib stream into a new buffer for the caller to free(). Null when it is damaged or far
    /// greater than the size that setMaxBufSize allows.
    static bool unzipData(void** out, u32* outSize, const void* data, u32 size);
    /// The largest piece that is held in memory at once, 5 MiB at start.
    static void setMaxBufSize(u32 size);

  private:
    bool open(const std::string& fullPath);
    bool unzipCurrentEntry(const std::string& folder);
    bool extractTold(const ZipEntry& entry, const std::string& destination);

    std::string password_;
    void* zip_ = nullptr;
    tCurUnzipInfo info_;
    UnzipListener* listener_ = nullptr;
    bool stopped_ = false;
};

// The same by other names.
bool unzipData(void** out, u32* outSize, const void* data, u32 size);
struct FileData;
bool unzipFileData(const FileData& in, FileData& out);
