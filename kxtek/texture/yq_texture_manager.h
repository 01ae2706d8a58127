#pragma once

#include "kxtek/texture/texture_2d_manager.h"

/// The game's registry of textures: it reads "bag.etc.kxr" in place of "bag.png" where that exists. Make one at launch,
/// before any texture.
///
/// It also tells the resource download which set of textures to fetch. Names below belong to the writable folder.
class YQTextureManager : public KXTexture2DManager {
  public:
    [[nodiscard]] std::string redirectTextureFile(const std::string& path) override;

    [[nodiscard]] static std::string getDownloadResourceDir() { return "res_etc/"; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static std::string getResType() { return "ETC"; }
    static void setIsFullVersion(int flag);
    [[nodiscard]] static int getFullVersion();  // 0 at start
    /// What the update manifest says: 1 for the small set, 0 for the full one, 2 without a manifest.
    [[nodiscard]] static int isTinyConfigFile();
    /// 1 when the device keeps to the small set. Without a manifest the free space decides: where the waiting patches
    /// don't fit their list is deleted, else it becomes the manifest.
    static int checkIsTinyRes();
};
