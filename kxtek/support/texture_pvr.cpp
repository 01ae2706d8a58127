/*
 * Turns the bytes of a PVR file into a GL texture in two steps. A decode method reads the head,
 * picks the row for its pixel format from one of the two tables and lets findLevels note where
 * each mipmap level lies. createTexture then walks those levels and uploads them, compressed ones
 * as they are and plain ones by way of a changed copy. The decode methods write the fields before
 * they have checked everything, so only a decode that returned true makes getFormat and
 * createTexture usable: both follow layout_ without a test.
 */
#include "kxtek/support/texture_pvr.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <string>

#include "kxtek/files/decode_stream.h"
#include "kxtek/files/input_stream.h"
#include "kxtek/support/premultiply.h"

using engine::PixelFormat;

struct CCTexturePVREX::Layout {
    u64 code;  // what the file calls it
    PixelFormat format;
    u32 bitsPerPixel;
    GLenum compressed = 0;  // GL's name of a compressed format
    bool blueFirst = false;
};

namespace {

using Decode = KXDecodeStream_SM;
using Layout = CCTexturePVREX::Layout;

constexpr GLenum kRgb4 = 0x8C00;  // GL_COMPRESSED_RGB_PVRTC_4BPPV1_IMG and its kin
constexpr GLenum kRgb2 = 0x8C01;
constexpr GLenum kRgba4 = 0x8C02;
constexpr GLenum kRgba2 = 0x8C03;
constexpr GLenum kRgba4Second = 0x9138;

constexpr Layout kVersion2[] = {
    {0x10, PixelFormat::RGBA4444, 16},
    {0x11, PixelFormat::RGB5A1, 16},
    {0x12, PixelFormat::RGBA8888, 32},
    {0x13, PixelFormat::RGB565, 16},
    {0x1B, PixelFormat::A8, 8},
    {0x16, PixelFormat::I8, 8},
    {0x17, PixelFormat::AI88, 16},
    {0x18, PixelFormat::PVRTC2, 2, kRgba2},
    {0x19, PixelFormat::PVRTC4, 4, kRgba4},
};

/// Version 3 names plain formats by four channel letters and the bits of each.
constexpr u64 channels(const char (&letters)[5], u8 a, u8 b, u8 c, u8 d) {
    // The first letter ends up in the lowest byte, as in a little-endian number. "rgb\0" with 5,
    // 6, 5, 0 gives 0x0005060500626772. The rows with small codes such as 0 or 3 have no letters,
    // so they can't meet a plain format.
    const u8 bytes[8] = {static_cast<u8>(letters[0]),
                         static_cast<u8>(letters[1]),
                         static_cast<u8>(letters[2]),
                         static_cast<u8>(letters[3]),
                         a,
                         b,
                         c,
                         d};
    u64 code = 0;
    for (int i = 8; i-- > 0;) code = code << 8 | bytes[i];
    return code;
}

constexpr Layout kVersion3[] = {
    {channels("bgra", 8, 8, 8, 8), PixelFormat::RGBA8888, 32, 0, true},
    {channels("rgba", 8, 8, 8, 8), PixelFormat::RGBA8888, 32},
    {channels("rgba", 4, 4, 4, 4), PixelFormat::RGBA4444, 16},
    {channels("rgba", 5, 5, 5, 1), PixelFormat::RGB5A1, 16},
    {channels("rgb\0", 5, 6, 5, 0), PixelFormat::RGB565, 16},
    {channels("rgb\0", 8, 8, 8, 0), PixelFormat::RGB888, 24},
    {channels("a\0\0\0", 8, 0, 0, 0), PixelFormat::A8, 8},
    {channels("l\0\0\0", 8, 0, 0, 0), PixelFormat::I8, 8},
    {channels("la\0\0", 8, 8, 0, 0), PixelFormat::AI88, 16},
    {0, PixelFormat::PVRTC2, 2, kRgb2},
    {1, PixelFormat::PVRTC2, 2, kRgba2},
    {2, PixelFormat::PVRTC4, 4, kRgb4},
    {3, PixelFormat::PVRTC4, 4, kRgba4},
    {5, PixelFormat::PVRTC4_V2, 4, kRgba4Second},
};

template <std::size_t kCount>
const Layout* find(const Layout (&table)[kCount], u64 code) {
    // A code that isn't in the table gives null, which the decode methods take as an unknown
    // format.
    const auto* found = std::find_if(table, table + kCount, [code](const Layout& row) { return row.code == code; });
    return found == table + kCount ? nullptr : found;
}

constexpr u32 kHeadSize = 52;  // of both versions

u64 levelSize(const Layout& layout, u32 width, u32 height) {
    // Widened before the product: 65536 x 65536 would wrap to 0 in 32 bits.
    if (!layout.compressed) return u64{width} * height * layout.bitsPerPixel / 8;
    // Blocks of 8 bytes, at least two each way.
    const u32 across = std::max(2u, width / (layout.bitsPerPixel == 2 ? 8 : 4));
    // With 4 bits a pixel, 16 x 16 takes 4 x 4 blocks, 128 bytes. A level of 4 x 4 or smaller
    // still takes 2 x 2 blocks, 32 bytes, so the last levels of a file all have the same size.
    const u32 down = std::max(2u, height / 4);
    return u64{across} * down * 8;
}

}  // namespace

