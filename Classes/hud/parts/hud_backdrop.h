#pragma once

#include <array>

#include "Classes/hud/parts/hud_nodes.h"

/// What lies between the HUD and open panels: a picture that drifts to the left, or a dim one. What has faded out isn't
/// drawn.
class HudBackdrop : public HudPart {
  public:
    using HudPart::HudPart;

    void moveBKAdaptation(bool show);
    void bkFadeAction(bool show);

  private:
    engine::Sprite* addCover(const std::string& picture, int z, int tag);
    void bkMoveActionTick(float dt);

    // Made when they are first needed.
    std::array<engine::Sprite*, 2> bkMoveSprites_{};  // side by side
    engine::Sprite* bkMaskSprite_ = nullptr;
};
