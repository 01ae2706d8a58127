/*
 * Small PVR, KTX and ATC files are put together in memory, given to their decoders and checked for
 * what is taken, what is refused and which format and levels come out. Most of the pixel data is
 * filler, since the heads and lengths decide these cases. The fixture's tests go on to GL: a
 * decoded file is uploaded, drawn over the surface and read back. One test takes a packed file
 * instead and compares the software decoder with the driver.
 */
#include <gtest/gtest.h>

#include <cstring>

#include "engine/gl/batch.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/inflate.h"
#include "kxtek/files/load_data.h"
#include "kxtek/support/texture_atc.h"
#include "kxtek/support/texture_etc.h"
#include "kxtek/support/texture_pvr.h"
#include "kxtek/texture/zip_texture_data.h"
#include "tests/kxtek/texture/texture_test.h"

using engine::PixelFormat;

namespace {

using Words = std::vector<u32>;

std::string bytesOf(const Words& words) { return {reinterpret_cast<const char*>(words.data()), words.size() * 4}; }
const u8* start(const std::string& file) { return reinterpret_cast<const u8*>(file.data()); }

std::string pvr2(u32 type, u32 width, u32 height, std::size_t size, u32 alphaMask = 1) {
    u32 tag;
    std::memcpy(&tag, "PVR!", 4);
    const auto length = static_cast<u32>(size);
    // The head is 13 words, 52 bytes, and names the height before the width. Its count of smaller
    // levels stays 0, so the levels that the tests expect can only come from the length of the
    // data.
    return bytesOf({52, height, width, 0, type, length, 0, 0, 0, 0, alphaMask, tag, 1}) + std::string(size, 'p');
}

std::string pvr3(u32 formatLow, u32 formatHigh, u32 width, u32 height, u32 levels, std::size_t size) {
    u32 version;
    std::memcpy(&version, "PVR\3", 4);
    // The last word of the head says that 4 bytes of metadata follow; a decoder that does not skip
    // "meta" would take them for pixels.
    return bytesOf({version, 0, formatLow, formatHigh, 0, 0, height, width, 1, 1, 1, levels, 4}) + "meta" +
           std::string(size, 'p');
}

// The defaults make a valid 4 x 4 ETC1 file with one block, so a test names only the fields it
// changes.
struct Ktx {
    u32 glType = 0;
    u32 typeSize = 1;
    u32 glFormat = 0;
    u32 internalFormat = 0x8D64;
    u32 width = 4;
    u32 height = 4;
    u32 depth = 0;
    u32 elements = 0;
    u32 faces = 1;
    u32 levels = 1;

