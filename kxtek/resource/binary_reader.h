#pragma once

#include "kxtek/resource/reader_base.h"

/// Reads the compact form, whose file names end in "bin". The game ships this one.
class YQBNReader : public KXReaderBase {
  public:
    YQBNReader(const char* data, u32 size, const std::string& path);
};
