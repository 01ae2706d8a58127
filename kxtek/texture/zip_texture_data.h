#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"

class CCTextureATC;
class CCTextureETC;
class CCTexturePVREX;

/// A texture file in a form that goes to GL as it is: decoded, waiting for its upload.
class ZipTextureData {
  public:
    /// By the exact ending of the name: ".kxr" for packed containers, ".pvr". Any scheme of loadData. Null for other
    /// names and when the file is missing or damaged.
    [[nodiscard]] static std::unique_ptr<ZipTextureData> createZipTextureDataWithFile(const std::string& path);
    virtual ~ZipTextureData() = default;

    virtual bool deTextureData(std::string data) = 0;
    /// Uploads colour and mask, once. False when the device doesn't take the format. Without a GL context nothing
    /// happens and it is true: textures load again when there is one.
    bool upload(engine::GLTexture& color, engine::GLTexture& mask);
    virtual bool initZipTexture(engine::GLTexture& texture) = 0;
    virtual bool initZMaskData(engine::GLTexture&) { return false; }

    // The content, and the texture in GL with sides that are powers of two.
    [[nodiscard]] u32 getWidth() const { return width_; }
    [[nodiscard]] u32 getHeight() const { return height_; }
    [[nodiscard]] u32 getPiW() const { return piWidth_; }
    [[nodiscard]] u32 getPiH() const { return piHeight_; }
    [[nodiscard]] bool hasAlpha() const { return hasAlpha_; }
    [[nodiscard]] bool hasZMask() const { return hasZMask_; }
    [[nodiscard]] engine::PixelFormat getPixelFormat() const { return pixelFormat_; }

  protected:
    u32 width_ = 1;
    u32 height_ = 1;
    u32 piWidth_ = 1;
    u32 piHeight_ = 1;
    bool hasAlpha_ = false;
    bool hasZMask_ = false;
    engine::PixelFormat pixelFormat_ = engine::PixelFormat::RGBA8888;
};

/// The head of a packed container. Entries point into the data that it was read from.
struct KXTextureHeader {
    struct Entry {
        std::string tag;
        const u8* data;
        u32 size;
    };
    /// False for other data, and when an entry runs past the end.
    bool init(const char* data, int length);

    u32 width = 0;
    u32 height = 0;
    bool hasAlpha = false;
    std::vector<Entry> entries;
};

/// A packed container: whole texture files of several formats, of which the first that can be read counts. ETC1 keeps
/// colour and alpha in two entries.
class KXTextureData : public ZipTextureData {
  public:
    KXTextureData();
    ~KXTextureData() override;
    /// Inflates the file first.
    bool unzipKXRTextureData(const char* file, u32 length);
    bool deTextureData(std::string data) override;
    bool initZipTexture(engine::GLTexture& texture) override;
    bool initZMaskData(engine::GLTexture& texture) override;
    void releaseAll();

  private:
    bool decode(const KXTextureHeader::Entry& entry);

    std::string data_;
    std::unique_ptr<CCTexturePVREX> pvr_;
    std::unique_ptr<CCTextureATC> atc_;
    std::unique_ptr<CCTextureETC> etcColour_;
    std::unique_ptr<CCTextureETC> etcAlpha_;
};

/// A plain PVR file. It uploads once.
class TextureData_PVR : public ZipTextureData {
  public:
    TextureData_PVR();
    ~TextureData_PVR() override;
    bool deTextureData(std::string data) override;
    bool initZipTexture(engine::GLTexture& texture) override;

  private:
    std::string data_;
    std::unique_ptr<CCTexturePVREX> pvr_;
};
