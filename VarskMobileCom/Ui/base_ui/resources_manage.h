#pragma once

#include <string>

#include "engine/base/geometry.h"

namespace engine {
class Sprite;
}  // namespace engine

/// Where UI code gets its sprites from. They come from the pool, their textures from KXTextureCache.
///
/// The limits are those that the game sets at launch; nothing here is refused or thrown away for them.
class UIResourcesManage {
  public:
    /// Made on first use; whoever ends the program deletes it.
    static UIResourcesManage* sharedResManage();
    virtual ~UIResourcesManage();
    UIResourcesManage(const UIResourcesManage&) = delete;
    UIResourcesManage& operator=(const UIResourcesManage&) = delete;

    void setMaxMemory(int mebibytes) { maxMemory_ = mebibytes * 1048576; }
    void setReleaseProportion(char /*percent*/) {}  // nothing is released by it
    /// Whether another texture may be loaded.
    [[nodiscard]] bool checkMemory(bool /*force*/) const { return true; }
    static void textureManage(void*) {}

    /// Null when the file can't be loaded.
    [[nodiscard]] static engine::Sprite* spriteWithFile(const std::string& file, bool force = false);
    /// A piece of the picture; an empty sprite when the file can't be loaded.
    [[nodiscard]] static engine::Sprite* spriteWithFile(const std::string& file, const engine::Rect& rect,
                                                        bool force = false);
    /// Null when no sheet with the frame is loaded.
    [[nodiscard]] static engine::Sprite* spriteWithFrameName(const std::string& frame, bool force = false);
    static void addSpriteFramesWithFile(const std::string& plist, const std::string& textureFile);
    static void removeSpriteFramesFromFile(const std::string& plist);

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int getMaxMemory() const { return maxMemory_; }  // bytes

  private:
    UIResourcesManage();

    int maxMemory_ = 0;
};
