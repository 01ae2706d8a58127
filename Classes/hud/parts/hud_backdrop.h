#pragma once

#include <array>

#include "Classes/hud/parts/hud_nodes.h"

/// What lies between the HUD and open panels: a picture that drifts to the left, or a dim one. What has faded out isn't
/// drawn.
class HudBackdrop : public HudPart {
  public:
    explicit HudBackdrop(MainUI& hud);

    void moveBKAdaptation(bool show);
    void bkFadeAction(bool show);

  private:
    engine::Sprite* addCover(const std::string& picture, int z, int tag);
    void bkMoveActionTick(float dt);

    // Read with the map: the frame in which a panel opens has enough to do.
    const engine::Ref<engine::Sprite> drift_;
    // Made when they are first needed.
    std::array<engine::Sprite*, 2> bkMoveSprites_{};  // side by side
    engine::Sprite* bkMaskSprite_ = nullptr;
};
