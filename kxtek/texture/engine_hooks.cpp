/*
 * Hands this layer's loaders to the engine through its global hooks, which installKxtekHooks sets
 * and the two functions before it serve. To fill a texture, a late picture is tried first and a
 * packed one second; false means that neither took the file.
 */
#include "kxtek/texture/engine_hooks.h"

#include "engine/base/log.h"
#include "engine/files/package.h"
#include "engine/gl/state.h"
#include "engine/gl/texture.h"
#include "engine/nodes/ime.h"
#include "kxtek/files/load_data.h"
#include "kxtek/texture/late_pictures.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "kxtek/texture/zip_texture_data.h"
#include "kxtek/ui/text/next_input.h"

namespace {

std::optional<engine::Bytes> readByScheme(const std::string& name) {
    const LoadedFile file(name);
    if (file) return engine::Bytes(file.data(), file.data() + file.size());
    engine::logWarning("no file %s", name.c_str());
    return std::nullopt;
}

/// Late and packed pictures for the textures of sprites.
bool fillTexture(std::string& fileName, engine::Texture& texture) {
    // The name is changed for the caller too, even when false comes back.
    fileName = KXTexture2DManager::getInstance()->redirectTextureFile(fileName);
    if (fillLater(fileName, texture)) return true;
    const auto data = ZipTextureData::createZipTextureDataWithFile(fileName);
    engine::GLTexture color;
    engine::GLTexture mask;
    if (!data || !data->upload(color, mask)) return false;
    const auto size = [](u32 width, u32 height) {
        return engine::Size{static_cast<float>(width), static_cast<float>(height)};
    };
    // The stored size, which may include padding, goes first and the size of the content second.
    texture.setContent(std::move(color), std::move(mask), size(data->getPiW(), data->getPiH()),
                       size(data->getWidth(), data->getHeight()));
    return true;
}

}  // namespace

void installKxtekHooks() {
    // These hooks are plain assignments of the same functions, so their order doesn't matter.
    engine::setFileReader(readByScheme);
    engine::setTextureFiller(fillTexture);
    engine::gl::onDefaultsSet = [] { KXTexture2DManager::getInstance()->listSupportCompressedFormats(); };
    engine::ImeDispatcher::goToNextField = focusNextInput;
    engine::onTexturesReloaded = [] { KXTexture2DManager::getInstance()->reloadAllTextures(); };
}
