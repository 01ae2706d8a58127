/*
 * Checks the whole life of a CCTexture2DExt: it is filled from files, images, text or a loader,
 * drawn, unloaded, reloaded and restored after its GL context is lost. Many tests draw it before
 * and after a change and compare the two pictures, where a difference of 0 means equal bytes. The
 * texture keeps a record of where its content came from, and reload(), reloadContext() and a
 * restored context depend on it. Background loading ends in engine::runPostedWork(), which has to
 * run before the result is seen.
 */
#include "kxtek/texture/texture_2d_ext.h"

#include "engine/base/gl_thread.h"
#include "engine/gl/batch.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/java/tasks.h"
#include "engine/nodes/sprite.h"
#include "tests/kxtek/texture/texture_test.h"
#include "tests/support/picture.h"

using engine::PixelFormat;

namespace {

// The alpha bytes are 200 as well; hasAlpha is just the flag that tells the texture whether they
// count. A picture of 128x64 covers the surface of the fixture.
engine::Ref<engine::Image> flatImage(int width, int height, bool hasAlpha = true) {
    auto image = engine::Ref<engine::Image>::adopt(new engine::Image(width, height));
    std::fill_n(image->pixels(), std::size_t(width) * height * 4, u8{200});
    image->setHasAlpha(hasAlpha);
    return image;
}

class Texture2DExtTest : public TextureTest {
  protected:
    CCTexture2DExt texture_{PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE};
};

TEST_F(Texture2DExtTest, DrawsOnePictureFromEveryFormAlike) {
    const auto png = drawnFile("textures/plain/lotus.png");
    EXPECT_TRUE(looksLike(*png, "kxtek/texture/lotus.png"));
    // The limits are mean distances per channel on a scale of 255: raw pixels may hardly differ,
    // while the lossy formats get more room.
    EXPECT_LT(difference(*png, *drawnFile("textures/raw/lotus.pvr")), 0.2);
    EXPECT_LT(difference(*png, *drawnFile("textures/flat/lotus.jpg")), 1.5);
    EXPECT_LT(difference(*png, *drawnFile("textures/packed/lotus.etc.kxr")), 3.5);
}

TEST_F(Texture2DExtTest, PutsContentIntoSidesThatArePowersOfTwo) {
    ASSERT_TRUE(texture_.initWithImage(flatImage(100, 60).get()));
    EXPECT_EQ(texture_.getPow2W(), 128u);
    EXPECT_EQ(texture_.getPow2H(), 64u);
    EXPECT_EQ(texture_.getContentW(), 100u);
    // The content fills 100 of 128 and 60 of 64 texels, which gives 0.78125 and 0.9375. The memory
    // is that of the full sides: 128 * 64 * 4 = 32768.
    EXPECT_FLOAT_EQ(texture_.getMaxS(), 0.78125f);
    EXPECT_FLOAT_EQ(texture_.getMaxT(), 0.9375f);
    EXPECT_EQ(texture_.getMemory(), 32768u);
    EXPECT_EQ(texture_.getCreateRes(), "CCImage-100x60");
    // Width and height stand side by side without a separator: 100 and 60 make 10060.
    EXPECT_EQ(texture_.getCreateDesc(), "INIT_WithImage : 10060");
    ASSERT_TRUE(texture_.initWithImage(flatImage(100, 60, false).get()));
    EXPECT_EQ(texture_.bitsPerPixelForFormat(), 24u);
}

TEST_F(Texture2DExtTest, KeepsThePictureInTheFormatOfTheTexture) {
    for (const PixelFormat format : {PixelFormat::RGBA8888, PixelFormat::RGBA4444, PixelFormat::A8}) {
        CCTexture2DExt texture(format, false, GL_CLAMP_TO_EDGE);
        ASSERT_TRUE(texture.initWithImage(flatImage(128, 64).get()));
        EXPECT_EQ(texture.bitsPerPixelForFormat(), format == PixelFormat::RGBA4444 ? 16u : 32u);
        const engine::Color4 pixel = pixelAt(*drawn(texture), 60, 30);
        // The colour counts as already multiplied by its alpha of 200, so 55/255 of the
        // background's 0x28 is added: 200 + 8 = 208. The tolerance of 12 leaves room for four bits
        // per channel, whose steps are 17 apart.
        EXPECT_NEAR(pixel.r, 200 + 0x28 * 55 / 255, 12);
    }
    CCTexture2DExt texture(PixelFormat::AI88, false, GL_CLAMP_TO_EDGE);
    EXPECT_FALSE(texture.initWithImage(flatImage(8, 8).get()));
}

TEST_F(Texture2DExtTest, ANewPictureFreesTheOldOne) {
    ASSERT_TRUE(texture_.initWithImageFile("textures/packed/lotus.etc.kxr"));
    const GLuint colour = texture_.getGLName();
    const GLuint mask = texture_.getMaskName();
    // A packed picture has two GL textures, one for colour and one for alpha. Making the content
    // anew must delete both old names, or they would leak.
    texture_.reloadContext();
    EXPECT_FALSE(glIsTexture(colour));
    EXPECT_FALSE(glIsTexture(mask));
    ASSERT_TRUE(texture_.initWithImageFile("textures/plain/lotus.png"));
    EXPECT_EQ(texture_.getMaskName(), 0u);
}

TEST_F(Texture2DExtTest, AFailureLeavesTheFormerPicture) {
    ASSERT_TRUE(texture_.initWithImageFile("textures/plain/lotus.png"));
    const GLuint name = texture_.getGLName();
    EXPECT_FALSE(texture_.initWithImageFile("none.png"));
    EXPECT_FALSE(texture_.initWithImageData(nullptr));
    EXPECT_FALSE(texture_.initWithImage(flatImage(engine::gl::maxTextureSize() + 1, 1).get()));
    EXPECT_EQ(texture_.getGLName(), name);
    EXPECT_EQ(texture_.getCreateRes(), "File-textures/plain/lotus.png");

    CCTexture2DExt none(PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    // The asynchronous call returns true even for a missing file. The failure shows in the name 0,
    // and drawing such a texture adds no quad.
    EXPECT_TRUE(none.initWithImageFileAsync("none.png"));
    EXPECT_EQ(none.getGLName(), 0u);
    EXPECT_EQ(none.bitsPerPixelForFormat(), 0u);
    engine::Batch::resetCounts();
    drawn(none);
    EXPECT_EQ(engine::Batch::counts().quads, 0u);
}

TEST_F(Texture2DExtTest, UnloadsAndComesBackOnce) {
    ASSERT_TRUE(texture_.initWithImageFile("textures/packed/lotus.etc.kxr"));
    const auto before = drawn(texture_);
    texture_.unload();
    // Repeated calls must do nothing: the second unload() finds nothing to free, and the second
    // reload() below keeps the name that the first one made.
    texture_.unload();
    EXPECT_EQ(texture_.getGLName(), 0u);
    EXPECT_EQ(texture_.getMemory(), 0u);
    EXPECT_FALSE(texture_.initWithImageFile("textures/plain/lotus.png")) << "nothing is uploaded while it is unloaded";
    texture_.reload();
    const GLuint name = texture_.getGLName();
    texture_.reload();
    EXPECT_EQ(texture_.getGLName(), name);
    EXPECT_EQ(difference(*before, *drawn(texture_)), 0);
}

/// Fills its texture with one colour.
class Loader : public KXTexture2DListener {
  public:
    // Called once by initWithLoader() and again when the context is restored. With answers false
    // it returns before touching the texture.
    bool onContentReload(CCTexture2DExt* texture) override {
        ++calls;
        return answers && texture->initWithImageData(flatImage(128, 64).get());
    }
    int calls = 0;
    bool answers = true;
};

// Every way to make a texture, for each has to find its content again.
TEST_F(Texture2DExtTest, AWorkerReadsWhatCanWait) {
    for (const char* file : {"textures/plain/lotus.png", "textures/packed/lotus.etc.kxr"}) {
        ASSERT_TRUE(texture_.initWithImageFile(file));
        const auto before = drawn(texture_);
        texture_.unload();
        texture_.reloadInBackground();
        EXPECT_TRUE(texture_.isAsyncLoading());
        EXPECT_EQ(texture_.getGLName(), 0u);
        while (texture_.isAsyncLoading()) engine::runPostedWork();
        EXPECT_EQ(difference(*before, *drawn(texture_)), 0) << file;
    }
    // Nobody waits any more when the pictures come.
    texture_.unload();
    texture_.reloadInBackground();
    // This takes the request back, so a picture that arrives later must leave the name at 0.
    texture_.unload();
    {
        CCTexture2DExt gone(PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        ASSERT_TRUE(gone.initWithImageFile("textures/plain/lotus.png"));
        gone.unload();
        gone.reloadInBackground();
    }
    // The tasks end first, then their posted results run, with one receiver unloaded and the other
    // destroyed.
    engine::java::finishTasks();
    engine::runPostedWork();
    EXPECT_EQ(texture_.getGLName(), 0u);
}

TEST_F(Texture2DExtTest, AllComesBackAfterALostContext) {
    Loader loader;
    std::vector<std::unique_ptr<CCTexture2DExt>> textures;
    const auto add = [&] {
        textures.push_back(std::make_unique<CCTexture2DExt>(PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE));
        return textures.back().get();
    };
    engine::TextStyle style;
    style.font = "Arial";
    style.color = 0xFF4040;  // without an outline its colour was lost on reload
    ASSERT_TRUE(add()->initWithImageFile("textures/packed/lotus.etc.kxr"));
    ASSERT_TRUE(add()->initWithImageFile("textures/plain/lotus.png"));
    ASSERT_TRUE(add()->initWithImage(flatImage(50, 50).get()));
    ASSERT_TRUE(add()->initWithString("荷塘 pond", "Arial", 20));
    ASSERT_TRUE(add()->initWithStringCBG("荷塘 pond", style));
    style.outline = 8;
    ASSERT_TRUE(add()->initWithStringCBG("荷塘 pond", style));
    ASSERT_TRUE(add()->initWithLoader(&loader));
    std::vector<engine::Ref<engine::Image>> before;
    for (const auto& texture : textures) before.push_back(drawn(*texture));

    CCTexture2DExt unloaded(PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
    ASSERT_TRUE(unloaded.initWithImageFile("textures/plain/lotus.png"));
    unloaded.unload();
    destroyAndRestoreContext();

    for (std::size_t i = 0; i < textures.size(); ++i)
        EXPECT_EQ(difference(*before[i], *drawn(*textures[i])), 0) << textures[i]->getCreateRes();
    EXPECT_NE(textures[0]->getMaskName(), 0u);
    EXPECT_EQ(loader.calls, 2);
    // It was unloaded when the context went, so the restoring passes it by, yet its record still
    // leads back to the file.
    EXPECT_EQ(unloaded.getGLName(), 0u);
    unloaded.reload();
    EXPECT_EQ(difference(*before[1], *drawn(unloaded)), 0);
}

TEST_F(Texture2DExtTest, ALoaderThatRefusesLeavesTheOwnRecord) {
    Loader loader;
    ASSERT_TRUE(texture_.initWithImageFile("textures/plain/lotus.png"));
    const auto before = drawn(texture_);
    loader.answers = false;
    EXPECT_FALSE(texture_.initWithLoader(&loader));
    // The refused loader must not have replaced the record: this reads the PNG again.
    texture_.reloadContext();
    EXPECT_EQ(difference(*before, *drawn(texture_)), 0);
}

TEST_F(Texture2DExtTest, NeighboursGoOutInOneCall) {
    ASSERT_TRUE(texture_.initWithImageFile("textures/packed/lotus.etc.kxr"));
    const float red[4] = {1, 0, 0, 0.5f};
    const float vertices[16] = {0, 0, 8, 0, 0, 8, 8, 8, 20, 0, 28, 0, 20, 8, 28, 8};
    const float texCoords[16] = {0, 0, 1, 0, 0, 1, 1, 1, 0, 0, 1, 0, 0, 1, 1, 1};
    drawn([&] {
        engine::Batch::resetCounts();
        // The 50 single quads and the 2 red ones share one texture, so 52 quads leave in one draw
        // call although their colours differ.
        for (int i = 0; i < 50; ++i) texture_.drawAtPoint({static_cast<float>(i), 0});
        texture_.drawQuards(vertices, texCoords, 2, red);
    });
    EXPECT_EQ(engine::Batch::counts().calls, 1u);
    EXPECT_EQ(engine::Batch::counts().quads, 52u);
}

TEST_F(Texture2DExtTest, ColoursAreStraight) {
    ASSERT_TRUE(texture_.initWithImage(flatImage(128, 64, false).get()));
    const float vertices[8] = {0, 0, 128, 0, 0, 64, 128, 64};
    const float texCoords[8] = {0, 0, 1, 0, 0, 1, 1, 1};
    const float halfRed[4] = {1, 0, 0, 0.5f};
    // Here x, y, s and t of a corner follow each other, unlike in the two separate arrays above.
    const float buffered[16] = {0, 0, 0, 0, 128, 0, 1, 0, 0, 64, 0, 1, 128, 64, 1, 1};
    GLuint buffer = 0;
    glGenBuffers(1, &buffer);
    engine::gl::bindArrayBuffer(buffer);
    glBufferData(GL_ARRAY_BUFFER, sizeof buffered, buffered, GL_STATIC_DRAW);
    // With a buffer still bound, GL would read the pointers of client arrays as offsets into it.
    engine::gl::bindArrayBuffer(0);
    const auto direct = drawn([&] { texture_.drawQuard(vertices, texCoords, halfRed); });
    const auto fromBuffer = drawn([&] { texture_.drawQuardsBuffer(buffer, 0, 1, halfRed, nullptr); });
    engine::gl::deleteArrayBuffer(buffer);
    const engine::Color4 pixel = pixelAt(*direct, 60, 30);
    // The picture is opaque, so the tint alone gives the weight: red is 200 * 0.5 plus half of
    // 0x28, which is 120, and green is just half of the background's 0x30, which is 24.
    EXPECT_NEAR(pixel.r, 100 + 0x28 / 2, 2);
    EXPECT_NEAR(pixel.g, 0x30 / 2, 2);
    EXPECT_LE(difference(*direct, *fromBuffer), 1);
}

TEST_F(Texture2DExtTest, FilteringReachesTheMask) {
    ASSERT_TRUE(texture_.initWithImageFile("textures/packed/lotus.etc.kxr"));
    texture_.setAliasTexParameters();
    // GL keeps the filter per texture object, so the mask needs a setting of its own; left linear,
    // its alpha would be smoothed over sharp colours.
    engine::gl::bindTexture(texture_.getMaskName());
    GLint filter = 0;
    glGetTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, &filter);
    EXPECT_EQ(filter, GL_NEAREST);
}

TEST_F(Texture2DExtTest, SpritesShowPackedPicturesToo) {
    for (const char* file :
         {"textures/packed/lotus.etc.kxr", "textures/raw/lotus.pvr", "res://textures/plain/lotus.png"}) {
        const auto sprite = engine::Sprite::create(file);
        ASSERT_TRUE(sprite) << file;
        EXPECT_EQ(sprite->getTexture()->contentSize(), (engine::Size{128, 64}));
        // Sprites have y up and the fixture has y down. The two matrix calls map y to 64 - y,
        // which turns the picture upright within its own height.
        const auto picture = drawn([&] {
            engine::scaleMatrix(1, -1);
            engine::translateMatrix(0, -64);
            sprite->draw();
        });
        EXPECT_LT(difference(*picture, *drawnFile("textures/plain/lotus.png")), 3.5) << file;
    }
}

}  // namespace
