#pragma once

#include <vector>

#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"

/// Reads PVR files, versions 2 and 3. It points into the caller's data, which must live until the upload.
class CCTexturePVREX {
  public:
    /// False when the data is no such file, has a pixel format we don't know, or ends before its last level does.
    bool decodePVRTexture(const u8* data, u32 length);  // version 2: only sides that are powers of two

    /// All levels. False when GL refuses one, as it does with compressed pictures on a device that lacks the format.
    bool createTexture(engine::GLTexture& texture) const;

    [[nodiscard]] u32 getWidth() const { return width_; }
    [[nodiscard]] u32 getHeight() const { return height_; }
    [[nodiscard]] engine::PixelFormat getFormat() const;
    [[nodiscard]] bool getHasAlpha() const { return hasAlpha_; }

    /// How a format lies in the file.
    struct Layout;

    // Only kept: nothing in the game calls these.
    bool decodekPVRv3Texture(const u8* data, u32 length);
    [[nodiscard]] std::size_t levelCount() const { return levels_.size(); }

  private:
    struct Level {
        const u8* data;
        u32 size;
    };
    bool findLevels(const u8* data, u32 length, u32 most);

    u32 width_ = 0;
    u32 height_ = 0;
    bool hasAlpha_ = false;
    const Layout* layout_ = nullptr;
    std::vector<Level> levels_;
};
