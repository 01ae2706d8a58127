/*
 * Puts the program's own texture cache in the engine's place for it and makes sprites from the
 * textures it keeps. Decoding of files and texts is left to KXTexture2DManager.
 */
#include "VarskMobileCom/Ui/base_ui/texture_cache.h"

#include "engine/base/message_box.h"
#include "engine/nodes/sprite.h"
#include "kxtek/texture/texture_2d_manager.h"

KXTextureCache* KXTextureCache::sharedTextureCache() {
    // The cast fails when no cache is installed and when it is a plain one of the engine; both
    // lead to a new cache.
    if (auto* const present = dynamic_cast<KXTextureCache*>(installed())) return present;
    const auto cache = engine::Ref<KXTextureCache>::adopt(new KXTextureCache);
    install(cache.get());
    // The local reference ends here, so the pointer lives on by the one that install holds.
    return cache.get();
}

engine::Sprite* KXTextureCache::getSpriteByName(const std::string& file) {
    engine::Texture* const texture = addImage(file);
    return texture ? engine::Sprite::create(texture) : nullptr;
}

engine::Sprite* KXTextureCache::getSpriteByName(const std::string& file, const engine::Rect& rect) {
    if (engine::Texture* const texture = addImage(file)) return engine::Sprite::create(texture, rect);
    engine::assertionFailed("VarskMobileCom/Ui/base_ui/UITextureCache", __func__, __LINE__);
    return engine::Sprite::create();
}

engine::Ref<engine::Image> KXTextureCache::createCCImage(const std::string& file) {
    return KXTexture2DManager::getInstance()->createCCImage(file);
}

engine::Ref<engine::Image> KXTextureCache::createCCImage(const std::string& text, const engine::TextStyle& style) {
    return KXTexture2DManager::getInstance()->createCCImage(text, style);
}
