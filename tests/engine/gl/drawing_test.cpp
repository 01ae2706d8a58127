/*
 * Draws small scenes into an off-screen surface and compares single pixels, or the whole picture,
 * with what they should be. Helpers make one-coloured textures and hand quads to the batch, which
 * may hold them back, and `at` reads the finished picture with y pointing up. On this rest the
 * checks of blending, clipping, pixel formats, masks, shader uniforms, direct GL calls, primitives
 * and the return of a lost context. Much of it is about order: state that changes between two
 * draws must not reach the quads that are still waiting.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/files/package.h"
#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/primitives.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/gl/texture.h"
#include "tests/support/expect_log.h"
#include "tests/support/gl_surface.h"
#include "tests/support/picture.h"

namespace {

using namespace engine;
using BlendMode = gl::Blend;

/// A picture of one premultiplied colour.
Ref<Image> plain(Color4 c, int side = 4) {
    auto image = Ref<Image>::adopt(new Image(side, side));
    for (int i = 0; i < side * side; ++i) {
        const std::uint8_t channels[] = {c.r, c.g, c.b, c.a};
        std::copy_n(channels, 4, image->pixels() + i * 4);
    }
    return image;
}

// The default colour leaves the texture as it is, and a null program means the batch's own.
void show(const Texture& texture, const Rect& target, Color4 color = {}, Program* program = nullptr) {
    const Quad quad = Quad::of(target, {0, 0, 1, 1}, color);
    Batch::add({program, texture.glName(), texture.maskName()}, &quad, 1);
}

class DrawingTest : public GLSurface {
  protected:
    /// Of the pixel at this place, y up.
    Color4 at(int x, int y) { return pixelAt(*picture(), x, height_ - 1 - y); }
};

testing::AssertionResult close(Color4 a, Color4 b) {
    // The largest difference among red, green and blue decides; two steps are allowed for
    // rounding, and alpha isn't compared.
    const int most = std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
    if (most <= 2) return testing::AssertionSuccess();
    // The channels are bytes, which a stream would print as characters without the conversion.
    return testing::AssertionFailure() << int(a.r) << "," << int(a.g) << "," << int(a.b) << " is not " << int(b.r)
                                       << "," << int(b.g) << "," << int(b.b);
}

TEST_F(DrawingTest, BothSpellingsOfBlendingLookAndFadeAlike) {
    // Red at half strength, already multiplied by its alpha. Over the blue of 200 it leaves 200 *
    // (1 - 128 / 255), about 100.
    const Ref<Texture> halfRed = Texture::fromImage(plain({128, 0, 0, 128}).get());
    // Pictures are premultiplied, so GL_SRC_ALPHA must not multiply them a second time: red would
    // drop from 128 to 64 in the second row. An alpha of 128 in the colour fades red and alpha
    // alike to 64, which leaves 150 of the blue. When adding, the blue keeps its full 200.
    const struct {
        BlendMode blend;
        Color4 color;
        Color4 result;  // over a blue of 200
    } kCases[] = {
        {{GL_ONE, GL_ONE_MINUS_SRC_ALPHA}, {255, 255, 255, 255}, {128, 0, 100}},
        {{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA}, {255, 255, 255, 255}, {128, 0, 100}},
        {{GL_ONE, GL_ONE_MINUS_SRC_ALPHA}, {255, 255, 255, 128}, {64, 0, 150}},
        {{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA}, {255, 255, 255, 128}, {64, 0, 150}},
        {{GL_SRC_ALPHA, GL_ONE}, {255, 255, 255, 128}, {64, 0, 200}},
    };
    for (const auto& c : kCases) {
        clear({0, 0, 200, 255});
        gl::setBlend(c.blend);
        show(*halfRed, {0, 0, 10, 10}, c.color);
        EXPECT_TRUE(close(at(5, 5), c.result));
        // The mode is reported as it was set, even where it is drawn like its other spelling.
        EXPECT_EQ(gl::blend(), c.blend);
    }
}

TEST_F(DrawingTest, ClipsNestAndEndWithTheirScope) {
    gl::setView({0, 0, 256, 256}, {128, 128});  // two pixels a design unit
    setProjectionMatrix(Matrix4::orthographic(0, 128, 0, 128, -1, 1));
    const auto fill = [](Color4F color) { drawSolidRect({0, 0, 128, 128}, color); };
    {
        const ClipScope outer({10, 10, 50, 50});
        {
            // Only the overlap with the outer clip counts: x from 40 to 60 and y from 10 to 30, in
            // pixels 80 to 119 and 20 to 59.
            const ClipScope inner({40, 0, 100, 30});
            fill({1, 0, 0, 1});
            // Shares no area with the clips around it. An empty clip must hide everything and not
            // pass for no clip, or the white would cover the red.
            const ClipScope nothing({100, 100, 10, 10});
            fill({1, 1, 1, 1});
        }
        EXPECT_TRUE(close(at(2 * 40, 2 * 10), {255, 0, 0}));
        EXPECT_TRUE(close(at(2 * 59 + 1, 2 * 29 + 1), {255, 0, 0}));
        // One pixel beyond each side of the overlap: left, right, below and above.
        for (const Point outside : {Point{79, 20}, {120, 20}, {80, 19}, {80, 60}})
            EXPECT_TRUE(close(at(int(outside.x), int(outside.y)), {0, 0, 0})) << outside.x << " " << outside.y;
        // The inner clips have ended and the outer one holds again, so the green starts at pixel
        // 20.
        fill({0, 1, 0, 1});
    }
    EXPECT_TRUE(close(at(21, 21), {0, 255, 0}));
    EXPECT_TRUE(close(at(19, 19), {0, 0, 0}));
    // With the last scope gone, the scissor test itself is off again and not merely set to the
    // whole view.
    EXPECT_FALSE(gl::scissor().on);
}

TEST_F(DrawingTest, EveryPixelFormatKeepsItsColours) {
    const Ref<Image> image = plain({200, 100, 50, 255});
    // Packing drops the low bits and drawing stretches the rest to the full range. In RGB565 the
    // red 200 becomes 200 / 8 = 25, shown as 25 * 255 / 31 = 206; in RGBA4444 it becomes 200 / 16
    // = 12, shown as 204. A8 keeps only alpha, so it draws black.
    const struct {
        PixelFormat format;
        Color4 shown;
    } kCases[] = {
        {PixelFormat::RGBA8888, {200, 100, 50}}, {PixelFormat::RGB888, {200, 100, 50}},
        {PixelFormat::RGB565, {206, 101, 49}},   {PixelFormat::RGBA4444, {204, 102, 51}},
        {PixelFormat::RGB5A1, {206, 99, 49}},    {PixelFormat::A8, {0, 0, 0}},
    };
    for (const auto& c : kCases) {
        // In a larger picture, as the drawing classes keep them.
        GLTexture texture;
        ASSERT_TRUE(texture.upload(c.format, 8, 8, packPixels(*image, c.format, 8, 8).data()));
        // The picture fills only a quarter of the 8 x 8 texture, so the coordinates stop at a
        // half.
        const Quad quad = Quad::of({0, 0, 10, 10}, {0, 0, 0.5f, 0.5f}, {});
        clear({0, 0, 200, 255});
        Batch::add({nullptr, texture.name(), 0}, &quad, 1);
        EXPECT_TRUE(close(at(5, 5), c.shown)) << int(c.format);
    }
}

TEST_F(DrawingTest, APictureWithAMaskLooksLikeOneWithAlpha) {
    // Packed pictures keep straight colour; their alpha lies in a second texture.
    auto packed = Ref<Texture>::adopt(new Texture);
    GLTexture color;
    GLTexture mask;
    ASSERT_TRUE(color.upload(PixelFormat::RGBA8888, 4, 4, plain({200, 100, 0, 255})->pixels()));
    ASSERT_TRUE(mask.upload(PixelFormat::RGBA8888, 4, 4, plain({128, 128, 128, 255})->pixels()));
    // The texture takes over both GL textures; `color` and `mask` are not to be used after this.
    packed->setContent(std::move(color), std::move(mask), {4, 4}, {4, 4});
    const Ref<Texture> ordinary = Texture::fromImage(plain({100, 50, 0, 128}).get());
    // Multiplies by the mask whether there is one or not, so a texture without a mask must be
    // drawn with one of full strength.
    Program* const own = Program::fromSource("",
                                             "varying vec2 v_texCoord; varying vec4 v_fragmentColor;"
                                             "uniform sampler2D u_texture; uniform sampler2D u_mask;"
                                             "void main() { gl_FragColor = v_fragmentColor *"
                                             "texture2D(u_texture, v_texCoord) * texture2D(u_mask, v_texCoord).r; }");
    ASSERT_TRUE(own);
    clear({0, 0, 200, 255});
    show(*packed, {0, 0, 10, 10});
    show(*ordinary, {10, 0, 10, 10});
    show(*ordinary, {20, 0, 10, 10}, {}, own);
    show(*packed, {30, 0, 10, 10}, {}, own);
    // A GL name that is deleted is no longer bound, so the next draw has to bind a mask anew and
    // not rely on what was bound before.
    packed = nullptr;  // its mask was bound last
    show(*ordinary, {40, 0, 10, 10}, {}, own);
    // All five agree: the mask of 128 halves 200 and 100 to 100 and 50, and half of the blue 200
    // shows through.
    for (const int x : {5, 15, 25, 35, 45}) EXPECT_TRUE(close(at(x, 5), {100, 50, 100})) << x;
}

TEST_F(DrawingTest, ACompressedPictureIsTransparentWhereItSaysSo) {
    constexpr GLenum kDxt5 = 0x83F3;  // GL_COMPRESSED_RGBA_S3TC_DXT5_EXT, for want of a phone's formats
    const std::uint8_t block[16] = {128, 128, 0, 0, 0, 0, 0, 0, 0x20, 0xCB, 0x20, 0xCB};  // one straight colour
    GLTexture compressed;
    ASSERT_TRUE(compressed.uploadCompressed(kDxt5, 0, 4, 4, block, sizeof block));
    const Quad quad = Quad::of({0, 0, 10, 10}, {0, 0, 1, 1}, {});
    clear({0, 0, 200, 255});
    Batch::add({nullptr, compressed.name(), 0}, &quad, 1);
    // The block holds straight colour, so it has to be multiplied by its alpha on the way to the
    // screen; half of the blue 200 behind it remains.
    EXPECT_TRUE(close(at(5, 5), {103, 51, 100}));
}

TEST_F(DrawingTest, UniformsBelongToTheObjectAndTheProgramIsShared) {
    const char* const source = "uniform vec3 u_tint; void main() { gl_FragColor = vec4(u_tint, 1.0); }";
    Program* const red = Program::fromSource("", source);
    // copy returns the base type, hence the cast, and a reference that the caller owns, hence
    // adopt.
    const Ref<Program> green = Ref<Program>::adopt(static_cast<Program*>(red->copy()));
    Program* const unset = Program::fromSource("", source);
    // The same source gives the same GL program, so the uniform values have to live in the Program
    // objects and be sent again whenever another object draws.
    EXPECT_EQ(red->glName(), unset->glName());
    red->setUniform("u_tint", {1, 0, 0});
    green->setUniform("u_tint", {0, 1, 0});
    const Ref<Texture> any = Texture::fromImage(plain({9, 9, 9, 255}).get());
    clear({0, 0, 200, 255});
    show(*any, {0, 0, 10, 10}, {}, red);
    show(*any, {10, 0, 10, 10}, {}, green.get());
    // Its tint was never set and must come out as black, not as the green that the shared GL
    // program received just before.
    show(*any, {20, 0, 10, 10}, {}, unset);
    show(*any, {30, 0, 10, 10}, {}, red);
    red->setUniform("u_tint", {0, 0, 1});  // what was drawn before keeps its colour
    EXPECT_TRUE(close(at(5, 5), {255, 0, 0}));
    EXPECT_TRUE(close(at(15, 5), {0, 255, 0}));
    EXPECT_TRUE(close(at(25, 5), {0, 0, 0}));
    EXPECT_TRUE(close(at(35, 5), {255, 0, 0}));

    // The expected line is announced before the call that logs it.
    expectErrorLine("shader doesn't compile");
    EXPECT_EQ(Program::fromSource("", "void main() { nonsense }"), nullptr);
}

TEST_F(DrawingTest, CodeThatCallsGLItselfDrawsInOrder) {
    drawSolidRect({0, 0, 30, 10}, {1, 0, 0, 1});
    const MatrixScope scope;
    translateMatrix(10, 0);
    const float corners[] = {0, 0, 10, 0, 0, 10, 10, 10};
    Program* const program = Program::named(Program::kPositionColor);
    // The red rectangle may still wait in the batch. It has to be drawn before the direct call
    // below, or it would later cover the white strip.
    program->use();
    gl::enableAttributes(1 << gl::kPositionAttribute);
    // GL keeps only the pointer, so `corners` must live until the draw call. It is read as an
    // address because no array buffer may be bound at this point.
    glVertexAttribPointer(gl::kPositionAttribute, 2, GL_FLOAT, GL_FALSE, 0, corners);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);  // without colours: white
    // The shift by 10 is still in force, so this rectangle lands at x from 20 to 30, beside the
    // white strip.
    drawSolidRect({10, 0, 10, 10}, {0, 1, 0, 1});
    EXPECT_TRUE(close(at(5, 5), {255, 0, 0}));
    EXPECT_TRUE(close(at(15, 5), {255, 255, 255}));
    EXPECT_TRUE(close(at(25, 5), {0, 255, 0}));
}

TEST_F(DrawingTest, PrimitivesLookRight) {
    // Holds for the lines and outlines below, which take no colour of their own; the solid shapes
    // are given theirs.
    setPrimitiveColor({1, 1, 0, 1});
    drawLine({10, 10}, {100, 60});
    drawRectOutline({120, 10, 60, 40});
    drawSolidRect({190, 10, 50, 40}, {0, 0.5f, 1, 0.5f});
    const Point heptagon[] = {{60, 100}, {90, 110}, {100, 140}, {80, 165}, {45, 165}, {25, 140}, {35, 110}};
    drawSolidPolygon(heptagon, 7, {1, 0, 0.5f, 1});
    const MatrixScope scope;
    // The last change applies to a point first: it is scaled, then turned, then moved. The corner
    // (-20, -20) becomes (-60, -10) before it is turned about (180, 140).
    translateMatrix(180, 140);
    rotateMatrix(30);
    scaleMatrix(3, 0.5f);  // lines stay one pixel wide
    drawRectOutline({-20, -20, 40, 40});
    const Point open[] = {{-10, -10}, {10, -10}, {10, 10}};
    // With false the line from the last point back to the first is left out.
    drawPolygonOutline(open, 3, false);
    EXPECT_TRUE(looksLike(*picture(), "engine/gl/primitives.png"));
}

TEST_F(DrawingTest, EverythingIsBackAfterALostContext) {
    const auto png = std::make_shared<Bytes>();
    // The reader shares the buffer, so it also sees the shader source that is put in below.
    setFileReader([png](const std::string& name) { return name == "tint.fsh" ? std::optional(*png) : std::nullopt; });
    const std::string source =
        "varying vec2 v_texCoord; uniform sampler2D u_texture; uniform float u_green;"
        "void main() { gl_FragColor = texture2D(u_texture, v_texCoord) + vec4(0.0, u_green, 0.0, 0.0); }";
    png->assign(source.begin(), source.end());
    const Ref<Program> tinted = Program::fromFragmentFile("tint.fsh");
    // From here on the file can't be read any more, so after the loss the program must come back
    // from what it kept itself.
    setFileReader({});
    ASSERT_TRUE(tinted);
    tinted->setUniform("u_green", {0.5f});

    TextStyle style;
    style.outline = 8;
    const Ref<Texture> text = Texture::fromImage(Ref<Image>::adopt(Image::fromText("龙骨剑", style)).get());
    const Ref<Texture> red = Texture::fromImage(plain({200, 0, 0, 255}).get());
    red->setAntiAlias(false);
    const auto drawAll = [&] {
        show(*red, {0, 0, 50, 50});
        show(*red, {50, 0, 50, 50}, {}, tinted.get());
        show(*text, {0, 60, text->contentSize().width, text->contentSize().height});
        const ClipScope clip({100, 0, 20, 20});
        drawSolidRect({0, 0, 256, 256}, {1, 1, 0, 1});
    };
    drawAll();
    const Ref<Image> before = picture();
    // The uniform adds half of the full green, 128, to the red of 200; the same value has to be
    // there again after the loss.
    EXPECT_TRUE(close(at(75, 5), {200, 128, 0}));

    drawAll();  // waits in the batch when the context goes
    destroyAndRestoreContext();
    // The surface is empty: the quads that waited for the old context must be dropped, not drawn
    // into the new one.
    EXPECT_TRUE(close(at(5, 5), {0, 0, 0}));
    drawAll();
    const Ref<Image> after = picture();
    // Compares every byte without tolerance, four to a pixel, so textures, text, filter setting,
    // uniform and clipping all have to return exactly.
    EXPECT_TRUE(std::equal(before->pixels(), before->pixels() + std::size_t(width_) * height_ * 4, after->pixels()));
}

}  // namespace
