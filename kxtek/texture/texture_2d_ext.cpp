/*
 * Keeps a texture together with the recipe for making it again, so that it can be unloaded and
 * come back after a lost GL context. The ways of making one end in take(), which moves in the GL
 * textures and their sizes, but only while live_ is set. Files, images and texts are noted in
 * made_; reloadContext asks the loader first and otherwise repeats what made_ says. Reading a file
 * can go to a worker, with awaited_ as the token that says whether the result is still wanted. GL
 * is touched on the GL thread alone.
 */
#include "kxtek/texture/texture_2d_ext.h"

#include <algorithm>
#include <array>
#include <bit>
#include <utility>
#include <vector>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/batch.h"
#include "engine/gl/primitives.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/gl/witness.h"
#include "kxtek/platform/kx_thread.h"
#include "kxtek/texture/late_pictures.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "kxtek/texture/zip_texture_data.h"

using engine::PixelFormat;

namespace {

constexpr const char* kSource = "kxtek/CCTexture2DExt";
constexpr float kWhite[4] = {1, 1, 1, 1};

/// By the number of the format. Packed ones count as what they stand for.
constexpr std::array<u32, 13> kBitsPerPixel = {32, 24, 16, 8, 8, 16, 16, 16, 4, 4, 2, 24, 24};

/// Clears the pixels beside the content, which filtering reaches.
void clearBeside(CCTexture2DExt& texture, u32 width, u32 height) {
    // Zeros at four bytes a pixel, enough for the longer of the two strips in the widest format.
    const std::vector<u8> clear(std::size_t{4} * (std::max(width, height) + 1));
    // The column is one pixel longer than the content and so covers the corner as well, unless the
    // texture ends there. Content of 100 x 60 in 128 x 64 clears 61 pixels at x = 100, then 100
    // pixels at y = 60.
    if (width < texture.getPow2W())
        texture.updateData(clear.data(), width, 0, 1, std::min(height + 1, texture.getPow2H()));
    if (height < texture.getPow2H()) texture.updateData(clear.data(), 0, height, width, 1);
}

engine::Quad quadOf(const float* vertices, const float* texCoords, engine::Color4 color) {
    engine::Quad quad;
    // Each corner takes two floats from either array, so a quad uses eight of each.
    for (engine::Vertex& corner : quad.corners) {
        corner = {vertices[0], vertices[1], 0, color.r, color.g, color.b, color.a, texCoords[0], texCoords[1]};
        vertices += 2;
        texCoords += 2;
    }
    return quad;
}

}  // namespace

CCTexture2DExt::CCTexture2DExt(PixelFormat alphaFormat, bool antiAlias, GLenum wrap) : alphaFormat_(alphaFormat) {
    const GLenum filter = antiAlias ? GL_LINEAR : GL_NEAREST;
    parameters_ = {filter, filter, wrap, wrap};
    // The manager gets the bare pointer, so the destructor has to take it back.
    KXTexture2DManager::getInstance()->addTexture(this);
}

CCTexture2DExt::~CCTexture2DExt() { KXTexture2DManager::getInstance()->removeTexture(this); }

bool CCTexture2DExt::initWithImageFileAsync(const std::string& path) {
    // Noted before loading, so a reload tries the file again even if it fails now. The file is
    // read on the calling thread, and the result is true in either case.
    made_ = {Source::File, KXTexture2DManager::getInstance()->redirectTextureFile(path), {}, {}};
    loadFile(made_.text);
    return true;
}

/// Read and decoded, in one of two forms.
struct CCTexture2DExt::FileContent {
    std::string name;
    std::unique_ptr<ZipTextureData> packed;
    engine::Ref<engine::Image> image;
};

/// Any thread.
CCTexture2DExt::FileContent CCTexture2DExt::readFile(const std::string& name) {
    FileContent content{name, ZipTextureData::createZipTextureDataWithFile(name), {}};
    // At most one of the two forms is set. With neither, showFile passes on a null image, which
    // initWithImageData refuses.
    if (!content.packed) content.image = KXTexture2DManager::getInstance()->createCCImage(name);
    return content;
}

bool CCTexture2DExt::loadFile(const std::string& name) { return showFile(readFile(name)); }

