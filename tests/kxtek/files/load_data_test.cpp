/*
 * Checks how a name is turned into data: the scheme picks the package, the writable folder or the
 * patch store, and a name without one tries the store before the package. The fixture fills the
 * store from a patch archive and puts two files into the writable folder. The store is shared by
 * the whole process, while the folder is new for each test. Further tests cover line splitting,
 * the list of requested names, and names that try to leave the app's folders.
 */
#include "kxtek/files/load_data.h"

#include <gtest/gtest.h>

#include <sys/stat.h>
#include <cstdlib>
#include <filesystem>

#include "kxtek/base/md5.h"
#include "kxtek/files/patch_file.h"
#include "kxtek/files/unzip_archive.h"
#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/files/file_places.h"

namespace {

/// With the sample's first patch archive in the store.
class LoadDataTest : public FileTest {
  protected:
    LoadDataTest() {
        UnzipArchive package;
        package.openAssetsArchive(packagePath().c_str());
        package.unzipFileFormZipArchive("assets/res/base.patch", "res/base.patch");
        // A static local is set once per process, so the shared store takes the archive a single
        // time however many tests run; the result is still checked in each of them.
        static const bool loaded = loadFileSystem("res/base.patch");
        EXPECT_TRUE(loaded);
        places_.write("own.txt", "from the writable folder");
        places_.write("empty.txt", "");
    }
};

// Gives "none" for a file that is missing and for one that is empty, as LoadedFile is false for
// both.
std::string load(const char* name) {
    const LoadedFile file(name);
    return file ? std::string(file.data(), file.size()) : "none";
}

TEST_F(LoadDataTest, AnUpdateMayShipAnotherFormThanThePackage) {
    const auto form = [] { return formThatIsThere({"txt/attribute.yq", "txt/attribute.xml"}); };
    EXPECT_EQ(form(), "txt/attribute.yq");
    auto entry = std::make_unique<SysFileReadData>();
    // Names in the store start with a slash, and the key is the MD5 of the name including it.
    entry->name = "/txt/attribute.xml";
    entry->key = getMd5WithString(entry->name);
    getFileSystem()->insertSysFileReadData(std::move(entry));
    EXPECT_EQ(form(), "txt/attribute.xml");
    EXPECT_EQ(formThatIsThere({"res://txt/attribute.yq", "res://txt/attribute.xml"}), "res://txt/attribute.yq");
    // When no candidate exists the last one is returned, so the result is no proof that the file
    // is there.
    EXPECT_EQ(formThatIsThere({"none.yq", "none.xml"}), "none.xml");
}

TEST_F(LoadDataTest, EachSchemeHasItsPlace) {
    const std::string greeting = "Welcome to the pond.\n欢迎来到荷塘。\n";
    const std::string flag = FilePlaces::packaged("system.ini");
    const struct {
        const char* name;
        std::string content;
    } kCases[] = {
        {"res://system.ini", flag},
        {"res://config/greeting.txt", "none"},
        {"save://own.txt", "from the writable folder"},
        {"save://system.ini", "none"},
        {"save://empty.txt", "none"},
        {"patch://config/greeting.txt", greeting},
        {"patch://config\\greeting.txt", greeting},
        {"patch:///config/greeting.txt", greeting},
        {"patch://system.ini", "none"},
        {"config/greeting.txt", greeting},
        {"config/Greeting.txt", "none"},
        {"system.ini", flag},  // nothing in the store: the package has it
        {"config//config.ini", FilePlaces::packaged("config/config.ini")},
        {"own.txt", "none"},
        {"RES://system.ini", "none"},
        {"", "none"},
    };
    for (const auto& c : kCases) {
        EXPECT_EQ(load(c.name), c.content) << c.name;
        // existData has to agree with loading, which makes an empty file count as missing.
        EXPECT_EQ(existData(c.name), c.content != "none") << c.name;
    }
    // Starts at 5 to show that a failed load sets the size to zero.
    u32 size = 5;
    EXPECT_EQ(loadData("none", size), nullptr);
    EXPECT_EQ(size, 0u);
    const FileData data = loadData("save://own.txt");
    EXPECT_EQ(data.size, 24u);
    // The buffer belongs to the caller and is released with free.
    std::free(data.data);
}

TEST_F(LoadDataTest, TellsSchemesFromNames) {
    const struct {
        const char* name;
        const char* scheme;
        const char* rest;
    } kCases[] = {
        {"save://x/y.ini", "save://", "x/y.ini"},
        {"res://", "res://", ""},
        {"patch://a", "patch://", "a"},
        {"x.ini", "", "x.ini"},
        {"Res://a", "", "Res://a"},
    };
    for (const auto& c : kCases) {
        EXPECT_EQ(getPriFix(c.name), c.scheme);
        EXPECT_EQ(getSubFix(c.name), c.rest);
    }
}

TEST_F(LoadDataTest, SplitsPlainAndPackedTexts) {
    // The old line shows that a failed load returns -1 and leaves the list as it was.
    std::vector<std::string> lines{"old"};
    EXPECT_EQ(loadSplitWithLine("save://none.txt", lines), -1);
    EXPECT_EQ(lines, std::vector<std::string>{"old"});
    places_.write("a.txt", "one\r\n\ntwo");
    EXPECT_EQ(loadSplitWithLine("save://a.txt", lines), 1);
    // Only the line feed separates: the carriage return stays at the end of "one", and the blank
    // line is kept.
    EXPECT_EQ(lines, (std::vector<std::string>{"one\r", "", "two"}));
    places_.write("a.yq", ZipArchive::zipTextData("yes\nno"));
    EXPECT_EQ(loadSplitWithLine("save://a.yq", lines), 1);
    EXPECT_EQ(lines, (std::vector<std::string>{"yes", "no"}));
    places_.write("a.yq", "not packed");
    // The result is 1 because the file was found, though it could not be unpacked; a caller has to
    // look at the list as well.
    EXPECT_EQ(loadSplitWithLine("save://a.yq", lines), 1);
    EXPECT_TRUE(lines.empty());
}

TEST_F(LoadDataTest, ListsEveryRequestedNameOnce) {
    for (int i = 0; i < 3; ++i) load("res://asked/for/it");
    writeData2();
    const std::string names = places_.read("fileName.txt");
    // The two bytes after the name are the separator, a currency sign in UTF-8. The search below
    // starts at found + 10, inside the word "asked", so it can only hit a second entry.
    const std::size_t found = names.find("res://asked/for/it\xC2\xA4");
    ASSERT_NE(found, std::string::npos);
    EXPECT_EQ(names.find("asked/for/it", found + 10), std::string::npos);
}

TEST_F(LoadDataTest, RefusesArchivesThatAreNotThere) {
    EXPECT_FALSE(loadFileSystem("res/none.patch"));
    places_.write("bad.patch", "KXHD but no archive");
    EXPECT_FALSE(loadFileSystem("bad.patch"));
}

TEST_F(LoadDataTest, NoNameLeadsOutOfTheAppsFolders) {
    const ScratchFolder elsewhere;
    std::ofstream(elsewhere.path() + "secret") << "secret";
    const std::string beside = std::filesystem::relative(elsewhere.path() + "secret", places_.path());
    // Opening a pipe for reading blocks until somebody writes to it, so a loader that opened it
    // like a plain file would hang here.
    ASSERT_EQ(mkfifo((places_.path() + "pipe").c_str(), 0600), 0);
    for (const std::string& name :
         {"res://" + elsewhere.path() + "secret", "save://" + beside, "save:///" + beside, "save://res/../" + beside,
          elsewhere.path() + "secret", std::string("save://pipe")}) {
        EXPECT_EQ(load(name.c_str()), "none") << name;
        EXPECT_FALSE(existData(name.c_str())) << name;
    }
    // A name with ".." is fine as long as it ends inside the folder; this one comes down to
    // own.txt.
    EXPECT_EQ(load("save://res/../own.txt"), "from the writable folder");
}

}  // namespace
