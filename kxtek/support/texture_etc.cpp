/*
 * Reads KTX files and uploads them level by level, and also unpacks ETC1 blocks to RGB in
 * software. decodeKTXData checks the header and notes where each level lies in the caller's data;
 * upload reads through those pointers, so the data must live until then. Compressed levels go to
 * GL as they are, while plain ones are repacked and premultiplied first. The software decoder
 * stands apart and takes bare blocks without a KTX header.
 */
#include "kxtek/support/texture_etc.h"

#include <algorithm>
#include <cstring>

#include "kxtek/support/premultiply.h"

using engine::PixelFormat;

namespace {

constexpr u8 kIdentifier[12] = {0xAB, 'K', 'T', 'X', ' ', '1', '1', 0xBB, '\r', '\n', 0x1A, '\n'};
constexpr u32 kLongestSide = 1 << 16;
// The writer stores this number in its own byte order, so a file of the other order reads as
// kOtherOrder.
constexpr u32 kOwnOrder = 0x04030201;
constexpr u32 kOtherOrder = 0x01020304;

struct PlainFormat {
    GLenum glFormat;
    GLenum glType;
    PixelFormat format;
    u32 bytesPerPixel;
};
constexpr PlainFormat kPlainFormats[] = {
    {GL_RGBA, GL_UNSIGNED_BYTE, PixelFormat::RGBA8888, 4},
    {GL_RGB, GL_UNSIGNED_BYTE, PixelFormat::RGB888, 3},
    {GL_RGB, GL_UNSIGNED_SHORT_5_6_5, PixelFormat::RGB565, 2},
    {GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, PixelFormat::RGBA4444, 2},
    {GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1, PixelFormat::RGB5A1, 2},
    {GL_ALPHA, GL_UNSIGNED_BYTE, PixelFormat::A8, 1},
    {GL_LUMINANCE, GL_UNSIGNED_BYTE, PixelFormat::I8, 1},
    {GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE, PixelFormat::AI88, 2},
};

// Works byte by byte, so the words need not be aligned.
template <int kWidth>
void turnWords(void* words, std::size_t count) {
    for (auto* word = static_cast<u8*>(words); count-- > 0; word += kWidth) std::reverse(word, word + kWidth);
}

// 5 becomes 8, while 8 stays 8.
constexpr u32 roundedUp4(u32 value) { return (value + 3) & ~3u; }

}  // namespace

// Also corrects the header on the way, in its byte order and its level count, so its numbers may
// be used only after this has returned None.
KtxError CCTextureETC::_ktxCheckHeader(KtxHeader& header, KtxTextureInfo& info) {
    info = {};
    if (std::memcmp(header.identifier, kIdentifier, sizeof kIdentifier) != 0) return KtxError::UnknownFile;
    if (header.endianness == kOtherOrder) {
        // Turns the 12 words from glType to the end of the header. The identifier consists of
        // single bytes and needs no turning.
        _ktxSwapEndian32(&header.glType, 12);
        if (header.glTypeSize != 1 && header.glTypeSize != 2 && header.glTypeSize != 4) return KtxError::InvalidValue;
        info.otherByteOrder = true;
    } else if (header.endianness != kOwnOrder) {
        return KtxError::InvalidValue;
    }
    // Compressed data has 0 for both type and format; only one of them being 0 is a contradiction.
    if ((header.glType == 0) != (header.glFormat == 0)) return KtxError::InvalidValue;
    info.isCompressed = header.glType == 0;
    if (header.pixelWidth == 0 || (header.pixelDepth > 0 && header.pixelHeight == 0)) return KtxError::InvalidValue;
    info.dimensions = header.pixelDepth > 0 ? 3 : header.pixelHeight > 0 ? 2 : 1;
    info.isCube = header.numberOfFaces == 6;
    // A cube has six faces and must be 2D; anything else must have exactly one face.
    if (info.isCube ? info.dimensions != 2 : header.numberOfFaces != 1) return KtxError::InvalidValue;
    if (header.numberOfArrayElements > 0) {
        if (info.isCube || info.dimensions == 3) return KtxError::UnsupportedTexture;
        // An array counts as one dimension more: a 1D array becomes 2 and passes the check in
        // upload, a 2D array becomes 3 and does not.
        ++info.dimensions;
    }
    // 0 asks the loader to make the smaller levels itself. The file still holds one level, so the
    // reading loop needs a 1.
    if (header.numberOfMipmapLevels == 0) {
        info.generateMipmaps = true;
        header.numberOfMipmapLevels = 1;
    }
    const u32 largest = std::max({header.pixelWidth, header.pixelHeight, header.pixelDepth});
    if (std::max(largest, header.numberOfArrayElements) > kLongestSide) return KtxError::InvalidValue;
    // The count is tested first, since a shift by 32 or more is undefined. A longest side of 256
    // allows 9 levels, as 256 >> 8 is 1, but not 10.
    if (header.numberOfMipmapLevels > 32 || largest >> (header.numberOfMipmapLevels - 1) == 0)
        return KtxError::InvalidValue;
    return KtxError::None;
}

