/*
 * Turns decoded pictures into GL textures and makes them again after a lost context. Texture::load
 * picks the source (a kept image, the installed filler or a file), and the pixels end in a
 * GLTexture that setContent takes over. A GLTexture remembers the context its name was made in, so
 * after a change of context it counts as empty and gets a new name at the next upload. Living
 * Textures register themselves in one set, which reloadAll walks. packPixels works in memory alone
 * and cuts RGBA pixels down to smaller formats.
 */
#include "engine/gl/texture.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <unordered_set>
#include <utility>

#include "engine/base/log.h"
#include "engine/files/package.h"
#include "engine/gl/batch.h"
#include "engine/gl/image_file.h"
#include "engine/gl/state.h"

namespace engine {
namespace {

struct Layout {
    PixelFormat format;
    GLenum glFormat;
    GLenum glType;
};
constexpr Layout kLayouts[] = {
    {PixelFormat::RGBA8888, GL_RGBA, GL_UNSIGNED_BYTE},
    {PixelFormat::RGB888, GL_RGB, GL_UNSIGNED_BYTE},
    {PixelFormat::RGB565, GL_RGB, GL_UNSIGNED_SHORT_5_6_5},
    {PixelFormat::A8, GL_ALPHA, GL_UNSIGNED_BYTE},
    {PixelFormat::I8, GL_LUMINANCE, GL_UNSIGNED_BYTE},
    {PixelFormat::AI88, GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE},
    {PixelFormat::RGBA4444, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4},
    {PixelFormat::RGB5A1, GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1},
};

const Layout* layoutOf(PixelFormat format) {
    const auto* const layout = std::find_if(std::begin(kLayouts), std::end(kLayouts),
                                            [format](const Layout& entry) { return entry.format == format; });
    return layout == std::end(kLayouts) ? nullptr : layout;
}

/// Writes each pixel of the image as one value of `Value`, row by row into a wider picture.
template <class Value, class Pack>
std::vector<std::uint8_t> packed(const Image& image, int width, int height, Pack pack) {
    std::vector<std::uint8_t> result(std::size_t(width) * height * sizeof(Value));
    const std::uint8_t* pixel = image.pixels();
    for (int y = 0; y < std::min(height, image.height()); ++y) {
        std::uint8_t* target = result.data() + std::size_t(y) * width * sizeof(Value);
        // The next source row is fixed here, because the inner loop stops early when the image is
        // wider than the target: 5 pixels into 3 leaves it 12 bytes into a row of 20.
        const std::uint8_t* const next = pixel + std::size_t(image.width()) * 4;
        for (int x = 0; x < std::min(width, image.width()); ++x, pixel += 4, target += sizeof(Value)) {
            const Value value = pack(pixel);
            std::memcpy(target, &value, sizeof value);
        }
        pixel = next;
    }
    return result;
}

/// The same for pixels that stay as they are.
std::vector<std::uint8_t> copied(const Image& image, int width, int height) {
    std::vector<std::uint8_t> result(std::size_t(width) * height * 4);
    const std::size_t row = std::size_t(std::min(width, image.width())) * 4;
    for (int y = 0; y < std::min(height, image.height()); ++y)
        std::copy_n(image.pixels() + std::size_t(y) * image.width() * 4, row,
                    result.data() + std::size_t(y) * width * 4);
    return result;
}

// Puts r in the highest bits and a in the lowest. With 5, 6, 5, 0 the pixel 255, 128, 8 gives 31,
// then 31 << 6 | 32 = 2016, then 2016 << 5 | 1 = 64513. An alpha width of 0 adds nothing.
constexpr std::uint16_t bits(const std::uint8_t* rgba, int r, int g, int b, int a) {
    unsigned value = rgba[0] >> (8 - r);
    value = value << g | rgba[1] >> (8 - g);
    value = value << b | rgba[2] >> (8 - b);
    value = value << a | rgba[3] >> (8 - a);
    return static_cast<std::uint16_t>(value);
}

TextureFiller& textureFiller() {
    static TextureFiller filler;
    return filler;
}

// Plain pointers that own nothing: the constructor enters a texture and the destructor takes it
// out.
std::unordered_set<Texture*>& allTextures() {
    static auto* const all = new std::unordered_set<Texture*>;  // textures die until the very end
    return *all;
}

}  // namespace

void (*onTexturesReloaded)() = nullptr;

std::vector<std::uint8_t> packPixels(const Image& image, PixelFormat format, int width, int height) {
    using Bytes3 = std::array<std::uint8_t, 3>;
    using Pixel = const std::uint8_t*;
    switch (format) {
        case PixelFormat::RGBA8888:
            return copied(image, width, height);
        case PixelFormat::RGB888:
            return packed<Bytes3>(image, width, height, [](Pixel p) { return Bytes3{p[0], p[1], p[2]}; });
        case PixelFormat::RGB565:
            return packed<std::uint16_t>(image, width, height, [](Pixel p) { return bits(p, 5, 6, 5, 0); });
        case PixelFormat::RGBA4444:
            return packed<std::uint16_t>(image, width, height, [](Pixel p) { return bits(p, 4, 4, 4, 4); });
        case PixelFormat::RGB5A1:
            return packed<std::uint16_t>(image, width, height, [](Pixel p) { return bits(p, 5, 5, 5, 1); });
        case PixelFormat::A8:
            return packed<std::uint8_t>(image, width, height, [](Pixel p) { return p[3]; });
        default:
            return {};
    }
}

GLTexture::GLTexture(GLTexture&& other) noexcept { *this = std::move(other); }

// The swap hands the old GL name to the other object, which deletes it when it dies.
GLTexture& GLTexture::operator=(GLTexture&& other) noexcept {
    std::swap(name_, other.name_);
    std::swap(context_, other.context_);
    std::swap(parameters_, other.parameters_);
    return *this;
}

// In another context the same number may belong to another texture, so a name counts only while
// its own context is current.
GLuint GLTexture::name() const { return context_ == gl::context() ? name_ : 0; }

void GLTexture::destroy() {
    gl::deleteTexture(name());
    name_ = 0;
}

void GLTexture::bindForUpload() {
    Batch::flush();  // what waits shows the old pixels
    const bool isNew = name() == 0;
    if (isNew) glGenTextures(1, &name_);
    context_ = gl::context();
    gl::bindTexture(name_);
    // A new GL texture starts with GL's own filters, and the minifying one wants mipmaps. So the
    // stored parameters are set for each new name, also those chosen while the texture was empty.
    if (isNew) applyParameters();
}

void GLTexture::applyParameters() const {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, static_cast<GLint>(parameters_.minFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, static_cast<GLint>(parameters_.magFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, static_cast<GLint>(parameters_.wrapS));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, static_cast<GLint>(parameters_.wrapT));
}

bool GLTexture::upload(PixelFormat format, int width, int height, const void* pixels, int level) {
    const Layout* const layout = layoutOf(format);
    // Checked before the binding, so a refused picture leaves the texture as it was.
    if (!layout || std::max(width, height) > gl::maxTextureSize()) return false;
    bindForUpload();
    glTexImage2D(GL_TEXTURE_2D, level, static_cast<GLint>(layout->glFormat), width, height, 0, layout->glFormat,
                 layout->glType, pixels);
    return true;
}

void GLTexture::uploadPart(PixelFormat format, int x, int y, int width, int height, const void* pixels) {
    const Layout* const layout = layoutOf(format);
    // Without a name there is no level 0 to write into, and bindForUpload would make a name that
    // has none.
    if (!layout || !name()) return;
    bindForUpload();
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, layout->glFormat, layout->glType, pixels);
}