bool CCTexture2DExt::showFile(const FileContent& content) {
    const auto& [name, packed, image] = content;
    if (!packed) return initWithImageData(image.get());
    engine::GLTexture color;
    engine::GLTexture mask;
    // The textures start out with the parameters kept here, as setTexParameters may have been
    // called before they existed.
    color.setParameters(parameters_);
    mask.setParameters(parameters_);
    if (!packed->upload(color, mask)) {
        engine::logWarning("texture: this device doesn't take %s", name.c_str());
        return false;
    }
    return take(std::move(color), std::move(mask), packed->getPixelFormat(), packed->getPiW(), packed->getPiH(),
                {static_cast<float>(packed->getWidth()), static_cast<float>(packed->getHeight())});
}

bool CCTexture2DExt::initWithImage(engine::Image* image) {
    if (!initWithImageData(image)) return false;
    // Noted only after success. The image is kept along with its pixels, since a reload has no
    // other place to get them from.
    made_ = {Source::Image, {}, {}, image};
    return true;
}

// Leaves made_ alone, so that files, texts and reloads can all go through it and each caller notes
// its own source.
bool CCTexture2DExt::initWithImageData(const engine::Image* image) {
    if (!image || image->width() < 1 || image->height() < 1) return false;
    // An opaque image needs no alpha, whatever alphaFormat_ says. A8 would drop the colours, so it
    // becomes RGBA8888.
    PixelFormat format = image->hasAlpha() ? alphaFormat_ : PixelFormat::RGB888;
    if (format == PixelFormat::A8) format = PixelFormat::RGBA8888;
    // Sides grow to the next power of two: 100 becomes 128, and 128 stays.
    const u32 width = std::bit_ceil(static_cast<u32>(image->width()));
    const u32 height = std::bit_ceil(static_cast<u32>(image->height()));
    const engine::Size size{static_cast<float>(image->width()), static_cast<float>(image->height())};
    const bool fits = size.width == width && size.height == height;
    std::vector<u8> packed;
    if (format != PixelFormat::RGBA8888) {
        packed = engine::packPixels(*image, format, image->width(), image->height());
        if (packed.empty()) {
            engine::assertionFailed(kSource, "initWithImageData", __LINE__);  // no decoded picture takes that format
            return false;
        }
    }
    // Nothing was packed for RGBA8888, so the image's own pixels serve.
    const u8* const pixels = packed.empty() ? image->pixels() : packed.data();
    if (fits) return initWithData(pixels, format, width, height, size);
    // Null pixels only reserve the storage. This has to come first, because the two steps after it
    // write into parts of it and use the format that take() has set.
    if (!initWithData(nullptr, format, width, height, size)) return false;
    updateData(pixels, 0, 0, static_cast<u32>(image->width()), static_cast<u32>(image->height()));
    clearBeside(*this, static_cast<u32>(image->width()), static_cast<u32>(image->height()));
    return true;
}

bool CCTexture2DExt::initWithString(const std::string& text, const std::string& font, float fontSize) {
    return initWithString(text, {}, engine::HAlign::Center, font, fontSize);
}

bool CCTexture2DExt::initWithString(const std::string& text, engine::Size dimensions, engine::HAlign alignment,
                                    const std::string& font, float fontSize) {
    engine::TextStyle style;
    style.font = font;
    style.size = fontSize;
    style.box = dimensions;
    style.hAlign = alignment;
    return initWithStringCBG(text, style);
}

bool CCTexture2DExt::initWithStringCBG(const std::string& text, const engine::TextStyle& style) {
    // The temporary picture lives until the end of this statement, which is long enough for the
    // upload.
    if (!initWithImageData(KXTexture2DManager::getInstance()->createCCImage(text, style).get())) return false;
    made_ = {Source::Text, text, style, {}};
    return true;
}

// Writes nothing to made_, so reloadContext can't repeat it by itself: pixels given directly need
// a loader to come back.
bool CCTexture2DExt::initWithData(const void* pixels, PixelFormat format, u32 width, u32 height,
                                  engine::Size contentSize) {
    engine::GLTexture color;
    color.setParameters(parameters_);
    const bool uploaded = color.upload(format, static_cast<int>(width), static_cast<int>(height), pixels);
    // Without a GL context a failed upload is no error. The sizes are still taken, and
    // reloadContext can supply the picture once there is a context.
    if (!uploaded && engine::gl::context()) {
        engine::logWarning("texture: this device takes no picture of %u x %u", width, height);
        return false;
    }
    return take(std::move(color), {}, format, width, height, contentSize);
}