// After a false return some levels may already be listed, so the result must be checked before an
// upload.
bool CCTextureETC::decodeKTXData(const u8* data, u32 length) {
    levels_.clear();
    if (length < sizeof header_) return false;
    std::memcpy(&header_, data, sizeof header_);
    if (_ktxCheckHeader(header_, info_) != KtxError::None) return false;
    u32 left = length - sizeof header_;
    // Each length is compared with what is left before the pointer moves on, so that left can't
    // wrap below 0.
    if (header_.bytesOfKeyValueData > left) return false;
    data += sizeof header_ + header_.bytesOfKeyValueData;
    left -= header_.bytesOfKeyValueData;
    for (u32 i = 0; i < header_.numberOfMipmapLevels; ++i) {
        u32 size;
        if (left < sizeof size) return false;
        std::memcpy(&size, data, sizeof size);
        if (info_.otherByteOrder) _ktxSwapEndian32(&size, 1);
        data += sizeof size;
        left -= sizeof size;
        if (size == 0 || size > left) return false;
        levels_.push_back({data, size});
        // In 64 bits, because six faces of 2^30 bytes would no longer fit into 32.
        const u64 faces = u64{roundedUp4(size)} * header_.numberOfFaces;  // the last one may lack its padding
        data += std::min<u64>(faces, left);
        left -= static_cast<u32>(std::min<u64>(faces, left));
    }
    return true;
}

// Stops at the first level that fails; levels uploaded before it stay in the texture.
KtxError CCTextureETC::upload(engine::GLTexture& texture) const {
    if (info_.isCube || info_.dimensions != 2) return KtxError::UnsupportedTexture;
    for (std::size_t i = 0; i < levels_.size(); ++i) {
        const Level& level = levels_[i];
        if (level.size > levels_[0].size) return KtxError::InvalidValue;
        const int number = static_cast<int>(i);
        // Sides halve with each level but never fall below 1: 20 gives 10, 5, 2, 1. The number of
        // array elements, which stands in for the height, stays the same.
        const int width = static_cast<int>(std::max(1u, header_.pixelWidth >> i));
        const int height = header_.numberOfArrayElements > 0 ? static_cast<int>(header_.numberOfArrayElements)
                                                             : static_cast<int>(std::max(1u, header_.pixelHeight >> i));
        const bool taken = info_.isCompressed ? texture.uploadCompressed(header_.glInternalFormat, number, width,
                                                                         height, level.data, level.size)
                                              : uploadPlain(texture, number, width, height, level);
        if (!taken) return KtxError::Gl;
    }
    return KtxError::None;
}

/// Rows of the file are padded to 4 bytes.
bool CCTextureETC::uploadPlain(engine::GLTexture& texture, int number, int width, int height,
                               const Level& level) const {
    for (const PlainFormat& plain : kPlainFormats) {
        if (plain.glFormat != header_.glFormat || plain.glType != header_.glType) continue;
        const std::size_t row = std::size_t(width) * plain.bytesPerPixel;
        const std::size_t paddedRow = (row + 3) & ~std::size_t{3};
        // Three RGB pixels take 9 bytes, padded to 12, so 4 rows need at least 12 * 3 + 9 = 45.
        if (paddedRow * (height - 1) + row > level.size) return false;  // the last row may lack its padding
        std::vector<u8> pixels;
        pixels.reserve(row * height + 1);
        // Leaves the padding behind, so that the rows lie back to back.
        for (int y = 0; y < height; ++y)
            pixels.insert(pixels.end(), level.data + y * paddedRow, level.data + y * paddedRow + row);
        // Must come before premultiply, which reads 16-bit pixels in the machine's order. Formats
        // of single bytes have no order to turn.
        if (info_.otherByteOrder && header_.glTypeSize == 2) _ktxSwapEndian16(pixels.data(), pixels.size() / 2);
        premultiply(plain.format, pixels);
        return texture.upload(plain.format, width, height, pixels.data(), number);
    }
    return false;
}

void CCTextureETC::_ktxSwapEndian16(void* words, std::size_t count) { turnWords<2>(words, count); }
void CCTextureETC::_ktxSwapEndian32(void* words, std::size_t count) { turnWords<4>(words, count); }

