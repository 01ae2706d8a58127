/*
 * Checks the reading of packed textures with files built in memory. container() wraps KTX, PVR and
 * ATC payloads from the helpers, deTextureData() takes the first entry it can read, and
 * initZipTexture() uploads the result. The last test goes through files, where a compressed
 * container has four bytes in front, then its unpacked length and a zlib stream.
 */
#include "kxtek/texture/zip_texture_data.h"

#include <cstring>

#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/texture/texture_test.h"

namespace {

// Gives the bytes as they lie in memory, so the built files have the byte order of the machine.
template <class Value>
std::string raw(Value value) {
    return {reinterpret_cast<const char*>(&value), sizeof value};
}

struct Entry {
    std::string tag;
    std::string payload;
};
// Makes a header of 21 bytes, then for each entry its tag, 13 zero bytes, the payload's length and
// the payload. The first string needs its length of 8 spelled out, or it would end at its first
// zero byte.
std::string container(u32 width, u32 height, const std::vector<Entry>& entries) {
    std::string data = std::string("KXR\0\0\0\0\0", 8) + raw(width) + raw(height) + '\1' + raw(u32(entries.size()));
    for (const Entry& entry : entries)
        data += entry.tag + std::string(13, '\0') + raw(u32(entry.payload.size())) + entry.payload;
    return data;
}

// One 4x4 block of ETC1: the 12 bytes that identify KTX, 13 header words beginning with the byte
// order mark, the image size of 8 and the block itself.
std::string ktx() {
    return "\xABKTX 11\xBB\r\n\x1A\n" + raw(0x04030201u) + raw(0u) + raw(1u) + raw(0u) + raw(0x8D64u) + raw(0x1907u) +
           raw(4u) + raw(4u) + raw(0u) + raw(0u) + raw(1u) + raw(1u) + raw(0u) + raw(8u) + std::string(8, '\0');
}
// A header of 52 bytes and four bytes for each pixel, so a side of 8 gives 256 bytes of data.
std::string pvr(u32 side) {
    return raw(52u) + raw(side) + raw(side) + raw(0u) + raw(0x12u) + raw(side * side * 4) + std::string(16, '\0') +
           raw(0xFFu) + "PVR!" + raw(1u) + std::string(side * side * 4, 'p');
}
std::string atc() {
    std::string file(128 + 16, '\0');
    file[12] = file[16] = 4;
    return file.replace(84, 4, "ATCI");
}

class ZipTextureDataTest : public TextureTest {};

TEST_F(ZipTextureDataTest, TakesTheFirstEntryThatCanBeRead) {
    using engine::PixelFormat;
    // piWidth is the width with padding: 300 goes up to 512, while a PVR brings its own 64 and
    // getWidth() still tells the container's 300.
    const struct {
        const char* what;
        std::vector<Entry> entries;
        PixelFormat format;
        u32 piWidth;
        bool mask;
    } kCases[] = {
        {"colour and alpha", {{"ETC1", ktx()}, {"ETCA", ktx()}}, PixelFormat::ETC1, 512, true},
        {"colour alone", {{"ETC1", ktx()}}, PixelFormat::ETC1, 512, false},
        {"a damaged one first", {{"PVR2", "no pvr"}, {"ATC3", atc()}}, PixelFormat::ATC, 512, false},
        {"PVR has sides of its own", {{"????", "skipped"}, {"PVR4", pvr(64)}}, PixelFormat::RGBA8888, 64, false},
    };
    for (const auto& c : kCases) {
        KXTextureData texture;
        ASSERT_TRUE(texture.deTextureData(container(300, 200, c.entries))) << c.what;
        EXPECT_EQ(texture.getPixelFormat(), c.format) << c.what;
        EXPECT_EQ(texture.getWidth(), 300u);
        EXPECT_EQ(texture.getPiW(), c.piWidth) << c.what;
        EXPECT_EQ(texture.hasZMask(), c.mask) << c.what;
        EXPECT_TRUE(texture.hasAlpha());
    }
    KXTextureData texture;
    EXPECT_FALSE(texture.deTextureData(container(4, 4, {{"PVR2", "no pvr"}})));
    EXPECT_FALSE(texture.deTextureData(container(4, 4, {})));

    ASSERT_TRUE(texture.deTextureData(container(4, 4, {{"ETCA", ktx()}})));
    EXPECT_TRUE(texture.hasZMask());
    engine::GLTexture colour;
    EXPECT_FALSE(texture.initZipTexture(colour)) << "there is alpha but no colour";
}

TEST_F(ZipTextureDataTest, GoesByTheExactEnding) {
    const std::string data = container(4, 4, {{"ETC1", ktx()}});
    const std::string packed = ZipArchive::zipTextData(data);  // a length and a zlib stream, too
    places_.write("a.kxr", "1234" + packed);
    places_.write("a.KXR", "1234" + packed);
    // substr(4) drops the true length, and one that is a byte too large takes its place.
    places_.write("long.kxr", "1234" + raw(u32(data.size() + 1)) + packed.substr(4));
    places_.write("a.pvr", pvr(8));
    const auto load = [](const char* name) { return ZipTextureData::createZipTextureDataWithFile(name) != nullptr; };
    EXPECT_TRUE(load("save://a.kxr"));
    EXPECT_FALSE(load("save://a.KXR"));
    EXPECT_FALSE(load("save://long.kxr")) << "the stated length is one byte too large";
    EXPECT_FALSE(load("save://none.kxr"));

    const auto plain = ZipTextureData::createZipTextureDataWithFile("save://a.pvr");
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->getWidth(), 8u);
    engine::GLTexture colour;
    EXPECT_TRUE(plain->initZipTexture(colour));
    EXPECT_FALSE(plain->initZipTexture(colour)) << "it uploads once";
}

}  // namespace