void CCTexture2DExt::updateData(const void* pixels, u32 x, u32 y, u32 width, u32 height) {
    // The pixels must be in the texture's present format. Such a change isn't noted, so a reload
    // from made_ loses it.
    color_.uploadPart(pixelFormat_, static_cast<int>(x), static_cast<int>(y), static_cast<int>(width),
                      static_cast<int>(height), pixels);
}

bool CCTexture2DExt::initWithLoader(KXTexture2DListener* loader) {
    // Kept before the first call, and even when that fails, so reloadContext will ask this loader
    // again.
    loader_ = loader;
    return loader->onContentReload(this);
}

bool CCTexture2DExt::take(engine::GLTexture color, engine::GLTexture mask, PixelFormat format, u32 width, u32 height,
                          engine::Size contentSize) {
    // An unloaded texture takes nothing. The GL textures passed in end with this call, and the old
    // sizes stay.
    if (!live_) return false;
    color_ = std::move(color);
    mask_ = std::move(mask);
    pixelFormat_ = format;
    pow2Width_ = width;
    pow2Height_ = height;
    contentSize_ = contentSize;
    // The share of the stored picture that is content: 100 of 128 pixels give 0.78125. Drawing up
    // to here leaves the padding out.
    maxS_ = contentSize.width / static_cast<float>(width);
    maxT_ = contentSize.height / static_cast<float>(height);
    return true;
}

void CCTexture2DExt::release() {
    color_.destroy();
    mask_.destroy();
}

void CCTexture2DExt::unload() {
    // Drops the token, so a read still under way finds nobody to give its content to. This comes
    // before the test of live_, because a texture being reloaded in the background isn't live yet.
    awaited_.reset();
    if (!live_) return;
    // The sizes and made_ stay, so the texture can still be measured and made again.
    live_ = false;
    engine::logDebug("KXTexture2D::unload - %s", getCreateRes().c_str());
    release();
}

void CCTexture2DExt::reload() {
    if (live_) return;
    // This load replaces one that may be running in the background, whose content would otherwise
    // arrive later and be uploaded a second time.
    awaited_.reset();
    // Must be set first: both reloadContext and take() do nothing for a texture that isn't live.
    live_ = true;
    reloadContext();
}

class CCTexture2DExt::BackgroundRead : public Runnable {
  public:
    // The worker only carries the weak pointer. It is locked on the GL thread, where the texture
    // also drops it, so the texture can't vanish between the test and its use.
    explicit BackgroundRead(std::weak_ptr<CCTexture2DExt*> waiting) : waiting_(std::move(waiting)) {}
    void run(const std::string& name) override {
        const auto content = std::make_shared<FileContent>(readFile(name));
        engine::postToGLThread([waiting = waiting_, content] {
            // Holds the token through the lines below, which reset awaited_ and still reach the
            // texture through it. live_ is set before showFile because after reloadInBackground
            // the texture isn't live until now.
            const auto texture = waiting.lock();
            if (!texture) return;
            (*texture)->awaited_.reset();
            (*texture)->live_ = true;
            (*texture)->showFile(*content);
        });
    }

  private:
    std::weak_ptr<CCTexture2DExt*> waiting_;
};

bool CCTexture2DExt::readInBackground(const std::string& name) {
    // A new token also ends the wait for an earlier read, as its weak pointer can no longer be
    // locked.
    awaited_ = std::make_shared<CCTexture2DExt*>(this);
    auto read = std::make_unique<BackgroundRead>(awaited_);
    // Ownership passes only when the thread accepts the task. If not, the unique_ptr deletes it,
    // and the caller sees false and can load at once.
    if (KXThread::getInstance()->run(read.get(), name, /*autoDelete=*/true, 0))
        (void)read.release();  // the thread's now
    else
        awaited_.reset();
    return awaited_ != nullptr;
}

