#pragma once

#include <string>
#include <unordered_map>

#include "engine/gl/texture.h"

namespace engine {

/// A named piece of a texture, in pixels from the top left.
class SpriteFrame : public Object {
  public:
    SpriteFrame(Texture* texture, const Rect& rect) : texture_(texture), rect_(rect) {}
    static SpriteFrame* create(Texture* texture, const Rect& rect) {
        return autoreleased(new SpriteFrame(texture, rect));
    }

    [[nodiscard]] Texture* getTexture() const { return texture_.get(); }
    [[nodiscard]] const Rect& getRect() const { return rect_; }

  private:
    Ref<Texture> texture_;
    Rect rect_;
};

/// Frames by name, from sheet descriptions: a plist whose "frames" dictionary gives each name its "frame"
/// text "{{x,y},{width,height}}".
class SpriteFrameCache {
  public:
    static SpriteFrameCache& shared();

    /// Adds the sheet's frames; names already there stay. False, with a log line, when a file can't be read.
    bool addSpriteFrames(const std::string& plist, const std::string& textureFile);
    void removeSpriteFrames(const std::string& plist);
    void removeAll() { frames_.clear(); }
    [[nodiscard]] SpriteFrame* frameByName(const std::string& name) const;  // null when missing

  private:
    struct Entry {
        Ref<SpriteFrame> frame;
        std::string plist;
    };
    std::unordered_map<std::string, Entry> frames_;
};

}  // namespace engine
