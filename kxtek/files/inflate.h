#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// Inflates a zlib stream that holds exactly `length` bytes. Nothing is sized before the stream could
/// hold that much; on failure `out` is empty.
bool inflateExactly(const void* stream, std::size_t size, u32 length, std::string& out);
