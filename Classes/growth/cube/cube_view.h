#pragma once

#include "Classes/growth/cube/magic_cube_data.h"
#include "Classes/ui/kit/widget.h"
#include "engine/nodes/digit_label.h"

/// What the cube's panel shows and animates on its layout, which outlives the view.
class CubeView {
  public:
    explicit CubeView(Widget surface);

    /// Numbers that have changed roll to their new values.
    void resetData(const MagicCubeData& cube);
    void showMaterial(const MagicCubeData& cube) const;
    void JudgeisVisibleMiJinCount(int count) const;  // the badge of the realms that are awake
    /// The combat power of now is no change for the next resetData().
    void acceptPower();
    /// Each frame: the bar and the lights go a step towards the cube's state.
    void step(const MagicCubeData& cube);

    /// A line that rises from the middle of the screen after `delay` seconds. `counted` tells how many were lucky.
    void floatGain(const DevourGain& gain, float delay, bool counted) const;
    void doTunshiAction() const;  // stars fly into the cube
    void dobuttonEffect() const;  // the shop's button flashes

    /// The bar's next percentage. It never runs back: after a level-up it fills, and starts again.
    [[nodiscard]] static float nextExpPercent(float shown, float target);

  private:
    void showAttributes(const MagicCubeData& cube) const;
    void updateShopTime(const CoolDown& left) const;
    void setMofangEffect(int level) const;
    void showPower();
    void onStrengthChg() const;
    void updateLevel(int level);
    void cleanShowLevel() const;
    void douplvEffect(int number) const;

    const Widget ui_;
    const engine::Ref<engine::DigitLabel> powerLabel_;
    s64 shownPower_;
    int shownLevel_ = 0;  // each opening replays the lights
    float shownExp_ = 0;  // percent
};
