/*
 * Inflates a whole zlib stream into a string sized beforehand to the promised length.
 */
#include "kxtek/files/inflate.h"

#include <zlib.h>

#include "engine/files/deflate.h"

bool inflateExactly(const void* stream, std::size_t size, u32 length, std::string& out) {
    out.clear();
    if (length / engine::kBestDeflateRatio > size) return false;
    out.resize(length);
    uLongf inflated = length;
    if (uncompress(reinterpret_cast<Bytef*>(out.data()), &inflated, static_cast<const Bytef*>(stream), size) == Z_OK &&
        inflated == length)
        return true;
    out.clear();
    return false;
}
