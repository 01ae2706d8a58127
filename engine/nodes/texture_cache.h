#pragma once

#include <string>
#include <unordered_map>

#include "engine/gl/texture.h"

namespace engine {

/// Textures by file name, kept until they are dropped. GL thread.
class TextureCache : public Object {
  public:
    /// The process's cache, made on first use. The library above installs its own kind before that.
    static TextureCache& shared();
    [[nodiscard]] static TextureCache* installed();  // null before the first use
    static void install(TextureCache* cache);        // takes a reference; null drops the cache

    /// Loads the file or returns what is there; null when it can't be loaded.
    [[nodiscard]] Texture* addImage(const std::string& file);
    [[nodiscard]] Texture* textureForKey(const std::string& file) const;
    /// Textures still shown live on until their last holder lets go.
    void removeUnusedTextures();
    void removeAllTextures();
    [[nodiscard]] std::size_t count() const { return textures_.size(); }

  private:
    std::unordered_map<std::string, Ref<Texture>> textures_;
};

}  // namespace engine
