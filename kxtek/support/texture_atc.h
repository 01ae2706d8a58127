#pragma once

#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"

/// Reads ATC pictures in DDS files. It points into the caller's data, which must live until the upload.
class CCTextureATC {
  public:
    bool initialize(const u8* data, u32 length);
    /// One level. False on a device that lacks the format.
    bool createATCTexture(engine::GLTexture& texture) const;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool getHasAlpha() const { return hasAlpha_; }

  private:
    bool hasAlpha_ = false;
    int width_ = 0;
    int height_ = 0;
    GLenum format_ = 0;
    const u8* pixels_ = nullptr;
    u32 size_ = 0;
};
