#pragma once

#include "engine/base/geometry.h"
#include "engine/run/application.h"
#include "kxtek/texture/yq_texture_manager.h"

/// Launches the game and follows its life.
class AppDelegate : public engine::Application {
  public:
    AppDelegate();

    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
    void onFrame() override;
    void applicationWillTerminate() override;

    /// The design that a screen shows: 960 x 640, longer on the side on which the screen is.
    [[nodiscard]] static engine::Size viewSizeFor(const engine::Size& screen);

  private:
    YQTextureManager textures_;  // the registry, before there is any texture
};
