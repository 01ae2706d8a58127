/*
 * Writes small zip archives into a scratch folder and reads them back through AppPackage, whole,
 * damaged and from many threads. The open package is static state: a test writes the archive,
 * opens it and reads, and the fixture closes it afterwards. The last two tests cover the global
 * file reader and the writable folder, which they set back themselves.
 */
#include "engine/files/package.h"

#include <gtest/gtest.h>
#include <minizip/zip.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "tests/support/expect_log.h"
#include "tests/support/places.h"

namespace {

using engine::AppPackage;
using engine::Bytes;

// Gives each number its own length and bytes, so that a mixed-up or shortened read shows. The
// square stays within an int up to number 26, where i ends at 45999; a larger number would
// overflow it.
Bytes contentOf(int number) {
    Bytes data;
    for (int i = 0; i < 20000 + number * 1000; ++i) data.push_back(static_cast<std::uint8_t>(i * i / 7 + number));
    return data;
}

class PackageTest : public testing::Test {
  protected:
    ~PackageTest() override { AppPackage::close(); }

    void write(const std::vector<std::pair<std::string, Bytes>>& files) const {
        const zipFile zip = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
        for (const auto& [name, data] : files) {
            const zip_fileinfo info{};
            zipOpenNewFileInZip64(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6, 0);
            zipWriteInFileInZip(zip, data.data(), static_cast<unsigned>(data.size()));
            zipCloseFileInZip(zip);
        }
        zipClose(zip, nullptr);
    }

    /// Overwrites bytes in the last place where `mark` stands, `offset` behind its start.
    void damage(const std::string& mark, int offset, const std::string& bytes) const {
        std::ifstream in(path, std::ios::binary);
        std::string all{std::istreambuf_iterator<char>(in), {}};
        // A zip names each file twice, before its data and again in the directory at the end, so
        // the last match is the directory's entry.
        const std::size_t place = all.rfind(mark);
        ASSERT_NE(place, std::string::npos);
        all.replace(place + static_cast<std::size_t>(offset), bytes.size(), bytes);
        std::ofstream(path, std::ios::binary) << all;
    }

    ScratchFolder folder;
    std::string path = folder.path() + "app.zip";
};

TEST_F(PackageTest, FindsWhatLiesUnderItsFolder) {
    write({{"assets/ui/a.txt", {1, 2, 3}}, {"assets/ui/", {}}, {"assets/empty", {}}, {"other/b.txt", {4}}});
    ASSERT_TRUE(AppPackage::open(path));
    EXPECT_EQ(AppPackage::path(), path);
    // Names are relative to the assets folder and case counts. A doubled slash is taken as one,
    // but a leading slash finds nothing, nor does a way out through "..". An empty file is there,
    // an entry for a folder is not.
    const struct {
        const char* name;
        bool there;
    } kCases[] = {{"ui/a.txt", true}, {"ui//a.txt", true},  {"empty", true},           {"ui/A.txt", false},
                  {"ui/", false},     {"/ui/a.txt", false}, {"../other/b.txt", false}, {"", false}};
    for (const auto& c : kCases) {
        EXPECT_EQ(AppPackage::contains(c.name), c.there) << c.name;
        EXPECT_EQ(AppPackage::read(c.name).has_value(), c.there) << c.name;
    }
    EXPECT_EQ(AppPackage::read("ui//a.txt"), (Bytes{1, 2, 3}));
}

TEST_F(PackageTest, ManyThreadsReadAtOnce) {
    std::vector<std::pair<std::string, Bytes>> files;
    for (int i = 0; i < 20; ++i) files.emplace_back("assets/" + std::to_string(i), contentOf(i));
    write(files);
    ASSERT_TRUE(AppPackage::open(path));
    std::vector<std::thread> threads;
    std::atomic<int> right = 0;
    for (int t = 0; t < 8; ++t)
        threads.emplace_back([&right, t] {
            for (int i = 0; i < 100; ++i) {
                // As 7 and 20 share no divisor, each thread goes through all 20 files five times,
                // and t makes the threads start at different ones.
                const int number = (i * 7 + t) % 20;
                right += AppPackage::read(std::to_string(number)) == contentOf(number);
            }
        });
    for (std::thread& thread : threads) thread.join();
    // Eight threads with 100 reads each; a read that fails or returns another file's bytes is
    // missing from the sum.
    EXPECT_EQ(right, 800);
}

TEST_F(PackageTest, RefusesDamagedFilesAndServesTheRest) {
    write({{"assets/broken", contentOf(1)}, {"assets/huge", contentOf(2)}, {"assets/good", contentOf(3)}});
    std::fstream file(path, std::ios::binary | std::ios::in | std::ios::out);
    // The first file's header takes 30 bytes and its name 13, so byte 200 lies well behind them.
    file.seekp(200);  // inside the first file's data
    file << "damaged";
    file.close();
    // A directory entry has 46 bytes before its name, with the unpacked size at byte 24, hence 24
    // - 46 from the name. The bytes are little-endian and claim 2147483647, which the reader must
    // refuse.
    damage("assets/huge", 24 - 46, "\xff\xff\xff\x7f");  // its size in the directory
    ASSERT_TRUE(AppPackage::open(path));
    for (const char* name : {"broken", "huge"}) {
        expectErrorLine(std::string("damaged file ") + name);
        EXPECT_FALSE(AppPackage::read(name)) << name;
    }
    EXPECT_EQ(AppPackage::read("good"), contentOf(3));
}

TEST_F(PackageTest, ThereIsNoneWhenTheFileIsNoZip) {
    write({{"assets/a", {1}}});
    ASSERT_TRUE(AppPackage::open(path));
    // The temporary stream closes at the end of the statement, so the text is on disk before open
    // looks at it.
    std::ofstream(folder.path() + "text") << "no zip";
    expectErrorLine("no readable zip");
    // A failed open also lets go of the package that was open before: its file is no longer found
    // and the path is empty.
    EXPECT_FALSE(AppPackage::open(folder.path() + "text"));
    EXPECT_FALSE(AppPackage::contains("a"));
    EXPECT_EQ(AppPackage::path(), "");
}

TEST(Files, TheLayerAboveDecidesHowNamesAreRead) {
    engine::setFileReader([](const std::string& name) { return Bytes(name.begin(), name.end()); });
    EXPECT_EQ(engine::readFile("ab"), (Bytes{'a', 'b'}));
    // Without a reader readFile returns no value, and the next test doesn't inherit this one.
    engine::setFileReader({});
    EXPECT_FALSE(engine::readFile("ab"));
}

TEST(Files, TheWritableFolderIsCreatedAndEndsWithASlash) {
    const ScratchFolder scratch;
    engine::setWritableFolder(scratch.path() + "a/b");
    EXPECT_EQ(engine::writableFolder(), scratch.path() + "a/b/");
    EXPECT_TRUE(std::filesystem::is_directory(scratch.path() + "a/b"));
    // The setting holds for the whole process and must not go on pointing into this test's scratch
    // folder.
    engine::setWritableFolder("");
}

}  // namespace
