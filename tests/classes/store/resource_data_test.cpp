/*
 * Records packs by directory and asks whether a directory is complete, how large it is and which
 * packs it has. A directory is complete when none of its packs is still to be loaded, which also
 * holds for an unknown one.
 */
#include "Classes/store/resource_data.h"

#include <gtest/gtest.h>

namespace {

TEST(ResourceData, KnowsWhichDirectoriesAreComplete) {
    ResourceData packs;
    const auto add = [&](const std::string& directory, const std::string& name, bool loaded) {
        DownLoadData pack;
        pack.resDir = directory;
        pack.zipPath = name;
        pack.zipSize = 3'000'000'000;
        pack.patchMd5 = "digest of " + name;
        packs.addResourceData(pack, loaded);
        packs.refreshData();
    };
    EXPECT_TRUE(packs.isFinishDownLoad("test50")) << "nobody has heard of it";
    add("test50", "a", true);
    add("test50", "b", false);
    add("test50", "c", true);
    EXPECT_FALSE(packs.isFinishDownLoad("test50"));
    // Three packs of 3,000,000,000 bytes: those already loaded count as well, and the sum needs
    // more than 32 bits.
    EXPECT_EQ(packs.needDownloadFileSize({"test50", "test80"}), 9'000'000'000);

    add("test50", "b", true);
    EXPECT_TRUE(packs.isFinishDownLoad("test50"));
    const std::vector<DownLoadData*> known = packs.getDownLoadRes("test50");
    ASSERT_EQ(known.size(), 3u) << "a pack that is added again is the same one";
    EXPECT_EQ(known[1]->patchMd5, "digest of b") << "the game checks it, too";
    EXPECT_TRUE(packs.getDownLoadRes("test80").empty());

    add("test80", "d", false);
    packs.finishDownLoad("test80");
    // Finishing an unknown directory must not create an entry for it.
    packs.finishDownLoad("test90");
    EXPECT_TRUE(packs.isFinishDownLoad("test80"));
    EXPECT_EQ(packs.getResourceData("test90"), nullptr);
}

}  // namespace
