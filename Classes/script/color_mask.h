#pragma once

#include "engine/nodes/layer.h"

/// Darkens the screen but for the holes over what a guide wants touched.
class ColorMask : public engine::Layer {
  public:
    /// In the pool. Null while the game has no guides.
    static ColorMask* node() { return nullptr; }
    /// Whether a point of its own space lies in a hole.
    [[nodiscard]] virtual bool inTouchArea(const engine::Point& point) const = 0;

    bool offsetMode = false;  // it lies on the scene's plot layer, not on that of the UI layer
};
