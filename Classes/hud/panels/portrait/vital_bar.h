#pragma once

#include "Classes/ui/kit/widget.h"
#include "kxtek/base/int_types.h"

namespace engine {
class ProgressTimer;
}  // namespace engine

/// HP or MP on the hero's portrait: the bar, what lags behind it, the numbers, and the potion that restores it.
class VitalBar {
  public:
    /// The widgets and pictures are named after `stem`, the stars after `stars`. The layout outlives the bar.
    VitalBar(Widget ui, const char* stem, const char* stars);

    void show(s64 value, s64 maximum);
    /// A loss drains away behind the bar, in twenty frames.
    void change(s64 before, s64 now, s64 maximum);
    void showStars();
    void showPotions(int count);
    /// The sweep over the potion covers this share of it; none at 0.
    void showCoolDown(float shareLeft);
    void update(float dt);

    [[nodiscard]] static bool isLow(s64 value, s64 maximum) { return value * 5 < maximum; }

  private:
    void showLag();

    const Widget ui_;
    const char* const stem_;
    const char* const stars_;
    // In the layout; null without their pictures.
    engine::ProgressTimer* lag_;
    engine::ProgressTimer* front_;
    engine::ProgressTimer* sweep_;

    s64 value_ = 0;
    s64 maximum_ = 0;
    s64 lagValue_ = 0;
    s64 lagStep_ = 0;
};
