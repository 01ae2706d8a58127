#pragma once

#include <memory>
#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/color.h"
#include "kxtek/texture/texture_2d_ext.h"

/// A picture to draw with KXGraphics: a texture and, but for wrap(), its owner.
class KXImage {
  public:
    /// Leaves the texture to its owner, who keeps it longer than the image. Null for null.
    [[nodiscard]] static std::unique_ptr<KXImage> wrap(CCTexture2DExt* texture);
    /// Null when the file can't be loaded.
    [[nodiscard]] static std::unique_ptr<KXImage> createFromFile(const std::string& path);
    explicit KXImage(std::unique_ptr<CCTexture2DExt> texture);

    [[nodiscard]] u32 getWidth() const { return texture_->getContentW(); }
    [[nodiscard]] u32 getHeight() const { return texture_->getContentH(); }
    [[nodiscard]] u64 getMemSize() const { return texture_->getMemory(); }  // bytes
    [[nodiscard]] CCTexture2DExt* getTexture2D() const { return texture_; }

    // Only kept: nothing in the game calls these.
    /// Filled with one colour. Null for a size that no texture has.
    [[nodiscard]] static std::unique_ptr<KXImage> createWithSize(int width, int height, const Color& color);
    /// White text; from 1 on, `outline` is the outline value of labels and `color` the outline's. Null when there is
    /// nothing to show.
    [[nodiscard]] static std::unique_ptr<KXImage> createWithText(const std::string& text, const std::string& font,
                                                                 float size, bool antiAlias, int outline,
                                                                 const Color& color);
    /// Frees the GL texture until reload().
    void unload() { texture_->unload(); }
    void reload() { texture_->reload(); }

  private:
    explicit KXImage(CCTexture2DExt* texture) : texture_(texture) {}

    std::unique_ptr<KXTexture2DListener> filler_;  // outlives the texture, which asks it for its content
    std::unique_ptr<CCTexture2DExt> own_;
    CCTexture2DExt* texture_;  // never null
};
