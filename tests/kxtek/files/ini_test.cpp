/*
 * Pins down how the two ini tools load, look up and save values, one ignoring letter case and the
 * other minding it. Values go in through a file, a memory buffer or the setters, and come out
 * through typed getters with fallbacks. Saving is checked by reading the bytes back or by loading
 * them into a second tool. The full-disk case shows that a failed save does not cost the player
 * the former file.
 */
#include "kxtek/files/ini.h"

#include <gtest/gtest.h>

#include "tests/kxtek/files/file_places.h"
#include "tests/kxtek/files/full_disk.h"

namespace {

class IniTest : public FileTest {};

TEST_F(IniTest, ReadsTypedValuesAndFallbacks) {
    // The byte order mark before [Main] must not become part of the section's name, or the lookups
    // below would all miss.
    places_.write("a.ini",
                  "\xEF\xBB\xBF[Main]\nCount = 7\nReal = 2.5\nOn = yes\nName = 荷塘\nCount = 9\nFar = 99999999999\n");
    IniSimpleToolA ini;
    ASSERT_EQ(ini.LoadFile("save://a.ini"), 0);
    EXPECT_EQ(ini.GetLongValue("main", "COUNT"), 9) << "the last line wins, in any letter case";
    // 99999999999 does not fit into 32 bits and comes back as the greatest value instead of
    // wrapping.
    EXPECT_EQ(ini.GetLongValue("main", "far"), INT32_MAX);
    // Text that is no number gives the caller's fallback, as a missing key does.
    EXPECT_EQ(ini.GetLongValue("main", "name", 3), 3);
    EXPECT_DOUBLE_EQ(ini.GetDoubleValue("main", "real"), 2.5);
    EXPECT_TRUE(ini.GetBoolValue("main", "on"));
    EXPECT_STREQ(ini.GetValue("main", "name"), "荷塘");
    EXPECT_EQ(ini.GetValue("main", "none"), nullptr);
    EXPECT_EQ(ini.GetString("Main", "Name"), "荷塘");
    // GetString names the missing section and key in its result, where GetValue returns nullptr.
    EXPECT_EQ(ini.GetString("IP", "port"), "[IP-port]");
}

TEST_F(IniTest, AMissingFileLeavesTheFallbacks) {
    IniSimpleToolA ini;
    EXPECT_EQ(ini.LoadFile("save://none.ini"), -3);
    EXPECT_EQ(ini.GetLongValue("a", "b", 5), 5);
    EXPECT_EQ(ini.LoadFromData(nullptr, 3), -3);
    EXPECT_EQ(ini.LoadFile("res://system.ini"), 0);
    EXPECT_EQ(ini.GetString("IP", "address"), "127.0.0.1");
    EXPECT_EQ(ini.LoadFile("save://none.ini"), -3);
    EXPECT_EQ(ini.GetLongValue("IP", "port"), 21542) << "a failed load keeps what was there";
}

TEST_F(IniTest, SavesWhatTheSaveSchemeReads) {
    IniSimpleToolA ini;
    ini.SetLongValue("Set", "volume", -3);
    ini.SetBoolValue("Set", "music", true);
    ini.SetValue("Set", "gone", "x");
    EXPECT_TRUE(ini.Delete("Set", "gone"));
    ASSERT_EQ(ini.SaveFile("save://x.ini", true), 0);
    EXPECT_EQ(places_.read("x.ini").substr(0, 3), "\xEF\xBB\xBF");
    EXPECT_NE(ini.SaveFile("no/folder/x.ini", true), 0);
    IniSimpleToolA again;
    ASSERT_EQ(again.LoadFile("save://x.ini"), 0);
    EXPECT_EQ(again.GetLongValue("set", "volume"), -3);
    EXPECT_TRUE(again.GetBoolValue("set", "music"));
    EXPECT_EQ(again.GetValue("set", "gone"), nullptr);
}

TEST_F(IniTest, AFullDiskLeavesTheFormerFile) {
    IniSimpleToolA ini;
    ini.SetLongValue("Set", "volume", 3);
    ASSERT_EQ(ini.SaveFile("x.ini"), 0);
    const std::string former = places_.read("x.ini");
    ini.SetLongValue("Set", "volume", 4);
    {
        // "[Set]" alone fills the five bytes, so the save must fail partway.
        const FullDisk disk(5);
        EXPECT_NE(ini.SaveFile("x.ini"), 0);
    }
    EXPECT_EQ(places_.read("x.ini"), former);
    EXPECT_FALSE(FileControl::isFileOrDirExist("x.ini.new", FileControl::kWritable));
}

TEST_F(IniTest, TheTwinMindsLetterCase) {
    places_.write("a.ini", "[Main]\nKey=1\n");
    IniSimpleToolCaseA ini;
    // No scheme here: the name still reaches the writable folder.
    ASSERT_EQ(ini.LoadFile("a.ini"), 0);
    EXPECT_EQ(ini.GetLongValue("Main", "Key"), 1);
    EXPECT_EQ(ini.GetLongValue("main", "Key", 5), 5);
    EXPECT_EQ(ini.GetString("IP", "port"), "{Section: IP, Key: port Not Find");
    EXPECT_EQ(ini.LoadFile("none.ini"), -3);
    EXPECT_EQ(ini.LoadFile("system.ini"), 0) << "the package comes first";
    EXPECT_EQ(ini.GetString("IP", "port"), "21542");
}

}  // namespace
