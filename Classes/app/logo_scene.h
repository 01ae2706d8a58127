#pragma once

#include "Classes/device/sdk_bridges.h"
#include "engine/nodes/layer.h"

namespace engine {
class Sprite;
}  // namespace engine

enum LOGOSTATE {
    LOGOSTATE_PICTURE = 0,          // the notice picture
    LOGOSTATE_VIDEO = 1,            // the channel's picture goes, the notice picture comes
    LOGOSTATE_NEXT = 2,             // on to the version scene
    LOGOSTATE_CHANNEL_PICTURE = 3,  // that of the shop that the game was installed from
    LOGOSTATE_NONE = 4,
};

/// The first scene: one or two pictures, for some seconds. Which ones, and how long the platform's SDK needs before, is
/// a matter of the channel code.
class LogoScene : public engine::Layer, public Sdk2GameBridge_KeyAction {
  public:
    /// In the pool, with the layer.
    static engine::Scene* scene();
    LogoScene();
    ~LogoScene() override;

    void changeLogoState(LOGOSTATE state);
    [[nodiscard]] static int getInfoToIni();  // seconds for the SDK

    inline static bool sdkFinish = false;  // it has had them, in this run of the program

    void onEnterTransitionDidFinish() override;
    void actionOK() override { changeLogoState(LOGOSTATE_PICTURE); }
    void actionSkill(int /*value*/) override {}

  private:
    void step(float dt);
    void showLogoPicture();
    void showTencentPic();
    void showLogoVideo();
    static void showOtherScene();
    engine::Sprite* showPicture(const char* file);

    inline static float sdkTime_ = 0;  // seconds that the SDK has had

    float elapsed_ = 0;  // seconds since then
    LOGOSTATE state_ = LOGOSTATE_NONE;
};