namespace etcdec {

// Decodes one block of 4 by 4 pixels to the place x, y of the picture. The high word holds two
// base colours, two table numbers and two mode bits; the low word holds two bits for each pixel.
void decompressBlockDiffFlip(u32 high, u32 low, u8* rgb, int width, int height, int x, int y) {
    static constexpr int kModifiers[8][2] = {{2, 8},   {5, 17},  {9, 29},   {13, 42},
                                             {18, 60}, {24, 80}, {33, 106}, {47, 183}};
    // Bit 0 lays the two halves of the block one above the other instead of side by side; bit 1
    // says how their colours are stored.
    const bool flipped = high & 1;
    const bool differential = high & 2;
    int colours[2][3];
    for (int channel = 0; channel < 3; ++channel) {
        // Red, green and blue take the top three bytes, in this order.
        const int bits = static_cast<int>(high >> (24 - 8 * channel) & 0xFF);
        int first = bits >> 4;
        int second = bits & 15;
        if (differential) {
            first = bits >> 3;
            // The low 3 bits are a signed step from -4 to 3: 6 means -2, so a first colour of 20
            // gives a second of 18. The mask keeps the sum within 5 bits.
            second = (first + (bits & 7) - (bits & 4 ? 8 : 0)) & 31;
            // Repeating the top bits stretches 5 bits over the full range, so 31 becomes 255. For
            // 4 bits the factor 17 does the same.
            colours[0][channel] = first << 3 | first >> 2;
            colours[1][channel] = second << 3 | second >> 2;
        } else {
            colours[0][channel] = first * 17;
            colours[1][channel] = second * 17;
        }
    }
    for (int pixel = 0; pixel < 16; ++pixel) {  // down the columns
        const int column = pixel / 4;
        const int row = pixel % 4;
        // Blocks at the right and bottom edges can reach beyond the picture; writing those pixels
        // would land in the next row or behind the buffer.
        if (x + column >= width || y + row >= height) continue;
        const int half = (flipped ? row : column) / 2;
        // The first half has its table number in bits 5 to 7, the second in bits 2 to 4.
        const int* modifiers = kModifiers[high >> (half ? 2 : 5) & 7];
        // One bit picks the column and the other the sign, so table 0 gives 2, 8, -2 or -8.
        const int step = modifiers[low >> pixel & 1] * (low >> (16 + pixel) & 1 ? -1 : 1);
        u8* out = rgb + 3 * (std::size_t(y + row) * width + x + column);
        for (int channel = 0; channel < 3; ++channel)
            out[channel] = static_cast<u8>(std::clamp(colours[half][channel] + step, 0, 255));
    }
}

}  // namespace etcdec

// Blocks follow each other in rows from the top left, 8 bytes each.
KtxError CCTextureETC::_ktxUnpackETC(const u8* data, std::size_t size, std::vector<u8>& rgb, u32 width, u32 height) {
    const u64 blocks = u64{roundedUp4(width) / 4} * (roundedUp4(height) / 4);
    // Blocks cut by an edge count in full: 10 by 6 pixels take 3 * 2 blocks, so 48 bytes. The
    // limit on the sides is needed too, because rounding up a width near 2^32 wraps to 0 blocks.
    if (width > kLongestSide || height > kLongestSide || blocks * 8 > size) return KtxError::InvalidValue;
    rgb.assign(std::size_t{width} * height * 3, 0);
    for (u32 y = 0; y < height; y += 4) {
        for (u32 x = 0; x < width; x += 4, data += 8) {
            u32 words[2];
            readBigEndian4byteWord(&words[0], data);
            readBigEndian4byteWord(&words[1], data + 4);
            etcdec::decompressBlockDiffFlip(words[0], words[1], rgb.data(), static_cast<int>(width),
                                            static_cast<int>(height), static_cast<int>(x), static_cast<int>(y));
        }
    }
    return KtxError::None;
}

// Turns the bytes in any case, so it counts on a little-endian machine.
void readBigEndian4byteWord(u32* out, const u8* bytes) {
    std::memcpy(out, bytes, sizeof *out);
    *out = __builtin_bswap32(*out);
}

// Returns 1 for a whole read and 0 otherwise. The output is written either way, so the result must
// be checked before it is used.
int read_big_endian_2byte_word(u16* out, std::FILE* file) {
    u8 bytes[2] = {};
    const bool whole = std::fread(bytes, sizeof bytes, 1, file) == 1;
    *out = static_cast<u16>(bytes[0] << 8 | bytes[1]);
    return whole;
}

// The result and the output follow the same rule as in the 2-byte form.
int read_big_endian_4byte_word(u32* out, std::FILE* file) {
    u8 bytes[4] = {};
    const bool whole = std::fread(bytes, sizeof bytes, 1, file) == 1;
    readBigEndian4byteWord(out, bytes);
    return whole;
}