bool CCTexture2DExt::initWithImageFile(const std::string& path) {
    const std::string name = KXTexture2DManager::getInstance()->redirectTextureFile(path);
    // A picture requested earlier must not arrive on top of this one.
    awaited_.reset();
    const auto lateSize = live_ ? sizeOfLatePicture(name) : std::nullopt;
    // Empty textures with the final sizes: layout is right at once, and drawing does nothing until
    // the picture comes. A picture of 300 x 200 gets 512 x 256, the same sides initWithImageData
    // will compute.
    if (lateSize && readInBackground(name))
        take({}, {}, pixelFormat_, std::bit_ceil(static_cast<u32>(lateSize->width)),
             std::bit_ceil(static_cast<u32>(lateSize->height)), *lateSize);
    else if (!loadFile(name))
        return false;
    // The redirected name is kept, so a reload goes straight to that file.
    made_ = {Source::File, name, {}, {}};
    return true;
}

void CCTexture2DExt::reloadInBackground() {
    if (live_ || awaited_) return;
    // Only files can be read by a worker. Loaders, images and texts are made again at once, and so
    // is a file the thread doesn't accept.
    if (loader_ || made_.source != Source::File || !readInBackground(made_.text)) reload();
}

void CCTexture2DExt::reloadContext() {
    // After a lost context, textures that were unloaded on purpose stay that way.
    if (!live_) return;
    engine::logDebug("KXTexture2D::reload - %s", getCreateRes().c_str());
    // A loader that returns false leaves the work to made_.
    if (loader_ && loader_->onContentReload(this)) return;
    const CreateInfo made = made_;  // making it again writes it anew
    switch (made.source) {
        case Source::File:
            loadFile(made.text);  // at once: it was seen before
            break;
        case Source::Image:
            initWithImageData(made.image.get());
            break;
        case Source::Text:
            initWithStringCBG(made.text, made.style);
            break;
        case Source::None:
            break;
    }
}

void CCTexture2DExt::drawAtPoint(engine::Point point) { drawInRect({point, contentSize_}); }

void CCTexture2DExt::drawInRect(const engine::Rect& rect) {
    // Corners go left to right, first along minY and then along maxY, the order of a triangle
    // strip. The texture coordinates below must follow it.
    const float vertices[] = {rect.minX(), rect.minY(), rect.maxX(), rect.minY(),
                              rect.minX(), rect.maxY(), rect.maxX(), rect.maxY()};
    const float texCoords[] = {0, 0, maxS_, 0, 0, maxT_, maxS_, maxT_};
    drawQuard(vertices, texCoords, kWhite);
}

void CCTexture2DExt::drawQuard(const float* vertices, const float* texCoords, const float* color,
                               engine::Program* program) {
    drawQuards(vertices, texCoords, 1, color, program);
}

void CCTexture2DExt::drawQuards(const float* vertices, const float* texCoords, u32 count, const float* color,
                                engine::Program* program) {
    if (!getGLName()) return;
    // Decided before the texture's own program is filled in: only a program passed by the caller
    // leaves the colour unread and the corners with a default one. In the other case the corners
    // carry it, multiplied by its alpha.
    const engine::Color4 tint =
        program ? engine::Color4{} : engine::premultiplied(engine::Color4F{color[0], color[1], color[2], color[3]});
    if (!program) program = program_.get();
    for (u32 i = 0; i < count; ++i) {
        // Four corners of two floats each make eight floats a quad in both arrays.
        const engine::Quad quad = quadOf(vertices + 8 * i, texCoords + 8 * i, tint);
        engine::Batch::add({program, color_.name(), mask_.name()}, &quad, 1);
    }
}

