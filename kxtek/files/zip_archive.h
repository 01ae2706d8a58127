#pragma once

#include <string>
#include <string_view>

#include "kxtek/base/int_types.h"

/// Writes a zip archive of the writable folder, and packs buffers and texts.
class ZipArchive {
  public:
    ZipArchive() = default;
    virtual ~ZipArchive();
    ZipArchive(const ZipArchive&) = delete;
    ZipArchive& operator=(const ZipArchive&) = delete;

    /// True also when nothing is open.
    bool closeZipArchive();

    /// A zlib stream in a new buffer for the caller to free().
    static bool zipData(void** out, u32* outSize, const void* data, u32 size);
    /// What UnzipArchive::unzipTextData reads.
    [[nodiscard]] static std::string zipTextData(std::string_view text);

    // Only kept: nothing in the game calls these.
    /// `append` adds to an archive that exists; otherwise a new one replaces it.
    bool openZipArchive(const char* path, bool append, const char* password);
    /// Looks for the file in the app package, then in the writable folder.
    bool addFileToZipArchive(const char* fileName, const char* nameInZip);

  private:
    std::string path_;
    std::string password_;
    void* zip_ = nullptr;
};

bool zipData(void** out, u32* outSize, const void* data, u32 size);
