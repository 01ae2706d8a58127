/*
 * Reads update lists, whose lines have the form digest:size:path, and checks which packs come out.
 * A patch line and the archive line right behind it make one pack. Lines that don't fit are passed
 * over, while a pair with damaged fields ends the reading and leaves the manifest not whole. The
 * last test goes through load(), which unpacks a saved file first and can insist on marks around
 * the list.
 */
#include "Classes/store/download_data.h"

#include <gtest/gtest.h>

#include "kxtek/base/strings.h"
#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/files/file_places.h"

namespace {

// Writes a manifest as one line for each pack, so that a case can compare all fields at once.
// "broken" stands at the end if the list wasn't read to its end.
std::string told(const UpdateManifest& manifest) {
    std::string text;
    for (const DownLoadData& pack : manifest.packs)
        text += pack.resDir + " " + pack.patchPath + " " + std::to_string(pack.patchSize) + " " + pack.patchMd5 + " " +
                pack.zipPath + " " + std::to_string(pack.zipSize) + " " + pack.zipMd5 + "\n";
    return text + (manifest.whole ? "" : "broken");
}

TEST(UpdateManifest, PairsThePacksOfItsLines) {
    const std::string a = "aa:10:res_etc/res/a.patch\nab:5:res_etc/res/a.patch.zip\n";
    const std::string b = "ba:20:res_etc/res50/b.patch\nbb:6:res_etc/res50/b.patch.zip\n";
    // The first word is the resDir, taken from the second part of the path: res_etc/res/a.patch
    // belongs to "res".
    const std::string readA = "res res_etc/res/a.patch 10 aa res_etc/res/a.patch.zip 5 ab\n";
    const std::string readB = "res50 res_etc/res50/b.patch 20 ba res_etc/res50/b.patch.zip 6 bb\n";
    const struct {
        const char* what;
        std::string text;
        // What told() makes of the result. readB alone means that the first pair was skipped and
        // reading went on; readA with "broken" means that it stopped at the second pair.
        std::string packs;
    } kCases[] = {
        {"two pairs", a + b, readA + readB},
        {"strange lines between them", "#start#\n" + a + "\n# b\n" + b + "#end#", readA + readB},
        {"a patch without its archive", "ca:1:res_etc/res/c.patch\n" + b, readB},
        {"an archive behind another line", "ca:1:res_etc/res/c.patch\n#\ncb:1:res_etc/res/c.patch.zip\n" + b, readB},
        {"carriage returns, blanks, backslashes and more fields",
         " aa:10: res_etc\\res\\a.patch \r\n\tab:5:x:res_etc/res/a.patch.zip\r\n" + b, readB},
        {"the same as they should be", " aa :10: res_etc\\res\\a.patch \r\n\tab:5: res_etc\\res/a.patch.zip\r\n" + b,
         readA + readB},
        {"an archive with two fields", a + "ca:1:res_etc/res/c.patch\ncb:res_etc/res/c.patch.zip\n" + b,
         readA + "broken"},
        {"a size that is none", a + "ca:many:res_etc/res/c.patch\ncb:1:res_etc/res/c.patch.zip\n" + b,
         readA + "broken"},
        {"more than four gigabytes", "aa:5000000000:res_etc/res/a.patch\nab:5:res_etc/res/a.patch.zip\n",
         "res res_etc/res/a.patch 5000000000 aa res_etc/res/a.patch.zip 5 ab\n"},
        {"a size that would overflow the sums",
         a + "ca:9223372036854775807:res_etc/res/c.patch\ncb:1:res_etc/res/c.patch.zip\n", readA + "broken"},
        {"a zero byte behind two dots",
         std::string("ca:1:res_etc/..") + '\0' + "x/c.patch\ncb:1:res_etc/res/c.patch.zip\n" + b, readB},
        {"a control character", "ca:1:res_etc/res/c.patch\ncb:1:res_etc/res/\x1B.patch.zip\n" + b, readB},
        {"nothing", "", ""},
    };
    // The text is split at "\n" alone, so carriage returns reach parse() and have to be trimmed
    // there.
    for (const auto& c : kCases) EXPECT_EQ(told(UpdateManifest::parse(stringSplit(c.text, "\n"))), c.packs) << c.what;
}

TEST(UpdateManifest, NamesNoFilesOfOthers) {
    // A path has to be res_etc, one directory and one file name. So "res_etc/a" is too short,
    // "res_etc/res/b/a" too deep, and "." or ".." or an empty part is refused, with backslashes as
    // well as with slashes.
    const char* const kPaths[] = {"/res_etc/res/a", "../res_etc/res/a", "res_etc/../a",   "res_etc/res/../../../a",
                                  "res_etc/./a",    "res_etc//a",       "res_etc/a",      "a",
                                  "other/res/a",    "res_etc/res/b/a",  "res_etc\\..\\a", "/etc/a"};
    const std::string good = "res_etc/res/good";
    for (const std::string path : kPaths) {
        // Each path stands once as the patch and once as the archive, since one bad half has to
        // drop the whole pair.
        for (const auto& [patch, zip] : {std::pair(path, good), std::pair(good, path)}) {
            const UpdateManifest manifest =
                UpdateManifest::parse({"a:1:" + patch + ".patch", "b:1:" + zip + ".patch.zip", "a:1:" + good + ".patch",
                                       "b:1:" + good + ".patch.zip"});
            // The single pack is the good pair at the end: a refused path doesn't stop the
            // reading, and the manifest still counts as whole.
            EXPECT_EQ(manifest.packs.size(), 1u) << patch << " with " << zip;
            EXPECT_TRUE(manifest.whole);
        }
    }
}

TEST(UpdateManifest, ReadsPackedFilesWithOrWithoutMarks) {
    const FilePlaces places;
    const std::string pair = "aa:10:res_etc/res/a.patch\nab:5:res_etc/res/a.patch.zip\n";
    const struct {
        std::string content;
        int packs;        // -1: it can't be read
        // With marks, a list needs "#start#", "#end#" and at least one pack. The end mark may have
        // other text around it on its line. Without marks, a readable list with no packs is valid
        // and gives 0.
        int markedPacks;  // the same when marks are wanted
    } kCases[] = {
        {ZipArchive::zipTextData("#start#\n" + pair + "#end#"), 1, 1},
        {ZipArchive::zipTextData("#start#\n" + pair + "x #end# 7\n"), 1, 1},
        {ZipArchive::zipTextData(pair), 1, -1},
        {ZipArchive::zipTextData("#start#\n" + pair), 1, -1},
        {ZipArchive::zipTextData("#start#\n#end#"), 0, -1},
        {ZipArchive::zipTextData("no packs any more"), 0, -1},
        {ZipArchive::zipTextData(""), -1, -1},
        {"<html>Welcome to our hotel</html>", -1, -1},
        {ZipArchive::zipTextData("#start#\n" + pair + "#end#").substr(0, 30), -1, -1},
        {"", -1, -1},
    };
    for (const auto& c : kCases) {
        places.write("update_Log.yq", c.content);
        for (const bool marked : {false, true}) {
            const auto manifest = UpdateManifest::load("save://update_Log.yq", marked);
            // Turns a failed load into -1, so that it differs from a list with 0 packs.
            EXPECT_EQ(manifest ? static_cast<int>(manifest->packs.size()) : -1, marked ? c.markedPacks : c.packs)
                << &c - kCases << marked;
        }
    }
    EXPECT_FALSE(UpdateManifest::load("save://missing.yq", false));

    std::string many;
    // 10,000 pairs are still read. One more makes load() refuse the list as a whole instead of
    // cutting it off.
    for (int i = 0; i < 10'000; ++i) many += pair;
    places.write("update_Log.yq", ZipArchive::zipTextData(many));
    EXPECT_TRUE(UpdateManifest::load("save://update_Log.yq", false));
    places.write("update_Log.yq", ZipArchive::zipTextData(many + pair));
    EXPECT_FALSE(UpdateManifest::load("save://update_Log.yq", false)) << "it would hold the game up";
}

}  // namespace
