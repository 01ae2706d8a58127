/*
 * Feeds damaged copies of small valid files to the readers of archives, textures, streams and
 * texts. Each reader is wrapped in a function that takes bytes and says whether they were
 * accepted, and feedDamaged calls it with shortened and altered copies. Where a reader accepts the
 * bytes, most wrappers also use the result, since a wrong size may only do harm then. A second
 * test checks that a refusal costs a single line in the log.
 */
#include "tests/kxtek/files/bad_input.h"

#include <json/value.h>

#include <cstdlib>
#include <filesystem>
#include <functional>

#include "engine/base/log.h"
#include "kxtek/files/decode_stream.h"
#include "kxtek/files/inflate.h"
#include "kxtek/files/ini.h"
#include "kxtek/files/input_stream.h"
#include "kxtek/files/json.h"
#include "kxtek/files/patch_file.h"
#include "kxtek/files/text_reader.h"
#include "kxtek/files/unzip_archive.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/files/zip_archive.h"
#include "kxtek/support/texture_atc.h"
#include "kxtek/support/texture_etc.h"
#include "kxtek/support/texture_pvr.h"
#include "kxtek/texture/zip_texture_data.h"
#include "tests/kxtek/texture/texture_test.h"
#include "tests/support/expect_log.h"

namespace {

class BadInputTest : public TextureTest {
  protected:
    BadInputTest() { engine::setLogLevel(engine::LogLevel::Error); }  // some 40,000 refusals
    // The level is not part of the fixture and would otherwise stay at Error for the tests that
    // follow.
    ~BadInputTest() override { engine::setLogLevel(engine::LogLevel::Info); }

