#pragma once

#include <GLES2/gl2.h>

#include <cstddef>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/gl/image.h"

namespace engine {

/// The numbers stand in files and are kept.
enum class PixelFormat {
    RGBA8888 = 0,
    RGB888 = 1,
    RGB565 = 2,
    A8 = 3,
    I8 = 4,
    AI88 = 5,
    RGBA4444 = 6,
    RGB5A1 = 7,
    PVRTC4 = 8,
    PVRTC4_V2 = 9,
    PVRTC2 = 10,
    ATC = 11,
    ETC1 = 12,
};
inline constexpr PixelFormat kDefaultAlphaFormat = PixelFormat::RGBA8888;  // of pictures with alpha

/// The picture in the GL layout of a format, each channel cut to its upper bits, at the top left of a transparent one
/// of that size. Empty for the formats that no decoded picture takes: I8, AI88 and the compressed ones.
[[nodiscard]] std::vector<std::uint8_t> packPixels(const Image& image, PixelFormat format, int width, int height);

/// One texture in GL, deleted with the object. The drawing classes of the layer above build on it too. After a lost
/// context it is empty by itself.
class GLTexture {
  public:
    struct Parameters {
        GLenum minFilter = GL_LINEAR, magFilter = GL_LINEAR, wrapS = GL_CLAMP_TO_EDGE, wrapT = GL_CLAMP_TO_EDGE;
        friend bool operator==(const Parameters&, const Parameters&) = default;
    };

    GLTexture() = default;
    GLTexture(GLTexture&& other) noexcept;
    GLTexture& operator=(GLTexture&& other) noexcept;
    ~GLTexture() { destroy(); }

    /// Pixels in the format's GL layout, rows from the top, without padding between rows. False for formats
    /// that only exist compressed, for more pixels a side than GL takes, and without a context. Smaller levels of the
    /// picture come after level 0.
    bool upload(PixelFormat format, int width, int height, const void* pixels, int level = 0);
    /// Replaces a piece of level 0, in the format of the picture. Does nothing while the texture is empty.
    void uploadPart(PixelFormat format, int x, int y, int width, int height, const void* pixels);
    /// One level of a compressed picture; level 0 first. `glFormat` is GL's name of the format. False when GL
    /// refuses it.
    bool uploadCompressed(GLenum glFormat, int level, int width, int height, const void* data, std::size_t size);
    void setParameters(const Parameters& parameters);
    [[nodiscard]] const Parameters& parameters() const { return parameters_; }

    [[nodiscard]] GLuint name() const;  // 0 while it is empty
    void destroy();

  private:
    void bindForUpload();
    void applyParameters() const;

    GLuint name_ = 0;
    unsigned context_ = 0;
    Parameters parameters_;
};

/// A picture that sprites and labels show. It remembers how it was made and is made again after a lost
/// context. Pictures may be larger in GL than their content; the content lies at the top left.
class Texture : public Object {
  public:
    /// In the pool. Null, with a line in the log, when the file can't be read or decoded. Prefer TextureCache, which
    /// shares them.
    [[nodiscard]] static Texture* fromFile(const std::string& name);
    /// In the pool. Keeps the image for a reload. Null when it has no pixels or more than GL takes.
    [[nodiscard]] static Texture* fromImage(Image* image);
    /// An empty texture for containers to fill.
    Texture();
    ~Texture() override;

    /// What a container filler uses: colour, and for packed pictures the alpha in a second texture.
    void setContent(GLTexture color, GLTexture mask, Size glSize, Size contentSize);

    [[nodiscard]] GLuint glName() const { return color_.name(); }
    [[nodiscard]] GLuint maskName() const { return mask_.name(); }  // 0 without a mask
    [[nodiscard]] Size contentSize() const { return contentSize_; }
    [[nodiscard]] Size glSize() const { return glSize_; }
    [[nodiscard]] const std::string& fileName() const { return fileName_; }

    void setAntiAlias(bool linear);
    [[nodiscard]] bool antiAlias() const { return antiAlias_; }

    /// For restoreGL.
    static void reloadAll();

  private:
    bool load();
    bool showImage(const Image& image);

    GLTexture color_;
    GLTexture mask_;
    Size glSize_;
    Size contentSize_;
    std::string fileName_;
    Ref<Image> image_;
    bool antiAlias_ = true;
};

/// Asked first about each picture file: fills the texture from a packed container and returns true, or
/// returns false and the file is decoded as PNG or, by its ending, as JPEG. None at start. `fileName` may be
/// changed to the file that should be read instead.
using TextureFiller = std::function<bool(std::string& fileName, Texture& texture)>;
TextureFiller setTextureFiller(TextureFiller filler);  // returns the one before

/// Called after a lost context, when this layer's textures are back.
extern void (*onTexturesReloaded)();

}  // namespace engine
