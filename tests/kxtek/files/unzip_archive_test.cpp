/*
 * Checks that archives are extracted completely or fail with an error, and that archives written
 * by ZipArchive can be read back. Most tests build a.zip with makeZip, damage it if need be, run
 * extractAll and compare the listener's text with the files on disk. The last tests leave archives
 * aside and inflate single buffers and packed texts, which have size limits of their own.
 */
#include "kxtek/files/unzip_archive.h"

#include <gtest/gtest.h>
#include <minizip/zip.h>

#include <cstdlib>
#include <filesystem>

#include "kxtek/files/load_data.h"
#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/files/file_places.h"

namespace {

/// What a listener heard, as text.
class Listener : public UnzipListener {
  public:
    // One line per report: the name, bytes written so far out of the entry's size, then the
    // entry's index out of the number of entries.
    void unZipData(tCurUnzipInfo info) override {
        heard += info.fileName + " " + std::to_string(info.unzipSize) + "/" + std::to_string(info.fileSize) + " " +
                 std::to_string(info.fileIndex) + "/" + std::to_string(info.fileCount) + "\n";
    }
    void unZipErro(int code) override { heard += "error " + std::to_string(code) + "\n"; }
    std::string heard;
};

class UnzipTest : public FileTest {
  protected:
    // The limit is static, and one test lowers it to 10000; without this reset the tests after it
    // would inherit that.
    ~UnzipTest() override { UnzipArchive::setMaxBufSize(5 << 20); }

    struct File {
        std::string name;
        std::string content;
    };
    // Entries are stored without compression, so their content appears unchanged in the archive
    // and tests can find and alter it by searching the bytes.
    void makeZip(const std::vector<File>& files) const {
        zipFile zip = zipOpen((places_.path() + "a.zip").c_str(), APPEND_STATUS_CREATE);
        for (const File& file : files) {
            zipOpenNewFileInZip(zip, file.name.c_str(), nullptr, nullptr, 0, nullptr, 0, "note", 0, 0);  // stored
            zipWriteInFileInZip(zip, file.content.data(), static_cast<unsigned>(file.content.size()));
            zipCloseFileInZip(zip);
        }
        zipClose(zip, nullptr);
    }
    bool extractAll(const char* folder = "out/") {
        UnzipArchive archive;
        // Set before opening, so that errors from either step are heard.
        archive.setUnzipListener(&listener_);
        return archive.openZipArchive("a.zip", nullptr) && archive.unzipAllFileFromZipArchive(folder);
    }

