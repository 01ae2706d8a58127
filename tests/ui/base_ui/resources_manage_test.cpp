/*
 * Checks that sprites made through UIResourcesManage draw on one shared texture cache, and what a
 * caller gets for a file or frame that isn't there. The cache is one object for the whole program,
 * so whatever a test loads or installs stays until the fixture takes it out again. Sheets of
 * frames are written to a file first, then added, used by frame name and removed.
 */
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"

#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "engine/base/gl_thread.h"
#include "engine/base/message_box.h"
#include "engine/nodes/sprite.h"
#include "tests/kxtek/texture/texture_test.h"

namespace {

class ResourcesManageTest : public TextureTest {
  protected:
    // The installed cache outlives a test, so it is taken out here; otherwise the count of 1
    // texture could include those of an earlier test.
    ~ResourcesManageTest() override { engine::TextureCache::install(nullptr); }
};

TEST_F(ResourcesManageTest, SpritesByFileShareTheTextureOfTheWholeProgram) {
    const engine::Sprite* const whole = UIResourcesManage::spriteWithFile("demo/gem.png");
    ASSERT_NE(whole, nullptr);
    // The piece is 20 x 10 at (4, 8) of the picture, and its size is that of the piece, not of the
    // whole texture.
    const engine::Sprite* const piece = UIResourcesManage::spriteWithFile("demo/gem.png", {4, 8, 20, 10});
    EXPECT_EQ(piece->getTexture(), whole->getTexture());
    EXPECT_EQ(piece->getContentSize(), (engine::Size{20, 10}));
    EXPECT_EQ(engine::Sprite::create("demo/gem.png")->getTexture(), whole->getTexture());
    EXPECT_EQ(KXTextureCache::sharedTextureCache()->count(), 1u);
}

TEST_F(ResourcesManageTest, AMissingFileGivesNoSpriteOrAnEmptyOne) {
    EXPECT_EQ(UIResourcesManage::spriteWithFile("missing.png"), nullptr);
    const engine::Sprite* const empty = UIResourcesManage::spriteWithFile("missing.png", {0, 0, 20, 10});
    // The box is opened by posted work, so nothing would be in the list before this call.
    engine::runPostedWork();
    ASSERT_EQ(engine::openMessageBoxes().size(), 1u);
    EXPECT_EQ(engine::openMessageBoxes()[0].title, "Assert error");
    engine::closeMessageBox();
    ASSERT_NE(empty, nullptr);
    EXPECT_EQ(empty->getContentSize(), engine::Size());
}

TEST_F(ResourcesManageTest, SpritesByFrameNameComeAndGoWithTheirSheet) {
    places_.write("sheet.plist",
                  "<plist><dict><key>frames</key><dict><key>corner</key><dict><key>frame</key>"
                  "<string>{{0,0},{12,6}}</string></dict></dict></dict></plist>");
    UIResourcesManage::addSpriteFramesWithFile("save://sheet.plist", "demo/gem.png");
    const engine::Sprite* const corner = UIResourcesManage::spriteWithFrameName("corner");
    ASSERT_NE(corner, nullptr);
    EXPECT_EQ(corner->getContentSize(), (engine::Size{12, 6}));
    UIResourcesManage::removeSpriteFramesFromFile("save://sheet.plist");
    EXPECT_EQ(UIResourcesManage::spriteWithFrameName("corner"), nullptr);
}

TEST_F(ResourcesManageTest, ACacheThatTheEngineMadeBeforeGivesWay) {
    engine::TextureCache::install(engine::autoreleased(new engine::TextureCache));
    KXTextureCache* const cache = KXTextureCache::sharedTextureCache();
    EXPECT_EQ(&engine::TextureCache::shared(), cache);
    EXPECT_EQ(KXTextureCache::sharedTextureCache(), cache);
}

}  // namespace
