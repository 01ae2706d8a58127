#pragma once

#include <functional>

#include "Classes/ui/kit/widget.h"

/// A thumb that slides along a track, under the finger. Its shares of the way go from 0 to 1. It is a member of the
/// panel whose widgets it uses; any of them may be missing.
class Slider {
  public:
    Slider() = default;
    Slider(const Slider&) = delete;
    Slider& operator=(const Slider&) = delete;

    /// The thumb lies in the track, or elsewhere in the same layout.
    void attach(Widget track, Widget thumb, Widget dragArea, std::function<void(float share)> onDrag);
    void show(float share) const;

  private:
    void dragTo(const engine::Point& inArea) const;
    [[nodiscard]] float way() const;

    Widget track_, thumb_, dragArea_;
    std::function<void(float)> onDrag_;
};
