/*
 * Applies context reloads, unloading and memory counts to one process-wide set of textures, and
 * decodes or draws the pictures they are filled from. The set belongs to no manager object, so
 * replacing the registry neither loses nor moves a texture. Everything that touches the set takes
 * its lock. The answers about packed formats are also shared by all managers and stay false until
 * the GL extension string has been read.
 */
#include "kxtek/texture/texture_2d_manager.h"

#include <mutex>
#include <numeric>
#include <set>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/image_file.h"
#include "kxtek/base/locks.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/load_data.h"
#include "kxtek/texture/texture_2d_ext.h"

namespace {

/// Whichever manager is the registry, the textures stay the same.
struct Textures {
    // forEachTexture holds this while the textures run their own code. A texture made or deleted
    // in there calls addTexture or removeTexture on the same thread, so the lock must let its
    // holder in again.
    ReentrantLock lock;
    std::set<CCTexture2DExt*> all;
};
Textures& textures() {
    static auto* const known = new Textures;  // textures die until the very end
    return *known;
}

KXTexture2DManager* registry = nullptr;

/// A texture that is made or goes meanwhile does no harm.
void forEachTexture(void (CCTexture2DExt::*act)()) {
    const std::lock_guard lock(textures().lock);
    // The walk goes over a copy, since erasing from the set would invalidate an iterator into it.
    // The lookup before each call skips a texture deleted by an earlier one; a texture added
    // during the walk normally has to wait for the next walk.
    const std::vector<CCTexture2DExt*> all(textures().all.begin(), textures().all.end());
    for (CCTexture2DExt* texture : all)
        if (textures().all.count(texture)) (texture->*act)();
}

struct Formats {
    bool probed = false;
    bool pvr = false;
    bool atc = false;
    bool s3tc = false;
    bool etc = false;
};
Formats formats;

}  // namespace

KXTexture2DManager* KXTexture2DManager::getInstance() {
    if (!registry) {
        // The plain manager is made at most once, and its constructor already sets the registry.
        // The assignment below matters later: when a manager that replaced it has been destroyed,
        // the registry is null and the same plain one is put back.
        static auto* const plain = new KXTexture2DManager;
        registry = plain;
    }
    return registry;
}

KXTexture2DManager::KXTexture2DManager() { registry = this; }

KXTexture2DManager::~KXTexture2DManager() {
    // Only the current registry clears the pointer. With A made before B, destroying A leaves B in
    // charge; destroying B leaves null, not A.
    if (registry == this) registry = nullptr;
}

std::string KXTexture2DManager::redirectTextureFile(const std::string& path) { return path; }

void KXTexture2DManager::onMemWarning(u16) {}

void KXTexture2DManager::reloadAllTextures() { forEachTexture(&CCTexture2DExt::reloadContext); }
void KXTexture2DManager::unloadAllTextures() { forEachTexture(&CCTexture2DExt::unload); }

void KXTexture2DManager::addTexture(CCTexture2DExt* texture) {
    const std::lock_guard lock(textures().lock);
    textures().all.insert(texture);
}

void KXTexture2DManager::removeTexture(CCTexture2DExt* texture) {
    const std::lock_guard lock(textures().lock);
    textures().all.erase(texture);
}

u64 KXTexture2DManager::allTexMemSize() const {
    const std::lock_guard lock(textures().lock);
    // The u64 start value makes the whole sum 64 bits wide. The lock is held throughout, so no
    // texture can leave the set while it is being asked.
    return std::accumulate(textures().all.begin(), textures().all.end(), u64{0},
                           [](u64 sum, const CCTexture2DExt* texture) { return sum + texture->getMemory(); });
}

engine::Ref<engine::Image> KXTexture2DManager::createCCImage(const std::string& path) {
    const LoadedFile file(path);
    // A file that can't be read is only logged, while one that is read but not decoded is shown to
    // the user. Callers get null in both cases.
    if (!file) {
        engine::logWarning("no picture %s", path.c_str());
        return nullptr;
    }
    auto image = engine::decodeImageFile(path, reinterpret_cast<const u8*>(file.data()), file.size());
    if (!image) engine::messageBox(path, "initWithImageData failed");
    return image;
}

engine::Ref<engine::Image> KXTexture2DManager::createCCImage(const std::string& text, const engine::TextStyle& style) {
    return engine::Ref<engine::Image>::adopt(engine::Image::fromText(text, style));
}

void KXTexture2DManager::printHexCCImage(const engine::Image& image) {
    for (int x = 0; x < image.width(); ++x) {
        std::string column;
        for (int y = 0; y < image.height(); ++y) {
            char hex[4];
            // Pixels are four bytes each, row after row: in a picture 10 wide, x = 3 and y = 2
            // give (2 * 10 + 3) * 4 = 92. A byte prints as two characters, padded with a space, so
            // hex has room for it and the final zero.
            std::snprintf(hex, sizeof hex, "%2x", image.pixels()[(std::size_t(y) * image.width() + x) * 4]);
            column += hex;
        }
        engine::logDebug("%s", column.c_str());
    }
}

void KXTexture2DManager::listSupportCompressedFormats() {
    // Call this with a GL context current: glGetString gives null without one, and since the flag
    // is set before asking, the answers would then stay false.
    if (formats.probed) return;
    formats.probed = true;
    const auto* const names = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    const std::string extensions = names ? names : "";
    engine::logDebug("GL_EXTENSIONS:\n%s", stringReplace(extensions, " ", "\n").c_str());
    const auto has = [&extensions](const char* name) { return extensions.find(name) != std::string::npos; };
    formats.pvr = has("GL_IMG_texture_compression_pvrtc");
    // The format goes by two extension names, and either one is enough.
    formats.atc = has("GL_ATI_texture_compression_atitc") || has("GL_AMD_compressed_ATC_texture");
    formats.s3tc = has("GL_EXT_texture_compression_s3tc");
    formats.etc = has("GL_OES_compressed_ETC1_RGB8_texture");
    const auto answer = [](bool yes) { return yes ? "YES" : "NO"; };
    engine::logInfo("\tisSupportPVR  : %s", answer(formats.pvr));
    engine::logInfo("\tisSupportATC  : %s", answer(formats.atc));
    engine::logInfo("\tisSupportS3TC : %s", answer(formats.s3tc));
    engine::logInfo("\tisSupportETC  : %s", answer(formats.etc));
}

bool KXTexture2DManager::isSupportPVR() { return formats.pvr; }
bool KXTexture2DManager::isSupportATC() { return formats.atc; }
bool KXTexture2DManager::isSupportS3TC() { return formats.s3tc; }
bool KXTexture2DManager::isSupportETC() { return formats.etc; }

// Source colour times alpha plus target times the rest: 200 at alpha 0.5 over 100 gives 150.
engine::gl::Blend KXTexture2DManager::getOpacityBlend() { return {GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA}; }
