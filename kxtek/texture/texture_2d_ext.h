#pragma once

#include <memory>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/gl/image.h"
#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Program;
}  // namespace engine

class CCTexture2DExt;

/// Fills a texture whenever it needs its content: at once and after a lost GL context.
class KXTexture2DListener {
  public:
    virtual ~KXTexture2DListener() = default;
    /// False leaves it to the texture's own record of how it was made.
    virtual bool onContentReload(CCTexture2DExt* texture) = 0;
};

/// The texture of the drawing classes. It remembers how it was made, so that it can be unloaded to save memory and
/// comes back by itself after a lost GL context; only raw pixels do not. Its sides in GL are powers of two, the content
/// lies at the top left. Packed pictures keep their alpha in a second GL texture.
///
/// Every texture is known to KXTexture2DManager from birth to death. GL thread. Loading is done when a call returns.
class CCTexture2DExt {
  public:
    /// `alphaFormat` is the format of decoded pictures that have alpha. `wrap` is GL's name.
    CCTexture2DExt(engine::PixelFormat alphaFormat, bool antiAlias, GLenum wrap);
    virtual ~CCTexture2DExt();
    CCTexture2DExt(const CCTexture2DExt&) = delete;
    CCTexture2DExt& operator=(const CCTexture2DExt&) = delete;

    // Each returns whether there is a picture now; a failure leaves the former one in place.

    /// Any scheme of loadData. The registry may redirect the name to a packed form of the picture.
    bool initWithImageFile(const std::string& path);
    bool initWithImageData(const engine::Image* image);  // takes the pixels only
    /// With outline and colours.
    bool initWithStringCBG(const std::string& text, const engine::TextStyle& style);
    /// Premultiplied pixels in the format's GL layout. They don't come back after a lost context.
    bool initWithData(const void* pixels, engine::PixelFormat format, u32 width, u32 height, engine::Size contentSize);
    /// Writes pixels over a piece of what initWithData made, in the same format.
    void updateData(const void* pixels, u32 x, u32 y, u32 width, u32 height);
    /// The listener is not owned and must outlive the texture.
    bool initWithLoader(KXTexture2DListener* loader);

    /// Drops the GL textures until reload().
    void unload();
    void reload();
    /// The same, but a worker thread reads the file, and the picture is there some frames later. unload() and reload()
    /// end the wait.
    void reloadInBackground();
    /// Makes the content again, unless it is unloaded.
    void reloadContext();
    void release();  // deletes the GL textures

    /// Four corners in strip order: eight numbers each for places and texture coordinates. With a program of its own
    /// the colour isn't used.
    void drawQuard(const float* vertices, const float* texCoords, const float* color,
                   engine::Program* program = nullptr);
    void drawQuards(const float* vertices, const float* texCoords, u32 count, const float* color,
                    engine::Program* program = nullptr);

    void setTexParameters(GLenum minFilter, GLenum magFilter, GLenum wrapS, GLenum wrapT);
    void setAliasTexParameters();
    void setAntiAliasTexParameters();

    /// The GL name, 0 without a picture.
    GLuint beginRender() const { return color_.name(); }
    [[nodiscard]] GLuint getGLName() const { return color_.name(); }
    [[nodiscard]] u32 getPow2W() const { return pow2Width_; }
    [[nodiscard]] u32 getPow2H() const { return pow2Height_; }
    [[nodiscard]] u32 getContentW() const { return static_cast<u32>(contentSize_.width); }
    [[nodiscard]] u32 getContentH() const { return static_cast<u32>(contentSize_.height); }

    [[nodiscard]] u32 bitsPerPixelForFormat() const;  // 0 without a picture
    [[nodiscard]] u64 getMemory() const;              // bytes; compressed pictures count as if they weren't
    [[nodiscard]] std::string getCreateRes() const;

    // Only kept: nothing in the game calls these.
    /// As initWithImageFile, but always true: what can't be loaded draws nothing.
    bool initWithImageFileAsync(const std::string& path);
    /// Keeps the image for a reload.
    bool initWithImage(engine::Image* image);
    bool initWithString(const std::string& text, const std::string& font, float fontSize);
    /// A size of 0 fits the text.
    bool initWithString(const std::string& text, engine::Size dimensions, engine::HAlign alignment,
                        const std::string& font, float fontSize);
    [[nodiscard]] bool isAsyncLoading() const { return awaited_ != nullptr; }

    // Drawing with the model-view matrix and blend of the moment. Colours are four straight floats. Draws of one
    // texture that follow each other go out as one call.
    void drawAtPoint(engine::Point point);  // first row at the point, the others at greater y
    void drawInRect(const engine::Rect& rect);

    /// Quads of a GL buffer: x, y, s, t for each corner. The colour and the program as above.
    void drawQuardsBuffer(GLuint buffer, u32 byteOffset, u32 count, const float* color, engine::Program* program);
    /// Null, as at start, for the built-in program that fits the texture.
    void setShaderProgram(engine::Program* program);
    [[nodiscard]] engine::Program* getShaderProgram() const;
    [[nodiscard]] GLuint getMaskName() const { return mask_.name(); }
    /// How far the content reaches in texture coordinates.
    [[nodiscard]] float getMaxS() const { return maxS_; }
    [[nodiscard]] float getMaxT() const { return maxT_; }
    [[nodiscard]] std::string getCreateDesc() const;

  private:
    enum class Source { None, File, Image, Text };
    /// How the content was made.
    struct CreateInfo {
        Source source = Source::None;
        std::string text;  // the text, or the file's name after redirection
        engine::TextStyle style;
        engine::Ref<engine::Image> image;
    };

    struct FileContent;
    class BackgroundRead;
    static FileContent readFile(const std::string& name);
    bool loadFile(const std::string& name);
    bool readInBackground(const std::string& name);  // false when no thread takes it
    bool showFile(const FileContent& content);
    bool take(engine::GLTexture color, engine::GLTexture mask, engine::PixelFormat format, u32 width, u32 height,
              engine::Size contentSize);

    engine::PixelFormat alphaFormat_;
    engine::PixelFormat pixelFormat_ = engine::PixelFormat::RGBA8888;
    engine::GLTexture::Parameters parameters_;
    engine::GLTexture color_;
    engine::GLTexture mask_;
    engine::Ref<engine::Program> program_;
    u32 pow2Width_ = 0;
    u32 pow2Height_ = 0;
    engine::Size contentSize_;
    float maxS_ = 0;
    float maxT_ = 0;
    bool live_ = true;  // false between unload() and reload()

    CreateInfo made_;
    KXTexture2DListener* loader_ = nullptr;
    std::shared_ptr<CCTexture2DExt*> awaited_;  // what a background load looks for when it's done
};
