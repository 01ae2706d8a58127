/*
 * Checks textures that know their size at once while their pixels come later from a worker. After
 * setLatePictures(true), loading a large picture succeeds with GL name 0, and letThemCome() waits
 * for the tasks and then runs the posted work that fills the texture. The tests compare such
 * textures with ones loaded at once, and cover lost contexts, damaged files and textures that are
 * unloaded or destroyed too early. The switch outlives a test, so the fixture turns it off at the
 * end.
 */
#include "kxtek/texture/late_pictures.h"

#include <thread>

#include "engine/base/gl_thread.h"
#include "engine/base/message_box.h"
#include "engine/java/tasks.h"
#include "engine/nodes/sprite.h"
#include "tests/kxtek/texture/texture_test.h"
#include "tests/support/expect_log.h"

namespace {

struct LatePictures : TextureTest {
    ~LatePictures() override { setLatePictures(false); }
    // The order matters: the last task may just have posted its result, so the posted work runs
    // after the wait and not before it.
    static void letThemCome() {
        while (!engine::java::areTasksDone()) std::this_thread::yield();
        engine::runPostedWork();
    }
    engine::Ref<engine::Image> shownBy(engine::Sprite& sprite) {
        return drawn([&] { sprite.draw(); });
    }
};

const char* const kLarge[] = {"res://gamenotice.jpg", "pelkui/res/picture/map/000101.png"};

TEST_F(LatePictures, HaveTheirSizeAtOnceAndLookAlike) {
    for (const char* const file : kLarge) {
        setLatePictures(false);
        CCTexture2DExt now(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        ASSERT_TRUE(now.initWithImageFile(file));
        const auto sprite = engine::Sprite::create(file);
        setLatePictures(true);
        CCTexture2DExt late(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        ASSERT_TRUE(late.initWithImageFile(file));
        const auto lateSprite = engine::Ref<engine::Texture>(engine::Texture::fromFile(file));
        // The sum stands for both names: neither may exist yet.
        EXPECT_EQ(late.getGLName() + lateSprite->glName(), 0u);
        EXPECT_EQ(late.getPow2W(), now.getPow2W());
        EXPECT_EQ(late.getContentH(), now.getContentH());
        EXPECT_EQ(lateSprite->contentSize(), sprite->getTexture()->contentSize());

        letThemCome();
        EXPECT_FALSE(late.isAsyncLoading());
        EXPECT_EQ(late.getMaxT(), now.getMaxT());
        EXPECT_EQ(difference(*drawn(late), *drawn(now)), 0) << file;
        const auto wanted = shownBy(*sprite);
        sprite->setTexture(lateSprite.get());
        EXPECT_EQ(difference(*shownBy(*sprite), *wanted), 0) << file;
    }
}

TEST_F(LatePictures, PackedAndMissingOnesDontWait) {
    setLatePictures(true);
    for (const char* const file : {"textures/packed/lotus.etc.kxr", "none.png"})
        EXPECT_FALSE(sizeOfLatePicture(file)) << file;
    EXPECT_FALSE(engine::Sprite::create("none.png"));
}

TEST_F(LatePictures, ComeAtOnceInPlaceOfWhatWasSeen) {
    setLatePictures(true);
    CCTexture2DExt seen(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    ASSERT_TRUE(seen.initWithImageFile(kLarge[0]));
    const engine::Ref<engine::Texture> seenOfSprite(engine::Texture::fromFile(kLarge[0]));
    letThemCome();
    // No letThemCome() follows, so pictures that were seen before have to be back as soon as the
    // context is.
    destroyAndRestoreContext();
    EXPECT_TRUE(seen.getGLName() && seenOfSprite->glName());
    seen.unload();
    seen.reload();
    EXPECT_TRUE(seen.getGLName());

    const auto isThere = [] { return engine::Texture::fromFile(kLarge[1])->glName() != 0; };
    {
        const PicturesAtOnce atOnce;
        EXPECT_TRUE(isThere());
    }
    const PicturesAtOnce anew(false);
    EXPECT_FALSE(isThere());
    letThemCome();
}

TEST_F(LatePictures, DamagedOnesAreALineInTheLog) {
    setLatePictures(true);
    // A PNG has its size in the first 33 bytes, so 100 bytes are enough to begin with, and the
    // damage shows when the pixels are decoded.
    places_.write("bad.png", FilePlaces::packaged(kLarge[1]).substr(0, 100));
    expectErrorLine("bad.png is damaged");
    const engine::Ref<engine::Texture> texture(engine::Texture::fromFile("save://bad.png"));
    letThemCome();
    EXPECT_EQ(texture->glName(), 0u);
    EXPECT_TRUE(engine::openMessageBoxes().empty());
}

TEST_F(LatePictures, ComeToNobodyWhoHasGone) {
    setLatePictures(true);
    {
        CCTexture2DExt gone(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        ASSERT_TRUE(gone.initWithImageFile(kLarge[0]));
        CCTexture2DExt unloaded(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        ASSERT_TRUE(unloaded.initWithImageFile(kLarge[0]));
        unloaded.unload();
        letThemCome();
        EXPECT_EQ(unloaded.getGLName(), 0u);
        // By now gone has its first picture. The second is still under way when the brace destroys
        // the texture, and its result must find nobody.
        ASSERT_TRUE(gone.initWithImageFile(kLarge[1]));
    }
    letThemCome();
}

}  // namespace
