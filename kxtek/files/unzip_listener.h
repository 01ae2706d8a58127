#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// How far an extraction has come.
struct tCurUnzipInfo {
    int fileIndex = 0;  // entries that are done
    int fileCount = 0;
    // The present entry. Sizes are those unpacked.
    std::string fileName;
    std::string fileComment;
    u64 fileSize = 0;
    u64 unzipSize = 0;  // written so far
};

/// Hears of an extraction, on the thread that extracts.
class UnzipListener {
  public:
    virtual ~UnzipListener() = default;
    virtual void unZipData(tCurUnzipInfo info) = 0;  // after each piece written
    virtual void unZipErro(int code) = 0;            // always 1: the extraction has failed
};
