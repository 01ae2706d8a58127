/*
 * Checks the registry of textures: it sums the memory of the loaded ones, unloads and reloads them
 * together, and decodes files into images. Textures enter it without a call by the tests, so a
 * total may contain ones made elsewhere, which the first test subtracts.
 */
#include "kxtek/texture/texture_2d_manager.h"

#include "engine/base/gl_thread.h"
#include "engine/base/message_box.h"
#include "tests/kxtek/texture/texture_test.h"

namespace {

class TextureManagerTest : public TextureTest {
  protected:
    KXTexture2DManager& manager_ = *KXTexture2DManager::getInstance();
};

TEST_F(TextureManagerTest, CountsUnloadsAndReloadsItsTextures) {
    const u64 others = manager_.allTexMemSize();  // texts keep one for their characters
    CCTexture2DExt a(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    CCTexture2DExt b(engine::PixelFormat::RGBA4444, true, GL_CLAMP_TO_EDGE);
    a.initWithImageFile("textures/plain/lotus.png");
    b.initWithImageFile("textures/plain/lotus.png");
    // Both have sides of 128x64; four bytes a pixel for a and two for b make 49152.
    EXPECT_EQ(manager_.allTexMemSize() - others, 128u * 64 * (4 + 2));
    manager_.unloadAllTextures();
    EXPECT_EQ(manager_.allTexMemSize(), 0u);
    // b comes back by its own call, while a, still unloaded, must not be brought back by the next
    // one.
    b.reload();
    manager_.reloadAllTextures();
    EXPECT_EQ(manager_.allTexMemSize(), 128u * 64 * 2) << "unloaded textures stay so";
}

TEST_F(TextureManagerTest, DecodesByTheEnding) {
    places_.write("photo.JPG", FilePlaces::packaged("textures/flat/lotus.jpg"));
    // This file and the next hold PNG bytes without a PNG ending and must decode all the same.
    places_.write("picture", FilePlaces::packaged("textures/plain/lotus.png"));
    places_.write("picture.jpe", FilePlaces::packaged("textures/plain/lotus.png"));
    for (const char* name : {"save://photo.JPG", "save://picture", "save://picture.jpe"})
        EXPECT_TRUE(manager_.createCCImage(name)) << name;
    EXPECT_FALSE(manager_.createCCImage("save://none.png"));

    places_.write("bad.png", "no picture");
    EXPECT_FALSE(manager_.createCCImage("save://bad.png"));
    // The message box is there once the posted work has run. One is expected, so the missing file
    // above opened none.
    engine::runPostedWork();
    ASSERT_EQ(engine::openMessageBoxes().size(), 1u);
    EXPECT_EQ(engine::openMessageBoxes().back().title, "initWithImageData failed");
}

TEST_F(TextureManagerTest, TheLastMadeIsTheRegistry) {
    CCTexture2DExt texture(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    texture.initWithImageFile("textures/plain/lotus.png");
    {
        KXTexture2DManager other;
        EXPECT_EQ(KXTexture2DManager::getInstance(), &other);
        EXPECT_GT(other.allTexMemSize(), 0u) << "textures from before are known to it";
    }
    EXPECT_EQ(KXTexture2DManager::getInstance(), &manager_);
}

}  // namespace