bool GLTexture::uploadCompressed(GLenum glFormat, int level, int width, int height, const void* data,
                                 std::size_t size) {
    if (std::max(width, height) > gl::maxTextureSize()) return false;
    bindForUpload();
    // GL keeps errors until they are asked for. Earlier ones are cleared here, or the last line
    // would blame them on this picture.
    while (glGetError() != GL_NO_ERROR) {
    }
    glCompressedTexImage2D(GL_TEXTURE_2D, level, glFormat, width, height, 0, static_cast<GLsizei>(size), data);
    gl::markStraight(name_);  // formats without alpha look the same either way
    return glGetError() == GL_NO_ERROR;
}

void GLTexture::setParameters(const Parameters& parameters) {
    if (parameters == parameters_) return;
    parameters_ = parameters;
    if (!name()) return;
    // Filters belong to the texture, not to the draw call: quads still waiting would be drawn with
    // the new ones.
    Batch::flush();
    gl::bindTexture(name_);
    applyParameters();
}

Texture* Texture::fromFile(const std::string& name) {
    const auto texture = Ref<Texture>::adopt(new Texture);
    texture->fileName_ = name;
    if (!texture->load()) return nullptr;
    // A reference for the pool, since the Ref gives up its own on return. After a failed load that
    // one was the last.
    texture->retain();
    return autoreleased(texture.get());
}

