#pragma once

#include <string>

#include "engine/base/geometry.h"

namespace engine {
class Sprite;
}  // namespace engine

/// Where UI code gets its sprites from. They come from the pool, their textures from KXTextureCache.
class UIResourcesManage {
  public:
    /// Null when the file can't be loaded.
    [[nodiscard]] static engine::Sprite* spriteWithFile(const std::string& file);
    /// A piece of the picture; an empty sprite when the file can't be loaded.
    [[nodiscard]] static engine::Sprite* spriteWithFile(const std::string& file, const engine::Rect& rect);
    /// Null when no sheet with the frame is loaded.
    [[nodiscard]] static engine::Sprite* spriteWithFrameName(const std::string& frame);
    static void addSpriteFramesWithFile(const std::string& plist, const std::string& textureFile);
    static void removeSpriteFramesFromFile(const std::string& plist);

    // Only kept: nothing in the game calls these, and the limits change nothing.
    [[nodiscard]] static UIResourcesManage* sharedResManage();
    void setMaxMemory(int mebibytes) { maxMemory_ = mebibytes * 1048576; }
    [[nodiscard]] int getMaxMemory() const { return maxMemory_; }  // bytes
    void setReleaseProportion(char /*percent*/) {}
    [[nodiscard]] bool checkMemory(bool /*force*/) const { return true; }
    static void textureManage(void*) {}

  private:
    int maxMemory_ = 0;
};
