#pragma once

#include "engine/nodes/layer.h"
#include "engine/run/touch.h"

/// The publication notice that the law asks for. It stays until the screen is touched; then the opening film follows.
class VersionScene : public engine::Layer, public engine::TargetedTouchDelegate {
  public:
    /// In the pool, with the layer.
    static engine::Scene* scene();
    ~VersionScene() override;

    static void showOtherScene();

    void onEnterTransitionDidFinish() override;
    void onExit() override;
    bool ccTouchBegan(engine::Touch* touch) override;

  private:
    VersionScene() { addText(); }
    void addText();
};
