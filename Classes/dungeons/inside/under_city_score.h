#pragma once

#include "Classes/ui/kit/steady_panel.h"

class UnderCityScoreResponse;

/// What a cleared dungeon has brought. After ten seconds, or at a tap, the hero leaves it. The HUD is hidden meanwhile.
class UnderCityScore : public SteadyPanel {
  public:
    /// In the pool; null without its layout.
    static UnderCityScore* node(const UnderCityScoreResponse& score);

    bool init() override;
    void onEnter() override;
    void onExit() override;

  private:
    static void showMainUI(bool visible);
    void rotateSprite(const char* name, float degrees) const;
    void showPortrait() const;
    void show(const UnderCityScoreResponse& score) const;
    void leave();
};
