#include "engine/nodes/texture_cache.h"

namespace engine {
namespace {

// Without an owner at the end of the process: by then there is no GL to delete textures from.
TextureCache* theCache = nullptr;

}  // namespace

TextureCache& TextureCache::shared() {
    if (!theCache) theCache = new TextureCache;
    return *theCache;
}

TextureCache* TextureCache::installed() { return theCache; }

void TextureCache::install(TextureCache* cache) {
    if (cache) cache->retain();
    if (theCache) theCache->release();
    theCache = cache;
}

Texture* TextureCache::addImage(const std::string& file) {
    if (Texture* known = textureForKey(file)) return known;
    Texture* const texture = Texture::fromFile(file);
    if (texture) textures_[file] = texture;
    return texture;
}

Texture* TextureCache::textureForKey(const std::string& file) const {
    const auto found = textures_.find(file);
    return found == textures_.end() ? nullptr : found->second.get();
}

void TextureCache::removeUnusedTextures() {
    std::erase_if(textures_, [](const auto& entry) { return entry.second->retainCount() == 1; });
}

void TextureCache::removeAllTextures() { textures_.clear(); }

}  // namespace engine