    Listener listener_;
};

TEST_F(UnzipTest, ReportsEachPieceAndMakesFolders) {
    // 12 MB arrives in pieces of 5 MB, so three reports are due: after 5242880, 10485760 and all
    // 12582912 bytes.
    const std::string large(12 << 20, 'l');
    // The folder entry and the empty file get no report but still take up an index: the reports
    // name entries 1 and 2 out of 4. Backslashes in names become folders.
    makeZip({{"dir/", ""}, {"dir/large", large}, {"back\\slash", "b"}, {"empty", ""}});
    ASSERT_TRUE(extractAll());
    EXPECT_EQ(places_.read("out/dir/large"), large);
    EXPECT_EQ(places_.read("out/back/slash"), "b");
    EXPECT_TRUE(std::filesystem::exists(places_.path() + "out/empty"));
    EXPECT_EQ(listener_.heard,
              "dir/large 5242880/12582912 1/4\ndir/large 10485760/12582912 1/4\ndir/large 12582912/12582912 1/4\n"
              "back/slash 1/1 2/4\n");
}

// Archives are downloaded.
TEST_F(UnzipTest, RefusesNamesThatLeaveTheFolder) {
    // Covers steps upwards with either slash, an absolute path, a drive letter, and a name that
    // ends in "..".
    for (const char* name : {"../evil", "a/../../evil", "..\\evil", "/tmp/evil", "c:/evil", "a/.."}) {
        makeZip({{name, "x"}});
        listener_.heard.clear();
        EXPECT_FALSE(extractAll()) << name;
        EXPECT_EQ(listener_.heard, "error 1\n") << name;
        EXPECT_FALSE(std::filesystem::exists(places_.path() + "evil")) << name;
    }
    // Two dots within a longer name are no step upwards, so a plain search for ".." would refuse
    // too much.
    makeZip({{"a..b/..c", "fine"}});
    EXPECT_TRUE(extractAll());
}

TEST_F(UnzipTest, KeepsNothingOfADamagedEntry) {
    makeZip({{"good", "good"}, {"bad", "some content"}});
    std::string bytes = places_.read("a.zip");
    bytes[bytes.find("some content")] = 'X';  // the checksum no longer fits
    places_.write("a.zip", bytes);
    EXPECT_FALSE(extractAll());
    // The checksum can be compared only after the last byte, so the bad entry first reports 12/12
    // and then the error. By then its file has been written and has to be removed again; entries
    // finished earlier stay.
    EXPECT_EQ(listener_.heard, "good 4/4 0/2\nbad 12/12 1/2\nerror 1\n");
    EXPECT_TRUE(std::filesystem::exists(places_.path() + "out/good"));
    EXPECT_FALSE(std::filesystem::exists(places_.path() + "out/bad"));
}

// After a success the caller deletes the archive.
TEST_F(UnzipTest, FailsWhenAFileCannotBeWritten) {
    makeZip({{"taken", "x"}});
    // A folder already has the entry's name, so the file cannot be created.
    FileControl::createDirRecursion("out/taken");
    EXPECT_FALSE(extractAll());
    EXPECT_EQ(listener_.heard, "error 1\n");
}

TEST_F(UnzipTest, TakesLongNames) {
    // 401 letters in all, too long for a name buffer of 256, while both parts stay within the 255
    // that common file systems allow.
    const std::string name = std::string(200, 'd') + "/" + std::string(200, 'f');
    makeZip({{name, "x"}});
    ASSERT_TRUE(extractAll());
    EXPECT_EQ(places_.read("out/" + name), "x");
}

TEST_F(UnzipTest, ExtractsAndReadsSingleEntries) {
    UnzipArchive package;
    ASSERT_TRUE(package.openAssetsArchive(packagePath().c_str()));
    // Entry names are those of the archive itself, with the "assets/" that packaged() leaves out.
    ASSERT_TRUE(package.unzipFileFormZipArchive("assets/system.ini", "copy/system.ini"));
    const std::string content = FilePlaces::packaged("system.ini");
    EXPECT_EQ(places_.read("copy/system.ini"), content);
    EXPECT_EQ(UnzipArchive::m_pUnzipSize, static_cast<int>(content.size()));
    EXPECT_FALSE(package.unzipFileFormZipArchive("assets/System.ini", "copy/b"));

    u32 size;
    const auto data = UnzipArchive::getFileDataFromZip(packagePath().c_str(), "assets/system.ini", &size, nullptr);
    ASSERT_TRUE(data);
    // The length has to come from size, as the content is raw bytes.
    EXPECT_EQ(std::string(data.get(), size), content);
    EXPECT_FALSE(UnzipArchive::getFileDataFromZip(packagePath().c_str(), "none", &size, nullptr));
    // A failed read sets the size to zero.
    EXPECT_EQ(size, 0u);
    EXPECT_FALSE(UnzipArchive::unzip("none.zip", "out/", nullptr));
}

TEST_F(UnzipTest, WritesArchivesThatItReads) {
    places_.write("one", "first");
    {
        ZipArchive zip;
        // Nothing can be added before an archive is open.
        EXPECT_FALSE(zip.addFileToZipArchive("one", nullptr));
        ASSERT_TRUE(zip.openZipArchive("b.zip", true, nullptr));
        // Without a second name the entry is called like the file.
        EXPECT_TRUE(zip.addFileToZipArchive("one", nullptr));
        EXPECT_FALSE(zip.addFileToZipArchive("none", nullptr));
    }
    {
        ZipArchive zip;
        // The first archive was never closed by hand, so its destructor had to finish it. Opening
        // it again adds to it: "one" is still there when both entries are extracted below.
        ASSERT_TRUE(zip.openZipArchive("b.zip", true, nullptr));
        // Nobody wrote system.ini to the folder, so this file comes from the package.
        EXPECT_TRUE(zip.addFileToZipArchive("system.ini", "sub/packaged"));
        EXPECT_TRUE(zip.closeZipArchive());
        // Closing twice is allowed and succeeds both times.
        EXPECT_TRUE(zip.closeZipArchive());
    }
    ASSERT_TRUE(UnzipArchive::unzip("b.zip", "both/", nullptr));
    EXPECT_EQ(places_.read("both/one"), "first");
    EXPECT_EQ(places_.read("both/sub/packaged"), FilePlaces::packaged("system.ini"));
}

TEST_F(UnzipTest, ProtectedEntriesFailWithAReason) {
    makeZip({{"secret", "content"}});
    std::string bytes = places_.read("a.zip");
    // Bit 0 marks an entry as encrypted. The flag lies 6 bytes into the entry's own head, which
    // starts the file, and 8 bytes into the directory's record, which starts with PK\x01\x02.
    bytes[6] |= 1;                             // the flag in the entry's own head
    bytes[bytes.find("PK\x01\x02") + 8] |= 1;  // and in the directory
    places_.write("a.zip", bytes);
    EXPECT_FALSE(extractAll());
    EXPECT_EQ(listener_.heard, "error 1\n");
    // A password does not help, as the content was never really encrypted.
    EXPECT_FALSE(UnzipArchive::unzip("a.zip", "out/", "password"));
    EXPECT_FALSE(std::filesystem::exists(places_.path() + "out/secret"));
}

TEST_F(UnzipTest, InflatesBuffersUpToItsLimit) {
    const std::string text(100000, 't');
    void* packed;
    u32 packedSize;
    ASSERT_TRUE(zipData(&packed, &packedSize, text.data(), static_cast<u32>(text.size())));
    const FileData in{packedSize, static_cast<u8*>(packed)};
    FileData out;
    ASSERT_TRUE(unzipFileData(in, out));
    EXPECT_EQ(std::string(reinterpret_cast<char*>(out.data), out.size), text);
    // Both zipData and unzipFileData hand over buffers that the caller frees.
    std::free(out.data);

    UnzipArchive::setMaxBufSize(10000);
    // The text needs 100000 bytes and the limit is now 10000. The failed call must also clear
    // out.data, which still points to the buffer freed above.
    EXPECT_FALSE(unzipFileData(in, out));
    EXPECT_EQ(out.data, nullptr);
    // Starts with a real address to show that a failure resets it; packed keeps its own copy for
    // the free below.
    void* none = packed;
    EXPECT_FALSE(unzipData(&none, nullptr, "nonsense", 8));
    EXPECT_EQ(none, nullptr);
    EXPECT_FALSE(unzipData(&none, nullptr, packed, 0));
    std::free(packed);
}

TEST_F(UnzipTest, PackedTextMustBeExactlyAsLongAsItSays) {
    const std::string packed = ZipArchive::zipTextData("some text");
    const auto unpack = [](const std::string& data) {
        return UnzipArchive::unzipTextData(data.data(), static_cast<u32>(data.size()));
    };
    EXPECT_EQ(unpack(packed), "some text");
    // The packed text starts with the length of the plain one, lowest byte first. "some text" has
    // 9 letters, so 8, 10 and 0 are all wrong.
    for (const char length : {8, 10, 0}) {
        std::string wrong = packed;
        wrong[0] = length;
        EXPECT_EQ(unpack(wrong), "");
    }
    std::string greedy = packed;
    // The fourth byte is the highest of the length, which now claims 0x7F000009 bytes; that much
    // must not be believed.
    greedy[3] = '\x7F';  // 2 GB
    EXPECT_EQ(unpack(greedy), "");
    // Three bytes are too few even for the length.
    EXPECT_EQ(unpack("abc"), "");
    // The limit itself is still allowed: 16777216 letters pass, and one more gives an empty text.
    EXPECT_EQ(unpack(ZipArchive::zipTextData(std::string(16 << 20, ' '))).size(), 16u << 20);
    EXPECT_EQ(unpack(ZipArchive::zipTextData(std::string((16 << 20) + 1, ' '))), "") << "it would hold the game up";
}

}  // namespace