    [[nodiscard]] std::string file(const std::string& level, bool otherOrder = false) const {
        Words words = {0x04030201, glType, typeSize, glFormat, internalFormat, GL_RGB, width,
                       height,     depth,  elements, faces,    levels,         4};
        words.push_back(0);  // the key-value data
        words.push_back(static_cast<u32>(level.size()));
        // The sizes and the byte order mark are turned as well, but not the level: whoever asks
        // for the other order must pass pixels of 16 bits already turned.
        if (otherOrder)
            for (u32& word : words) word = __builtin_bswap32(word);
        return "\xABKTX 11\xBB\r\n\x1A\n" + bytesOf(words) + level;
    }
};

TEST(TexturePvr, FindsTheLevels) {
    // The length alone decides the levels. For 256 x 256 at 4 bits they take 32768 + 8192 + 2048 +
    // 512 + 128 bytes and then four times 32, which is 43776. A width of 500 is refused though its
    // data is complete, as it is no power of two.
    const struct {
        u32 type, width, height;
        std::size_t size;
        PixelFormat format;
        std::size_t levels;  // 0: refused
    } kCases[] = {
        {0x19, 256, 256, 43776, PixelFormat::PVRTC4, 9},  // small levels still take 2 x 2 blocks
        {0x18, 16, 16, 64 + 32 + 32 + 32 + 32, PixelFormat::PVRTC2, 5},
        {0x12, 4, 1, (4 + 2 + 1) * 4, PixelFormat::RGBA8888, 3},  // plain ones take what they need
        {0x12, 512, 256, 512 * 256 * 4, PixelFormat::RGBA8888, 1},
        {0x13, 8, 8, 128, PixelFormat::RGB565, 1},
        {0x12, 500, 256, 500 * 256 * 4, PixelFormat::RGBA8888, 0},
        {0x1A, 8, 8, 256, PixelFormat::RGBA8888, 0},
        {0x12, 8, 8, 255, PixelFormat::RGBA8888, 0},  // its only level is cut
        {0x12, 8, 8, 0, PixelFormat::RGBA8888, 0},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(kxStringFormat("type {0%x}, {1%d} x {2%d}", c.type, c.width, c.height));
        const std::string file = pvr2(c.type, c.width, c.height, c.size);
        CCTexturePVREX texture;
        ASSERT_EQ(texture.decodePVRTexture(start(file), static_cast<u32>(file.size())), c.levels > 0);
        if (c.levels == 0) continue;
        EXPECT_EQ(texture.getFormat(), c.format);
        EXPECT_EQ(texture.levelCount(), c.levels);
        EXPECT_EQ(texture.getWidth(), c.width);
        EXPECT_TRUE(texture.getHasAlpha());
    }
}

TEST(TexturePvr, ReadsVersion3) {
    u32 rgba;
    std::memcpy(&rgba, "rgba", 4);
    // Here the head gives the number of levels, and the sides need not be powers of two: 6 x 3 is
    // followed by 3 x 1.
    const std::string plain = pvr3(rgba, 0x08080808, 6, 3, 2, 6 * 3 * 4 + 3 * 4);
    CCTexturePVREX texture;
    ASSERT_TRUE(texture.decodekPVRv3Texture(start(plain), static_cast<u32>(plain.size())));
    EXPECT_EQ(texture.getFormat(), PixelFormat::RGBA8888);
    EXPECT_EQ(texture.levelCount(), 2u);
    const std::string packed = pvr3(3, 0, 64, 64, 1, 64 * 64 / 2);
    ASSERT_TRUE(texture.decodekPVRv3Texture(start(packed), static_cast<u32>(packed.size())));
    EXPECT_EQ(texture.getFormat(), PixelFormat::PVRTC4);
    // Refused are two levels with data for one, an unknown format, and a file that ends after its
    // first word.
    for (const std::string& bad : {pvr3(3, 0, 64, 64, 2, 64 * 64 / 2), pvr3(99, 0, 4, 4, 1, 64), std::string("PVR\3")})
        EXPECT_FALSE(texture.decodekPVRv3Texture(start(bad), static_cast<u32>(bad.size())));
}

TEST(TextureAtc, KnowsItsFormatsByTheirCodes) {
    // A DDS head has 128 bytes, with the height at 12, the width at 16, the pixel format's flags
    // at 80 and its code at 84. Flag 1 stands for alpha, so even "ATC " reports it. The 16 bytes
    // behind the head hold the 4 x 4 pixels; without them the file is refused.
    const auto dds = [](const char* code) {
        std::string file(128 + 16, '\0');
        file[12] = file[16] = 4;
        file[80] = 1;
        file.replace(84, 4, code, 4);
        return file;
    };
    CCTextureATC texture;
    for (const char* code : {"ATC ", "ATCI", "ATCA"}) {
        EXPECT_TRUE(texture.initialize(start(dds(code)), 144)) << code;
        EXPECT_TRUE(texture.getHasAlpha());
    }
    EXPECT_FALSE(texture.initialize(start(dds("DXT5")), 144));
    EXPECT_FALSE(texture.initialize(start(dds("ATC ")), 128));
}

TEST(TextureEtc, ChecksTheHead) {
    const std::string block(8, '\0');
    // Type and format must both be zero or both be set. A 4 x 4 picture has the sizes 4, 2 and 1,
    // so four levels are too many, while 0 asks for levels to be made and is valid.
    const struct {
        const char* what;
        Ktx ktx;
        KtxError error;
    } kCases[] = {
        {"ETC1", {}, KtxError::None},
        {"type without format", {.glType = GL_UNSIGNED_BYTE}, KtxError::InvalidValue},
        {"no width", {.width = 0}, KtxError::InvalidValue},
        {"depth without height", {.height = 0, .depth = 2}, KtxError::InvalidValue},
        {"cube", {.faces = 6}, KtxError::None},
        {"cube of lines", {.height = 0, .faces = 6}, KtxError::InvalidValue},
        {"three faces", {.faces = 3}, KtxError::InvalidValue},
        {"array of solids", {.depth = 2, .elements = 2}, KtxError::UnsupportedTexture},
        {"more levels than sizes", {.levels = 4}, KtxError::InvalidValue},
        {"levels to be made", {.levels = 0}, KtxError::None},
    };
    for (const auto& c : kCases) {
        KtxHeader header;
        KtxTextureInfo info;
        std::memcpy(&header, c.ktx.file(block).data(), sizeof header);
        EXPECT_EQ(CCTextureETC::_ktxCheckHeader(header, info), c.error) << c.what;
        std::memcpy(&header, c.ktx.file(block, true).data(), sizeof header);
        EXPECT_EQ(CCTextureETC::_ktxCheckHeader(header, info), c.error) << c.what << ", other byte order";
        // The check turns the header in place, and does so before it judges the values: the width
        // reads right in the refused cases, too.
        EXPECT_EQ(header.pixelWidth, c.ktx.width);
    }
    KtxHeader other{};
    KtxTextureInfo info;
    EXPECT_EQ(CCTextureETC::_ktxCheckHeader(other, info), KtxError::UnknownFile);
}

class TextureFormatTest : public TextureTest {
  protected:
    /// What GL shows of a texture that fills the surface.
    engine::Color4 shown(const engine::GLTexture& texture, int x, int y) {
        return pixelAt(*drawn([&] {
            // The texture's y runs from 1 down to 0, so that y on the surface counts the rows as
            // they lie in the file.
            const engine::Quad quad = engine::Quad::of({0, 0, 128, 64}, {0, 1, 1, -1}, {});
            engine::Batch::add({nullptr, texture.name(), 0}, &quad, 1);
        }),
                       x, y);
    }
};

// The driver decodes ETC1 by itself: both must see the same colours in the packing tool's blocks.
TEST_F(TextureFormatTest, SoftwareAndDriverAgreeOnEtc1) {
    const LoadedFile file("textures/packed/lotus.etc.kxr");
    std::string inflated;
    u32 length;
    // Bytes 4 to 7 give the inflated length, and the compressed data starts at 8.
    std::memcpy(&length, file.data() + 4, 4);
    ASSERT_TRUE(inflateExactly(file.data() + 8, file.size() - 8, length, inflated));
    KXTextureHeader header;
    ASSERT_TRUE(header.init(inflated.data(), static_cast<int>(length)));
    ASSERT_EQ(header.entries.size(), 2u);
    EXPECT_EQ(header.entries[1].tag, "ETCA");
    const KXTextureHeader::Entry& colour = header.entries[0];

    CCTextureETC etc;
    ASSERT_TRUE(etc.decodeKTXData(colour.data, colour.size));
    engine::GLTexture texture;
    // Without GL_NEAREST neighbouring pixels could be mixed, and the exact comparison below would
    // fail.
    texture.setParameters({GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE});
    ASSERT_TRUE(etc.createETCTexture(texture));
    std::vector<u8> rgb;
    // The blocks start after the head of 64 bytes and the level's size of 4; this file has no
    // key-value data between them.
    ASSERT_EQ(CCTextureETC::_ktxUnpackETC(colour.data + 68, colour.size - 68, rgb, 128, 64), KtxError::None);
    ASSERT_EQ(rgb.size(), 128u * 64 * 3);
    // Steps of 3 and 7 have no factor in common with 4, so the samples meet all 16 places within a
    // block without reading every pixel.
    for (int y = 1; y < 64; y += 3)
        for (int x = 1; x < 128; x += 7) {
            const engine::Color4 pixel = shown(texture, x, y);
            const u8* own = &rgb[std::size_t(y * 128 + x) * 3];
            ASSERT_TRUE(pixel.r == own[0] && pixel.g == own[1] && pixel.b == own[2]) << x << ", " << y;
        }
}

TEST(TextureEtc, UnpacksSizesThatNoBlockFits) {
    const std::string blocks(8 * 64, '\0');
    std::vector<u8> rgb;
    // 30 pixels need 8 blocks each way, 64 blocks of 8 bytes. The blocks cover 32 x 32, and the
    // surplus is cut off; one byte less is refused.
    EXPECT_EQ(CCTextureETC::_ktxUnpackETC(start(blocks), blocks.size(), rgb, 30, 30), KtxError::None);
    EXPECT_EQ(rgb.size(), 30u * 30 * 3);
    EXPECT_EQ(rgb.back(), 2) << "black with the smallest step up";
    EXPECT_EQ(CCTextureETC::_ktxUnpackETC(start(blocks), blocks.size() - 1, rgb, 30, 30), KtxError::InvalidValue);
}

TEST_F(TextureFormatTest, UploadsPlainKtxOfBothByteOrders) {
    // Two pixels in 16 bits each: full red, and green that is half transparent.
    for (const bool other : {false, true}) {
        // The pixels are 0xF00F and 0x0F08, written with the high byte first for the other order.
        const std::string pixels = other ? std::string("\xF0\x0F\x0F\x08", 4) : std::string("\x0F\xF0\x08\x0F", 4);
        const std::string file = Ktx{.glType = GL_UNSIGNED_SHORT_4_4_4_4,
                                     .typeSize = 2,
                                     .glFormat = GL_RGBA,
                                     .internalFormat = GL_RGBA,
                                     .width = 2,
                                     .height = 1}
                                     .file(pixels, other);
        CCTextureETC etc;
        ASSERT_TRUE(etc.decodeKTXData(start(file), static_cast<u32>(file.size())));
        engine::GLTexture texture;
        ASSERT_TRUE(etc.createETCTexture(texture));
        EXPECT_EQ(shown(texture, 10, 30), (engine::Color4{255, 0, 0, 255}));
        // Alpha 8 of 15 is 136 of 255. The rest, 119, lets the background's green of 0x30 through:
        // 136 + 22 = 158, give or take rounding.
        EXPECT_NEAR(shown(texture, 120, 30).g, 136 + 0x30 * 119 / 255, 3);
    }
    CCTextureETC cube;
    // Six faces of one block each are a valid file, so decoding succeeds; only making a plain
    // texture of them is refused.
    const std::string file = Ktx{.faces = 6}.file(std::string(48, '\0'));
    ASSERT_TRUE(cube.decodeKTXData(start(file), static_cast<u32>(file.size())));
    engine::GLTexture texture;
    EXPECT_FALSE(cube.createETCTexture(texture));
}

TEST_F(TextureFormatTest, DrawsMipmappedPvrOfAnySides) {
    // Each smaller level of 8 x 2 white pixels: 8x2, 4x1, 2x1, 1x1.
    std::string file = pvr2(0x12, 8, 2, (16 + 4 + 2 + 1) * 4);
    // Only the pixels behind the 52 bytes of the head turn white.
    std::fill(file.begin() + 52, file.end(), '\xFF');
    CCTexturePVREX pvr;
    ASSERT_TRUE(pvr.decodePVRTexture(start(file), static_cast<u32>(file.size())));
    EXPECT_EQ(pvr.levelCount(), 4u);
    engine::GLTexture texture;
    ASSERT_TRUE(pvr.createTexture(texture));
    EXPECT_EQ(texture.parameters().minFilter, static_cast<GLenum>(GL_LINEAR_MIPMAP_NEAREST));
    // With a mipmap filter GL shows a texture with an incomplete chain of levels as black, so
    // white also proves that each level has its right size.
    EXPECT_EQ(shown(texture, 60, 30), (engine::Color4{255, 255, 255, 255}));

    const std::string packed = pvr2(0x19, 8, 8, 32);
    ASSERT_TRUE(pvr.decodePVRTexture(start(packed), static_cast<u32>(packed.size())));
    // Whether PVRTC can be uploaded depends on the driver, so the result is compared with what the
    // manager reports.
    EXPECT_EQ(pvr.createTexture(texture), KXTexture2DManager::isSupportPVR());
}

TEST_F(TextureFormatTest, RefusesPlainKtxThatPromisesMoreThanItHas) {
    // Rows start at multiples of 4 bytes, but the last one needs no padding: 1 x 1 takes 3 bytes,
    // while 1 x 2 needs 4 + 3 = 7 and is refused with 6. A width of 1 << 31 needs 3 * 2^31 bytes,
    // more than 32 bits hold, and the square of it would overflow a signed 64 bit size. In the
    // last case 12 bytes are one row, but 0xFFFFFFFF are promised.
    const struct {
        u32 width, height, elements;
        std::size_t bytes;
        bool taken;
    } kCases[] = {{1, 1, 0, 3, true},
                  {1, 1, 0, 1, false},
                  {1, 2, 0, 6, false},
                  {1u << 31, 0, 0, 4, false},
                  {1u << 31, 1u << 31, 0, 4, false},
                  {4, 0, 0xFFFFFFFF, 12, false}};
    for (const auto& c : kCases) {
        const std::string text = Ktx{.glType = GL_UNSIGNED_BYTE,
                                     .glFormat = GL_RGB,
                                     .internalFormat = GL_RGB,
                                     .width = c.width,
                                     .height = c.height,
                                     .elements = c.elements}
                                     .file(std::string(c.bytes, 'p'));
        // A std::string keeps a zero behind its text, which could hide a read of one byte too
        // many; the vector has just the bytes of the file.
        const std::vector<u8> file(text.begin(), text.end());  // nothing lies behind it
        CCTextureETC etc;
        engine::GLTexture texture;
        EXPECT_EQ(etc.decodeKTXData(file.data(), static_cast<u32>(file.size())) && etc.createETCTexture(texture),
                  c.taken)
            << c.width << " x " << c.height;
    }
}

}  // namespace
