/*
 * Fills a table of named texture pieces from sheet descriptions and looks them up by name. Each
 * entry remembers its plist, so that a sheet's frames can be removed together. The frames of a
 * sheet share one texture, which each of them holds.
 */
#include "engine/nodes/sprite_frame.h"

#include <cstdio>

#include "engine/base/log.h"
#include "engine/nodes/plist.h"
#include "engine/nodes/texture_cache.h"

namespace engine {

SpriteFrameCache& SpriteFrameCache::shared() {
    static auto* const cache = new SpriteFrameCache;  // its textures must not outlive GL
    return *cache;
}

bool SpriteFrameCache::addSpriteFrames(const std::string& plist, const std::string& textureFile) {
    Texture* const texture = TextureCache::shared().addImage(textureFile);
    // The description is read only once the texture is there.
    const auto sheet = texture ? Plist::read(plist) : std::nullopt;
    if (!sheet) return false;
    const Plist* const frames = sheet->find("frames");
    if (!frames) {
        logError("sprite frames: %s has no frames", plist.c_str());
        return false;
    }
    for (const Plist::Entry& frame : frames->entries()) {
        Rect rect;
        // "{{2,4},{32,16}}" gives origin (2, 4) and size 32 by 16. Fewer than four numbers skip
        // this frame, while the rest of the sheet still loads.
        if (std::sscanf(frame.value.text("frame").c_str(), "{{%f,%f},{%f,%f}}", &rect.origin.x, &rect.origin.y,
                        &rect.size.width, &rect.size.height) != 4) {
            logError("sprite frames: %s has no rectangle for %s", plist.c_str(), frame.key.c_str());
            continue;
        }
        // A name that is taken stays with its first sheet, and removing the later sheet doesn't
        // touch it.
        frames_.try_emplace(frame.key, Entry{SpriteFrame::create(texture, rect), plist});
    }
    return true;
}

void SpriteFrameCache::removeSpriteFrames(const std::string& plist) {
    std::erase_if(frames_, [&plist](const auto& entry) { return entry.second.plist == plist; });
}

SpriteFrame* SpriteFrameCache::frameByName(const std::string& name) const {
    const auto found = frames_.find(name);
    // The table keeps the reference; a caller that needs the frame beyond its removal must hold
    // it.
    return found == frames_.end() ? nullptr : found->second.frame.get();
}

}  // namespace engine
