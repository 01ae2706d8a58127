/*
 * Walks the chunks of a PNG and inflates its IDAT data through one zlib stream, since the chunks
 * are pieces of a single stream. The caller sizes the output, which is never grown.
 */
#pragma once

#include <zlib.h>

#include <cstdint>
#include <cstring>
#include <vector>

/// The pixels of a PNG as its filters left them.
inline std::size_t inflated(const std::vector<std::uint8_t>& png, std::vector<std::uint8_t>& pixels) {
    z_stream stream{};
    inflateInit(&stream);
    stream.next_out = pixels.data();
    stream.avail_out = static_cast<uInt>(pixels.size());
    for (std::size_t at = 8; at + 12 <= png.size();) {
        const std::size_t length = png[at] << 24 | png[at + 1] << 16 | png[at + 2] << 8 | png[at + 3];
        if (std::memcmp(&png[at + 4], "IDAT", 4) == 0) {
            stream.next_in = const_cast<Bytef*>(&png[at + 8]);
            stream.avail_in = static_cast<uInt>(length);
            inflate(&stream, Z_NO_FLUSH);
        }
        // Length, type and checksum take 12 bytes: IHDR with 13 bytes leads from 8 to 33.
        at += length + 12;
    }
    inflateEnd(&stream);
    return stream.total_out;
}
