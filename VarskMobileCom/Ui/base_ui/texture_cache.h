#pragma once

#include <string>

#include "engine/gl/image.h"
#include "engine/nodes/texture_cache.h"

namespace engine {
class Sprite;
}  // namespace engine

/// The texture cache of the whole program: once it is installed, every texture that is loaded by its file name is kept
/// here.
class KXTextureCache : public engine::TextureCache {
  public:
    /// Installs the cache on first use. Call it at launch: a plain cache that the engine made before gives way, and its
    /// textures are loaded again when they are next asked for.
    static KXTextureCache* sharedTextureCache();

    // In the pool.
    [[nodiscard]] engine::Sprite* getSpriteByName(const std::string& file);  // null when it can't be loaded
    /// A piece of the picture. A file that can't be loaded is a mistake of the caller, who gets an empty sprite.
    [[nodiscard]] engine::Sprite* getSpriteByName(const std::string& file, const engine::Rect& rect);

    /// Decodes a file, JPEG for ".jpg" and ".jpeg", else PNG. Null when it can't be read; one that is damaged shows in
    /// a message box.
    [[nodiscard]] static engine::Ref<engine::Image> createCCImage(const std::string& file);
    /// Draws a text; null when there is nothing to show.
    [[nodiscard]] static engine::Ref<engine::Image> createCCImage(const std::string& text,
                                                                  const engine::TextStyle& style);

    // Only kept: nothing in the game calls these, nor does the cache make the call.
    using ManageCallBack = void (*)(void*);
    void setTextureMangeCallBack(ManageCallBack call) { manage_ = call; }
    [[nodiscard]] ManageCallBack getTextureMangeCallBack() const { return manage_; }

  private:
    ManageCallBack manage_ = nullptr;
};
