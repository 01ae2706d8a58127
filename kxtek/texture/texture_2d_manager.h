#pragma once

#include <string>

#include "engine/base/object.h"
#include "engine/gl/image.h"
#include "engine/gl/state.h"
#include "kxtek/base/int_types.h"

class CCTexture2DExt;

/// Knows every texture of the drawing classes and the packed formats that the device takes.
class KXTexture2DManager {
  public:
    /// The one registry: the object made last, or a plain one on first use.
    static KXTexture2DManager* getInstance();
    KXTexture2DManager();
    virtual ~KXTexture2DManager();
    KXTexture2DManager(const KXTexture2DManager&) = delete;
    KXTexture2DManager& operator=(const KXTexture2DManager&) = delete;

    /// The file to read in place of this one; here the same.
    [[nodiscard]] virtual std::string redirectTextureFile(const std::string& path);
    /// For a new GL context.
    virtual void reloadAllTextures();

    // For textures: they add and remove themselves.
    void addTexture(CCTexture2DExt* texture);
    void removeTexture(CCTexture2DExt* texture);
    [[nodiscard]] u64 allTexMemSize() const;

    /// Decodes a picture file, JPEG for ".jpg" and ".jpeg", else PNG. Null when it can't be read; one that is damaged
    /// shows in a message box.
    [[nodiscard]] engine::Ref<engine::Image> createCCImage(const std::string& path);
    /// Draws a text; null when there is nothing to show.
    [[nodiscard]] engine::Ref<engine::Image> createCCImage(const std::string& text, const engine::TextStyle& style);

    /// Asks GL once; before that the answers are no.
    void listSupportCompressedFormats();
    [[nodiscard]] static bool isSupportPVR();

    // All of them ordinary blending.
    [[nodiscard]] static engine::gl::Blend getOpacityBlend();
    [[nodiscard]] static engine::gl::Blend getTransparentBlend() { return getOpacityBlend(); }
    [[nodiscard]] static engine::gl::Blend getEffectBlend() { return getOpacityBlend(); }

    // Only kept: nothing in the game calls these.
    virtual void onMemWarning(u16 level);
    virtual void unloadAllTextures();
    /// Logs the red channel, column by column.
    static void printHexCCImage(const engine::Image& image);
    [[nodiscard]] static bool isSupportATC();
    [[nodiscard]] static bool isSupportS3TC();
    [[nodiscard]] static bool isSupportETC();
};