void CCTexture2DExt::drawQuardsBuffer(GLuint buffer, u32 byteOffset, u32 count, const float* color,
                                      engine::Program* program) {
    if (!getGLName() || !engine::gl::painting) return;
    if (!program) {
        // Here the colour goes in as a uniform, because the buffer has none. A program from the
        // caller must have its colour set already.
        program = getShaderProgram();
        program->setUniform("u_color", {color[0], color[1], color[2], color[3]});
    }
    program->use();
    engine::gl::bindTexture(color_.name());
    engine::gl::bindTexture(mask_.name(), 1);
    engine::gl::bindArrayBuffer(buffer);
    engine::gl::enableAttributes(1u << engine::gl::kPositionAttribute | 1u << engine::gl::kTexCoordAttribute);
    // A corner is x, y, s, t: 16 bytes, or 64 for a quad.
    constexpr GLsizei kCorner = 4 * sizeof(float);
    // With a buffer bound, GL takes the pointer as an offset into it, so the binding above has to
    // come before the two calls below.
    const auto place = [byteOffset](std::size_t more) { return reinterpret_cast<const void*>(byteOffset + more); };
    glVertexAttribPointer(engine::gl::kPositionAttribute, 2, GL_FLOAT, GL_FALSE, kCorner, place(0));
    glVertexAttribPointer(engine::gl::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, kCorner, place(2 * sizeof(float)));
    // One strip for each quad, as a single strip would join neighbours with extra triangles. Quad
    // 2 starts at corner 8.
    for (u32 i = 0; i < count; ++i) glDrawArrays(GL_TRIANGLE_STRIP, static_cast<GLint>(4 * i), 4);
    // Otherwise later pointers into plain memory would be taken as offsets into this buffer.
    engine::gl::bindArrayBuffer(0);
    engine::countDrawCall(count);
}

void CCTexture2DExt::setTexParameters(GLenum minFilter, GLenum magFilter, GLenum wrapS, GLenum wrapT) {
    const auto repeats = [](u32 side, GLenum wrap) {
        // Repeating needs a side that is a power of two. A side of 0 means there is no picture
        // yet, and it passes.
        return wrap == GL_CLAMP_TO_EDGE || side == 0 || std::has_single_bit(side);
    };
    if (!repeats(pow2Width_, wrapS) || !repeats(pow2Height_, wrapT))
        engine::assertionFailed(kSource, "setTexParameters", __LINE__);
    // Kept as well as applied, since each new picture brings fresh GL textures that have to be
    // given them again.
    parameters_ = {minFilter, magFilter, wrapS, wrapT};
    color_.setParameters(parameters_);
    mask_.setParameters(parameters_);
}

void CCTexture2DExt::setAliasTexParameters() {
    setTexParameters(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
}
void CCTexture2DExt::setAntiAliasTexParameters() {
    setTexParameters(GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
}

void CCTexture2DExt::setShaderProgram(engine::Program* program) { program_ = program; }

engine::Program* CCTexture2DExt::getShaderProgram() const {
    using engine::Program;
    // A program set by hand wins. Next comes the mask, which needs a program that reads two
    // textures, and only then the way the colours are stored.
    if (program_) return program_.get();
    if (mask_.name()) return Program::named(Program::kPositionTextureUColorMask);
    return Program::named(engine::gl::isStraight(color_.name()) ? Program::kPositionTextureUColorStraight
                                                                : Program::kPositionTextureUColor);
}

u32 CCTexture2DExt::bitsPerPixelForFormat() const {
    // Without a GL texture the answer is 0, and with it that of getMemory. The number of the
    // format is the index, so the table must keep the order of PixelFormat.
    return getGLName() ? kBitsPerPixel[static_cast<std::size_t>(pixelFormat_)] : 0;
}

// Counts the padding too: 128 x 64 at 32 bits is 32768 bytes. The product starts in 64 bits, as
// 16384 x 16384 at 32 bits would wrap in 32.
u64 CCTexture2DExt::getMemory() const { return u64{bitsPerPixelForFormat()} * pow2Width_ * pow2Height_ / 8; }

std::string CCTexture2DExt::getCreateRes() const {
    switch (made_.source) {
        case Source::File:
            return "File-" + made_.text;
        case Source::Image:
            // The image is there whenever the source says Image, as initWithImage sets both
            // together.
            return "CCImage-" + std::to_string(made_.image->width()) + "x" + std::to_string(made_.image->height());
        case Source::Text:
            return "String-" + made_.text;
        default:
            return {};
    }
}

// Reads made_ alone, so it still answers for a texture that is unloaded.
std::string CCTexture2DExt::getCreateDesc() const {
    switch (made_.source) {
        case Source::File:
            return "INIT_WithImageFile : " + made_.text;
        case Source::Image:
            return "INIT_WithImage : " + std::to_string(made_.image->width()) + std::to_string(made_.image->height());
        case Source::Text:
            return "INIT_WithString : " + made_.text;
        default:
            return {};
    }
}