Texture* Texture::fromImage(Image* image) {
    const auto texture = Ref<Texture>::adopt(new Texture);
    texture->image_ = image;
    if (!texture->load()) return nullptr;
    texture->retain();
    return autoreleased(texture.get());
}

Texture::Texture() { allTextures().insert(this); }

Texture::~Texture() { allTextures().erase(this); }

// Runs at creation and again at a reload, so it leaves image_ and fileName_ unchanged. A texture
// from the plain constructor has neither: false, and its content stays.
bool Texture::load() {
    if (image_) return showImage(*image_);
    if (fileName_.empty()) return false;
    // A copy, because the filler may change the name, and the next load must start from the one
    // first asked for.
    std::string name = fileName_;
    if (textureFiller() && textureFiller()(name, *this)) return true;
    const auto data = readFile(name);
    if (!data) return false;  // the reader told why
    const Ref<Image> image = decodeImageFile(name, data->data(), data->size());
    if (image && showImage(*image)) return true;
    logError("texture: %s is damaged or too large", name.c_str());
    return false;
}

bool Texture::showImage(const Image& image) {
    const int width = image.width();
    const int height = image.height();
    if (width == 0 || height == 0) return false;
    GLTexture color;
    // Without a context the upload fails but the load goes on: the sizes are known already, and a
    // later reload brings the pixels. With a context, a failure leaves the old content, as the
    // upload went into a local.
    if (!color.upload(PixelFormat::RGBA8888, width, height, image.pixels()) && gl::context()) return false;
    const Size size{static_cast<float>(width), static_cast<float>(height)};
    setContent(std::move(color), GLTexture(), size, size);
    return true;
}

void Texture::setContent(GLTexture color, GLTexture mask, Size glSize, Size contentSize) {
    color_ = std::move(color);
    mask_ = std::move(mask);
    glSize_ = glSize;
    contentSize_ = contentSize;
    // A GLTexture starts out linear, so only the other choice has to be carried over to new
    // content.
    if (!antiAlias_) setAntiAlias(false);
}

void Texture::setAntiAlias(bool linear) {
    antiAlias_ = linear;
    for (GLTexture* texture : {&color_, &mask_}) {
        // Starts from the present parameters to keep the wrap modes. Colour and mask get the same
        // filter.
        GLTexture::Parameters parameters = texture->parameters();
        parameters.minFilter = parameters.magFilter = linear ? GL_LINEAR : GL_NEAREST;
        texture->setParameters(parameters);
    }
}

void Texture::reloadAll() {
    // A copy that holds references: a load may make or destroy textures, which would change the
    // set during the walk.
    const std::vector<Ref<Texture>> all(allTextures().begin(), allTextures().end());
    for (const Ref<Texture>& texture : all) texture->load();
}

TextureFiller setTextureFiller(TextureFiller filler) { return std::exchange(textureFiller(), std::move(filler)); }

}  // namespace engine
