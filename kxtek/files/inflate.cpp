#include "kxtek/files/inflate.h"

#include <zlib.h>

bool inflateExactly(const void* stream, std::size_t size, u32 length, std::string& out) {
    constexpr u32 kBestRatio = 1040;  // deflate can't do better
    out.clear();
    if (length / kBestRatio > size) return false;
    out.resize(length);
    uLongf inflated = length;
    if (uncompress(reinterpret_cast<Bytef*>(out.data()), &inflated, static_cast<const Bytef*>(stream), size) == Z_OK &&
        inflated == length)
        return true;
    out.clear();
    return false;
}
