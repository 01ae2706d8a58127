#pragma once

#include <string>

#include "Classes/device/sdk_bridges.h"
#include "engine/nodes/layer.h"
#include "engine/run/touch_dispatcher.h"

/// Shows one film over the whole screen, takes all touches meanwhile, and goes on to the update scene.
class PlayCGScene : public engine::Scene, public engine::TouchEventListener, public Sdk2GameBridge_KeyAction {
  public:
    static PlayCGScene* scene();  // in the pool
    ~PlayCGScene() override;

    /// Before the scene enters. Without a film it waits for the platform to report the end of one.
    void PlayCGWithFile(const std::string& file) { file_ = file; }
    void setFlagCanSkip(bool canSkip) { canSkip_ = canSkip; }

    /// The whole window, as the platform's player counts it.
    [[nodiscard]] static engine::Rect filmPlace();

    /// Whether the game was never started on this device. With `create` this start counts from now on.
    static bool isTheFirstTimes(bool create);

    void onEnter() override;
    bool onTouchDown(engine::Touch* /*touch*/) override { return true; }
    bool onTouchUp(engine::Touch* /*touch*/) override { return true; }
    void actionOK() override;
    void actionSkill(int /*value*/) override {}

    // Only kept: nothing in the game calls these.
    [[nodiscard]] bool getFlagCanSkip() const { return canSkip_; }
    void removeLable(float /*dt*/) { removeChildByTag(kLabelTag); }

  private:
    static constexpr int kLabelTag = 1001;

    PlayCGScene();
    void endWithoutFilm(float) { actionOK(); }

    std::string file_;
    bool canSkip_ = true;
};
