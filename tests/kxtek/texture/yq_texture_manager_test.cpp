/*
 * Checks how the manager picks between variants of the pictures. A file name is redirected to a
 * packed picture if one exists, and the manifest or, without it, the free space tells whether the
 * tiny set of textures is in use. The manifest's answer is 0 or 1, and 2 means that there is none.
 */
#include "kxtek/texture/yq_texture_manager.h"

#include <gtest/gtest.h>

#include "engine/java/device.h"
#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/files/file_places.h"

namespace {

class YQTextureManagerTest : public FileTest {
  protected:
    YQTextureManagerTest() { FileControl::createDir("res"); }
    ~YQTextureManagerTest() override { engine::java::setFreeSpace(std::nullopt); }
    YQTextureManager manager_;
};

TEST_F(YQTextureManagerTest, RedirectsToPackedPicturesThatExist) {
    EXPECT_EQ(manager_.redirectTextureFile("textures/packed/lotus.png"), "textures/packed/lotus.etc.kxr");
    EXPECT_EQ(manager_.redirectTextureFile("textures/packed/lotus.etc.kxr"), "textures/packed/lotus.etc.kxr");
    EXPECT_EQ(manager_.redirectTextureFile("textures/plain/lotus.png"), "textures/plain/lotus.png");
    places_.write("abetc.kxr", "x");
    // The last three characters give way to the new ending, so a.jpeg becomes a.j and etc.kxr. The
    // name ab is too short for that and stays as it is.
    places_.write("a.jetc.kxr", "x");
    places_.write("only.pvr.kxr", "x");
    EXPECT_EQ(manager_.redirectTextureFile("save://a.jpeg"), "save://a.jetc.kxr");
    EXPECT_EQ(manager_.redirectTextureFile("save://only.png"),
              KXTexture2DManager::isSupportPVR() ? "save://only.pvr.kxr" : "save://only.png");
    EXPECT_EQ(manager_.redirectTextureFile("ab"), "ab");
}

TEST_F(YQTextureManagerTest, TheManifestTellsTheSetOfTextures) {
    EXPECT_EQ(manager_.isTinyConfigFile(), 2);
    EXPECT_EQ(manager_.checkIsTinyRes(), 0) << "neither manifest nor waiting patches";
    for (const bool tiny : {true, false}) {
        // The first line decides; a yes further down does not count.
        places_.write("res/update_Log.yq", ZipArchive::zipTextData(tiny ? "yes\nmore" : "no\nyes"));
        EXPECT_EQ(manager_.isTinyConfigFile(), tiny);
        EXPECT_EQ(manager_.checkIsTinyRes(), tiny);
    }
}

TEST_F(YQTextureManagerTest, FreeSpaceDecidesAboutWaitingPatches) {
    // 1 MiB and 2 MiB count; the pair without sizes ends the walk.
    const std::string list =
        "note\r\na:1048576:a.patch\r\na:2097152:a.patch.zip\r\nb.patch\r\nb.patch.zip\r\nc:9999999:c.patch\r\n";
    // In KiB: 1024 + 2048 for the patches and 30720 on top make 33792. Exactly that much is still
    // too little, and one more is enough.
    constexpr s64 kNeeded = 3 * 1024 + 30720;
    // The last case, 6442450944, does not fit into 32 bits and would turn negative if cut down to
    // them.
    const struct {
        s64 freeKiB;
        int tiny;
    } kCases[] = {{kNeeded, 1}, {0, 1}, {kNeeded + 1, 0}, {s64{3} << 31, 0}};
    for (const auto& c : kCases) {
        FileControl::removeFile("res/update_Log.yq");
        places_.write("res/update_version_b.txt", list);
        engine::java::setFreeSpace(c.freeKiB);
        EXPECT_EQ(manager_.checkIsTinyRes(), c.tiny) << c.freeKiB;
        EXPECT_FALSE(FileControl::isFileOrDirExist("res/update_version_b.txt", FileControl::kWritable));
        // With enough space the list takes the manifest's place, and its first line, note, reads
        // as a no. Otherwise the list is gone and there is no manifest.
        EXPECT_EQ(manager_.isTinyConfigFile(), c.tiny ? 2 : 0) << "the list became the manifest";
    }
}

}  // namespace