bool CCTexturePVREX::decodePVRTexture(const u8* data, u32 length) {
    // Everything below reads inside the first 52 bytes and subtracts kHeadSize from the length, so
    // this test has to come first.
    if (length < kHeadSize) return false;
    ByteArrayInputStream in(reinterpret_cast<const char*>(data), static_cast<int>(length));
    in.skip(4);
    height_ = Decode::getU32(&in);
    width_ = Decode::getU32(&in);
    in.skip(4);
    const u32 flags = Decode::getU32(&in);
    const u32 dataLength = Decode::getU32(&in);
    in.position(40);
    hasAlpha_ = Decode::getU32(&in) != 0;
    // Only the low byte of the flags names the format.
    layout_ = find(kVersion2, flags & 0xFF);
    // The order matters: findLevels follows layout_, so it must stand behind the test for null. A
    // side of 0 is no single bit and fails too. The limit of 32 never cuts a chain short, as a
    // 32-bit side can't be halved more often.
    return std::memcmp(data + 44, "PVR!", 4) == 0 && layout_ && std::has_single_bit(width_) &&
           std::has_single_bit(height_) && dataLength <= length - kHeadSize &&
           findLevels(data + kHeadSize, dataLength, 32);
}

bool CCTexturePVREX::decodekPVRv3Texture(const u8* data, u32 length) {
    if (!data || length < kHeadSize) return false;
    ByteArrayInputStream in(reinterpret_cast<const char*>(data), static_cast<int>(length));
    in.skip(8);
    const u64 format = static_cast<u64>(Decode::getS64(&in));
    in.position(24);
    height_ = Decode::getU32(&in);
    width_ = Decode::getU32(&in);
    in.position(44);
    const u32 levels = Decode::getU32(&in);
    const u32 metadata = Decode::getU32(&in);
    layout_ = find(kVersion3, format);
    hasAlpha_ = layout_ && layout_->format != PixelFormat::RGB565 && layout_->format != PixelFormat::RGB888;
    // The levels begin behind the metadata, whose length is checked before it is subtracted. The
    // number of levels must be met exactly: a count of 0, or one that goes on past 1 x 1, fails.
    return std::memcmp(data, "PVR\3", 4) == 0 && layout_ && metadata <= length - kHeadSize &&
           findLevels(data + kHeadSize + metadata, length - kHeadSize - metadata, levels) && levels_.size() == levels;
}

/// Levels halve from the full size on, as long as there is data.
bool CCTexturePVREX::findLevels(const u8* data, u32 length, u32 most) {
    levels_.clear();
    u32 width = width_;
    u32 height = height_;
    while (length > 0 && levels_.size() < most) {
        const u64 size = levelSize(*layout_, width, height);
        // A rest too short for the next level fails the whole file. With 32 bits a pixel, 4 x 4
        // needs 64, 16 and 4 bytes; 64 alone will do, 70 won't. Bytes behind the 1 x 1 level are
        // ignored.
        if (size == 0 || size > length) return false;
        levels_.push_back({data, static_cast<u32>(size)});
        data += size;
        length -= static_cast<u32>(size);
        if (width == 1 && height == 1) break;
        width = std::max(1u, width / 2);
        height = std::max(1u, height / 2);
    }
    return !levels_.empty();
}

PixelFormat CCTexturePVREX::getFormat() const { return layout_->format; }

bool CCTexturePVREX::createTexture(engine::GLTexture& texture) const {
    // GL draws black when smaller levels are announced and some are missing.
    const bool complete = levels_.size() == static_cast<std::size_t>(std::bit_width(std::max(width_, height_)));
    engine::GLTexture::Parameters parameters = texture.parameters();
    // Only the plain linear filter is changed, so another one set by the caller stays.
    if (levels_.size() > 1 && complete && parameters.minFilter == GL_LINEAR) {
        parameters.minFilter = GL_LINEAR_MIPMAP_NEAREST;
        texture.setParameters(parameters);
    }

    int width = static_cast<int>(width_);
    int height = static_cast<int>(height_);
    for (std::size_t i = 0; i < levels_.size(); ++i) {
        const Level& level = levels_[i];
        const int number = static_cast<int>(i);
        if (layout_->compressed) {
            if (!texture.uploadCompressed(layout_->compressed, number, width, height, level.data, level.size))
                return false;
        } else {
            // The caller's bytes are const, and both steps below work in place, hence the copy.
            std::vector<u8> pixels(level.data, level.data + level.size);
            if (layout_->blueFirst) swapRedAndBlue(pixels);
            premultiply(layout_->format, pixels);
            if (!texture.upload(layout_->format, width, height, pixels.data(), number)) return false;
        }
        width = std::max(1, width / 2);
        height = std::max(1, height / 2);
    }
    return true;
}