    bool loadPatch(const std::string& bytes) const {
        places_.write("a.patch", bytes);
        PatchFile store;
        if (!store.load((places_.path() + "a.patch").c_str())) return false;
        std::vector<const SysFileReadData*> entries;
        store.getSysFileReadData(entries);
        // Fetching every entry makes the store unpack data that loading alone may not touch. The
        // memory belongs to the caller and has to be released with free.
        for (const SysFileReadData* entry : entries) std::free(store.getData(entry));
        return true;
    }
    bool extract(const std::string& bytes) const {
        places_.write("a.zip", bytes);
        return UnzipArchive::unzip("a.zip", "out/", nullptr);
    }
    // Builds the archive from real files, so its valid form always matches what ZipArchive writes.
    std::string smallZip() const {
        places_.write("one", "one one one one one");
        places_.write("two", "two");
        ZipArchive zip;
        zip.openZipArchive("small.zip", false, nullptr);
        zip.addFileToZipArchive("one", "folder/one");
        zip.addFileToZipArchive("two", "two");
        zip.closeZipArchive();
        std::string bytes = places_.read("small.zip");
        // The sources have to go, because the test lists the folder at the end and expects only
        // the files written by the wrappers.
        for (const char* name : {"one", "two", "small.zip"}) FileControl::removeFile(name);
        return bytes;
    }
};

const u8* start(const std::string& bytes) { return reinterpret_cast<const u8*>(bytes.data()); }
u32 size(const std::string& bytes) { return static_cast<u32>(bytes.size()); }

// The texture classes name their upload methods differently, so the method is passed in. The
// result is always true: what counts is that the upload runs on whatever the decoder accepted.
template <class Texture>
bool uploads(Texture& texture, bool (Texture::*upload)(engine::GLTexture&) const) {
    engine::GLTexture target;
    (texture.*upload)(target);
    return true;
}

// Unpacks and then uploads both pictures, so that sizes from the damaged bytes are really used.
bool readContainer(const std::string& bytes) {
    KXTextureData texture;
    if (!texture.unzipKXRTextureData(bytes.data(), size(bytes))) return false;
    engine::GLTexture colour;
    engine::GLTexture mask;
    texture.upload(colour, mask);
    return true;
}
/// The same behind the checksum, so that damage gets through.
bool readInflatedContainer(const std::string& bytes) {
    KXTextureData texture;
    if (!texture.deTextureData(bytes)) return false;
    engine::GLTexture colour;
    engine::GLTexture mask;
    texture.upload(colour, mask);
    return true;
}
bool readPvr(const std::string& bytes) {
    CCTexturePVREX texture;
    // The upload runs only after a successful decode, and the answer is that of the decoder.
    return texture.decodePVRTexture(start(bytes), size(bytes)) && uploads(texture, &CCTexturePVREX::createTexture);
}
bool readPvr3(const std::string& bytes) {
    CCTexturePVREX texture;
    return texture.decodekPVRv3Texture(start(bytes), size(bytes)) && uploads(texture, &CCTexturePVREX::createTexture);
}
bool readKtx(const std::string& bytes) {
    CCTextureETC texture;
    return texture.decodeKTXData(start(bytes), size(bytes)) && uploads(texture, &CCTextureETC::createETCTexture);
}
bool readAtc(const std::string& bytes) {
    CCTextureATC texture;
    return texture.initialize(start(bytes), size(bytes)) && uploads(texture, &CCTextureATC::createATCTexture);
}
// The order of the reads has to match the sample in the table: a string array, a number array, a
// string and a double, 33 bytes together. One look at the failed state at the end covers all four.
bool readStream(const std::string& bytes) {
    ByteArrayInputStream in(bytes.data(), static_cast<int>(bytes.size()));
    std::vector<std::string> texts;
    std::vector<s32> numbers;
    KXDecodeStream_SM::getStringArray(&in, texts);
    KXDecodeStream_SM::getS32Array(&in, numbers);
    KXDecodeStream_SM::getString(&in);
    KXDecodeStream_SM::getDouble(&in);
    return !in.failed();
}
// An empty text stands for failure here, so the sample must not be empty itself.
bool readText(const std::string& bytes) { return !UnzipArchive::unzipTextData(bytes.data(), size(bytes)).empty(); }
bool readIni(const std::string& bytes) {
    IniSimpleToolA ini;
    return ini.LoadFromData(bytes.data(), static_cast<int>(bytes.size())) == 0 && ini.GetLongValue("IP", "port") >= 0;
}
bool readXml(const std::string& bytes) {
    const auto root = XMLNode::parseFromBuffer(bytes);
    return root && !root->toString().empty();
}
bool readJson(const std::string& bytes) { return parserJsonToValue(bytes).isObject(); }
// Has no notion of a bad text and accepts everything; only the reads themselves are under test.
bool readCommaText(const std::string& bytes) {
    TextReader reader(bytes);
    TextDeserialize::getStrings(reader);
    TextDeserialize::getBooleans(reader);
    return true;
}

// As the optional tail this means that no cut has to be refused, for formats where a shortened
// text may still be valid.
constexpr std::size_t kAll = std::string::npos;

// Strips the container down to its content: the inflated length is at offset 4 and the compressed
// data starts at 8. The damage can then be done behind the checksum.
std::string inflatedContainer(const std::string& file) {
    u32 length;
    std::memcpy(&length, file.data() + 4, sizeof length);
    std::string data;
    EXPECT_TRUE(inflateExactly(file.data() + 8, file.size() - 8, length, data));
    return data;
}

TEST_F(BadInputTest, IsRefusedByEveryReader) {
    const std::string packed = FilePlaces::packaged("small/dot.etc.kxr");
    const std::string inflated = inflatedContainer(packed);
    // The lengths are given because the literals contain zero bytes, at which a plain conversion
    // would stop. The four letters land at offset 12 + 8 + 64 = 84.
    const std::string atc = std::string(12, '\0') + std::string("\4\0\0\0\4\0\0\0", 8) + std::string(64, '\0') +
                            "ATC " + std::string(48, 'a');
    // 16 + 8 + 28 bytes make up the 52-byte header of PVR version 3. A picture of 4 by 4 pixels
    // with 16 bits each then needs the 32 bytes that follow.
    const std::string pvr3 = std::string("PVR\3\0\0\0\0rgba\4\4\4\4", 16) + std::string(8, '\0') +
                             std::string("\4\0\0\0\4\0\0\0\1\0\0\0\1\0\0\0\1\0\0\0\1\0\0\0\0\0\0\0", 28) +
                             std::string(32, 'p');
    // The KTX sample is cut out of the inflated container: 64 bytes of header, 4 for the image
    // size and 32 of data.
    const struct {
        const char* what;
        std::string valid;
        std::size_t optionalTail;  // bytes at the end that may be missing
        std::function<bool(const std::string&)> read;
    } kReaders[] = {
        {"patch archive", FilePlaces::packaged("res/small.patch"), 0, [this](auto& b) { return loadPatch(b); }},
        {"zip archive", smallZip(), 4, [this](auto& b) { return extract(b); }},
        {"packed text", ZipArchive::zipTextData("some text some text"), 0, readText},
        {"texture container", packed, 0, readContainer},
        {"inflated container", inflated, 0, readInflatedContainer},
        {"KTX", inflated.substr(42, 64 + 4 + 32), 0, readKtx},
        {"PVR", FilePlaces::packaged("small/dot.pvr"), 0, readPvr},
        {"PVR 3", pvr3, 0, readPvr3},
        {"ATC", atc, kAll, readAtc},
        {"typed stream",
         std::string("\1\0\0\0\2\0hi\2\0\0\0"
                     "12345678\3\0abc12345678",
                     33),
         0, readStream},
        {"INI", FilePlaces::packaged("system.ini"), kAll, readIni},
        {"XML", FilePlaces::packaged("gamedata/pond.xml"), kAll, readXml},
        {"JSON", R"({"a": [1, 2.5, {"b": "c"}], "d": null})", kAll, readJson},
        {"comma text", "2,3,a,b,2,cd,3,T,f,T,", kAll, readCommaText},
    };
    // A failed assertion in feedDamaged leaves only that call, so the loop goes on, and the trace
    // names the reader concerned.
    for (const auto& reader : kReaders) {
        SCOPED_TRACE(reader.what);
        // Without the minimum, subtracting kAll would wrap around to the size plus one, and every
        // cut would have to be refused.
        feedDamaged(reader.valid, reader.valid.size() - std::min(reader.valid.size(), reader.optionalTail),
                    reader.read);
    }
    std::vector<std::string> names;
    // A changed byte in an entry name can make a different path, so the folder may hold nothing
    // but the two inputs and the output folder.
    FileControl::searchAllFile("", names);
    std::sort(names.begin(), names.end());
    EXPECT_EQ(names, (std::vector<std::string>{"a.patch", "a.zip", "out"})) << "nothing was written elsewhere";
}

// A reader that gives up says so once, with the name of the file.
TEST_F(BadInputTest, CostsOneLineInTheLog) {
    // The fixture silences everything below Error, but here the lines are counted.
    engine::setLogLevel(engine::LogLevel::Info);
    const auto cut = [](const char* name) {
        const std::string whole = FilePlaces::packaged(name);
        return whole.substr(0, whole.size() / 2);
    };
    places_.write("cut.kxr", cut("small/dot.etc.kxr"));
    places_.write("cut.png", cut("textures/plain/lotus.png"));
    CCTexture2DExt texture(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    const struct {
        const char* what;
        std::function<bool()> read;
    } kReaders[] = {
        {"patch archive", [&] { return loadPatch(cut("res/small.patch")); }},
        {"zip archive", [&] { return extract(smallZip().replace(50, 1, "X")); }},
        {"texture container", [&] { return texture.initWithImageFile("save://cut.kxr"); }},
        {"picture", [&] { return texture.initWithImageFile("save://cut.png"); }},
    };
    for (const auto& reader : kReaders) {
        // The counter keeps running, so only the difference belongs to this reader.
        const unsigned before = problemLines();
        EXPECT_FALSE(reader.read()) << reader.what;
        EXPECT_EQ(problemLines() - before, 1u) << reader.what;
    }
}

}  // namespace
