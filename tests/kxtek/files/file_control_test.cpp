/*
 * Checks how relative names turn into full paths and how files are found, opened, read, written
 * and removed. A path is built from the writable folder or the card, then the root folder, then
 * the name, which a conversion function may change first. This state is shared by all calls, so
 * the order of the setters in a test matters. Files come from the package, which is read only, or
 * from the writable folder, and flags choose between them.
 */
#include "kxtek/files/file_control.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "tests/kxtek/files/file_places.h"

namespace {

constexpr short kPackage = FileControl::kPackage;
constexpr short kWritable = FileControl::kWritable;

// With false the conversion function is applied; true would leave the name as it is.
std::string resolve(const char* name) { return FileControl::fullWritePathFromRelative(name, false); }

class FileControlTest : public FileTest {};

TEST_F(FileControlTest, NamesBelongToTheCardThenToTheRootFolder) {
    EXPECT_EQ(resolve("a.ini"), places_.path() + "a.ini");
    const std::string card = places_.path() + "card";
    ASSERT_TRUE(FileControl::createDir("card"));
    // The first argument chooses the card over the inner folder. Nothing changes for names yet:
    // that takes the folder on the card set in the next step.
    FileControl::setSDCardData(true, "inner", card.c_str());
    ASSERT_TRUE(FileControl::setWriteablePathInSD("Pelk/data"));
    // Setting the path also creates its folders.
    EXPECT_TRUE(std::filesystem::is_directory(card + "/Pelk/data"));
    EXPECT_EQ(resolve("a.ini"), card + "/Pelk/data/a.ini");
    ASSERT_TRUE(FileControl::setRootPath("res"));
    EXPECT_EQ(resolve("a.ini"), card + "/Pelk/data/res/a.ini");
    FileControl::cdUserDirectory(kWritableLocation);
    EXPECT_EQ(resolve("a.ini"), card + "/Pelk/data/res/a.ini") << "the card has one root folder for all locations";
}

TEST_F(FileControlTest, FallsBackToTheAppsOwnFolderWithoutACard) {
    // One path cannot be created and the other is empty. Both have to leave the names in the app's
    // own folder.
    for (const char* card : {"/proc/no/card", ""}) {
        FileControl::setSDCardData(true, "", card);
        EXPECT_FALSE(FileControl::setWriteablePathInSD("Pelk"));
        EXPECT_EQ(FileControl::getWriteablePathInSD(), "");
        EXPECT_EQ(resolve("a.ini"), places_.path() + "a.ini");
    }
    FileControl::setSDCardData(false, "/inner", "/card");
    EXPECT_STREQ(FileControl::getSdCardPath(), "/inner");
}

TEST_F(FileControlTest, LocationsHaveRootFoldersOfTheirOwn) {
    ASSERT_TRUE(FileControl::setRootPath("res"));
    EXPECT_EQ(resolve("a"), places_.path() + "res/a");
    {
        // The scope switches the location, and with it the root folder, and its end brings back
        // the former one, as the check of "res/" below shows.
        const UserLocationScope scope(kWritableLocation);
        EXPECT_EQ(resolve("a"), places_.path() + "a");
        EXPECT_EQ(FileControl::getRootPath(), "");
    }
    EXPECT_EQ(FileControl::getRootPath(), "res/");
    FileControl::setPathConvertFunc([](std::string& name) { name = "x-" + name; });
    EXPECT_EQ(resolve("a"), places_.path() + "res/x-a");
    EXPECT_EQ(FileControl::fullWritePathFromRelative("a", true), places_.path() + "res/a");
    // The function is shared state and would change the names in later tests.
    FileControl::setPathConvertFunc(nullptr);
}

TEST_F(FileControlTest, FindsPackagedAndWrittenFiles) {
    places_.write("own.txt", "own");
    EXPECT_TRUE(FileControl::isFileOrDirExist("system.ini", kPackage));
    EXPECT_FALSE(FileControl::isFileOrDirExist("/system.ini", kPackage)) << "a full path is never packaged";
    EXPECT_FALSE(FileControl::isFileOrDirExist("own.txt", kPackage | kWritable)) << "the package alone decides";
    EXPECT_TRUE(FileControl::isFileOrDirExist("own.txt", kWritable));
    EXPECT_EQ(FileControl::fullPathFromRelativePathIfExist("system.ini"), "system.ini");
    EXPECT_EQ(FileControl::fullPathFromRelativePathIfExist("own.txt"), places_.path() + "own.txt");
    EXPECT_EQ(FileControl::fullPathFromRelativePathIfExist("none"), "");
    // The second name only lends its folder: config/x.ini need not exist for config/config.ini to
    // be found.
    EXPECT_EQ(FileControl::fullPathFromRelativeFileIfExist("config.ini", "config/x.ini"), "config/config.ini");
    EXPECT_EQ(FileControl::fullPathFromRelativeFileIfExist("none", "config/x.ini"), "");
}

TEST_F(FileControlTest, OpensPackagedFilesWhole) {
    const auto file = FileControl::createFileControl("system.ini", "rb", kPackage, true);
    ASSERT_TRUE(file);
    // A packaged file is held in memory and has no handle, so callers must use its data and size.
    EXPECT_EQ(file->getFileHandle(), nullptr);
    const std::string content = FilePlaces::packaged("system.ini");
    ASSERT_EQ(file->getFileSize(), content.size());
    EXPECT_EQ(std::string(file->getFileData(), file->getFileSize()), content);

    places_.write("plain.txt", "plain");
    // A full path opens from disk even with the package flag alone, while the relative name below
    // needs the writable flag as well.
    EXPECT_TRUE(FileControl::createFileControl(places_.path() + "plain.txt", "rb", kPackage, true));
    EXPECT_FALSE(FileControl::createFileControl("plain.txt", "rb", kPackage, true));
    EXPECT_TRUE(FileControl::createFileControl("plain.txt", "rb", kPackage | kWritable, true));
    EXPECT_FALSE(FileControl::createFileControl("", "rb", kWritable, true)) << "a folder is no file";
}

TEST_F(FileControlTest, ReadsBackTypedValues) {
    {
        const auto file = FileControl::createFileControl("a/b/values", "wb", kWritable, true);
        ASSERT_TRUE(file);
        file->writeBool(true);
        file->writeChar('c');
        file->writeShort(-2);
        file->writeInt(-70000);
        // The result counts the characters only, without the length written in front of them.
        EXPECT_EQ(file->writeString("abc"), 3);
        EXPECT_EQ(file->getFileData(), nullptr);
    }
    const auto file = FileControl::createFileControl("a/b/values", "rb", kWritable, true);
    ASSERT_TRUE(file);
    // 1 for the bool, 1 for the char, 2 for the short, 4 for the int, and 4 + 3 for the length and
    // the text.
    EXPECT_EQ(file->getFileSize(), 15u);
    EXPECT_TRUE(file->readBool());
    EXPECT_EQ(file->readChar(), 'c');
    EXPECT_EQ(file->readShort(), -2);
    EXPECT_EQ(file->readInt(), -70000);
    EXPECT_EQ(file->readString(), "abc");
    EXPECT_EQ(file->writeInt(1), 0) << "opened for reading";
}

TEST_F(FileControlTest, MissingValuesAreZeroAndTextsEndWithTheFile) {
    places_.write("cut", std::string("\x05\0", 2));
    auto file = FileControl::createFileControl("cut", "rb", kWritable, false);
    EXPECT_EQ(file->readInt(), 0);
    // The failed read has used up both bytes; otherwise this would give 5.
    EXPECT_EQ(file->readShort(), 0);
    EXPECT_EQ(file->readString(), "");
    // The counts promise about two billion bytes and four, but only three follow. The text ends
    // with the file, and the count must not decide how much memory is taken.
    for (const char* count : {"\xFF\xFF\xFF\x7F", "\x04\0\0\0"}) {
        places_.write("text", std::string(count, 4) + "abc");
        EXPECT_EQ(FileControl::createFileControl("text", "rb", kWritable, false)->readString(), "abc");
    }
    places_.write("text",
                  "\xFF\xFF\xFF\xFF"
                  "abc");
    // The count reads as -1, and a negative one gives an empty text instead of the rest of the
    // file.
    EXPECT_EQ(FileControl::createFileControl("text", "rb", kWritable, false)->readString(), "");
}

TEST_F(FileControlTest, ReadsLinesAndSkipsBlankOnes) {
    places_.write("lines", "x\r\ny\n\nz");
    const auto file = FileControl::createFileControl("lines", "rb", kWritable, false);
    std::string line;
    // Both kinds of line end are removed, the empty line before z is passed over, and z counts
    // although no line end follows.
    for (const char* expected : {"x", "y", "z"}) {
        EXPECT_TRUE(file->getLineTextWithAllData(line));
        EXPECT_EQ(line, expected);
    }
    EXPECT_FALSE(file->getLineTextWithAllData(line));

    const u8 buffer[] = "ab\r\nc";
    // The result points behind the line end, 2 letters and 2 bytes further, so it can be passed in
    // again for the next line.
    EXPECT_EQ(FileControl::getLineTextFromBuf(line, buffer, 5), buffer + 4);
    EXPECT_EQ(line, "ab");
    EXPECT_EQ(FileControl::getLineTextFromBuf(line, nullptr, 5), nullptr);
}

TEST_F(FileControlTest, SavesAppendsAndCopies) {
    EXPECT_EQ(FileControl::saveDataToFile("new/data", "abc", 3, false), 0u) << "there is no such folder";
    EXPECT_EQ(FileControl::saveDataToFile("new/data", "abc", 3, true), 3u);
    // Appends: the three bytes already there stay in front.
    EXPECT_EQ(FileControl::addDataToFile("new/data", reinterpret_cast<const u8*>("de"), 2), 2u);
    EXPECT_EQ(places_.read("new/data"), "abcde");

    const auto file = FileControl::createFileControl("new/data", "rb", kWritable, false);
    // A file cannot be saved onto itself, as opening the target for writing would empty the
    // source. The later read shows that it is intact.
    EXPECT_FALSE(file->saveToFile("new/data", false));
    EXPECT_TRUE(file->saveToFile("other/copy", true));
    EXPECT_EQ(places_.read("other/copy"), "abcde");
    EXPECT_EQ(places_.read("new/data"), "abcde");
    EXPECT_TRUE(FileControl::renameFile("other/copy", "moved"));
    EXPECT_EQ(places_.read("moved"), "abcde");
    // Touching an existing file empties it.
    EXPECT_TRUE(FileControl::touch("moved"));
    EXPECT_EQ(places_.read("moved"), "");
}

TEST_F(FileControlTest, MakesAndRemovesFolders) {
    EXPECT_TRUE(FileControl::createDirRecursion("a/b/c"));
    EXPECT_TRUE(FileControl::createDirRecursion("a/b/c"));
    FileControl::touch("a/file");
    places_.write("outside", "kept");
    // The link leads out of the folder that is removed below. Removal has to take the link and
    // leave its target alone.
    std::filesystem::create_symlink(places_.path() + "outside", places_.path() + "a/b/link");
    std::vector<std::string> names;
    // Only the direct entries count, the folder b and the file; what lies inside b is not
    // included.
    EXPECT_EQ(FileControl::searchAllFile("a", names), 2);
    EXPECT_EQ(FileControl::searchAllFile("a/file", names), 0);
    // This form removes empty folders only.
    EXPECT_FALSE(FileControl::removeDir("a"));
    EXPECT_TRUE(FileControl::removeDirRecursion("a"));
    EXPECT_FALSE(FileControl::isFileOrDirExist("a", kWritable));
    EXPECT_EQ(places_.read("outside"), "kept");
    // A plain file is refused here and stays, so that removeFile still finds it.
    EXPECT_FALSE(FileControl::removeDirRecursion("outside"));
    EXPECT_TRUE(FileControl::removeFile("outside"));
    EXPECT_FALSE(FileControl::removeFile("outside"));
}

}  // namespace
